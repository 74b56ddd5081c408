// Rolls what a beaten enemy, a finished floor or a swept level leaves.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "GameFramework/Small/GameSystem.h"

class Thing;
class ThingGetEntry;

class DropSystem : public GameSystem {
 public:
  using Entries = std::vector<Ref<ThingGetEntry>>;
  using Things = std::vector<Ref<Thing>>;

  static inline Weak<DropSystem> active;

  // A roll replaces the entries, or is added to the things.
  void Drop(const std::string& dropId, Entries& into);
  void Drop(const std::string& dropId, Things& into);
  Ref<ThingGetEntry> DropSub(const std::string& subId, Entries* into = nullptr);

  // What could come.
  Entries GetDropThingItems(const std::string& dropId);
  Things GetDropThings(const std::string& dropId);
  Ids GetPreviewSubDropIds(const std::string& dropId);

  const Ids* GetSubDropIds(const std::string& dropId);
  const Rows* GetSubDropRows(const std::string& subId);
  // A sub-drop that was rolled often enough becomes a better one.
  std::string UpgradeSubDrop(const std::string& subId);
  int AddSubDropCount(const std::string& subId);
  void SetSubDropCount(const std::string& subId, int n);

  void _Init() override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  OrderedMap<Ids> dropSubIds;
  OrderedMap<Rows> subDropRows;
  OrderedMap<int> subDropCounts;
};
