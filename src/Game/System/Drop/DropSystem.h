// Rolls what a beaten enemy, a finished floor or a swept level leaves.
//
// A drop names sub-drops, a sub-drop the rows of which one is taken.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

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

  const Ids* GetSubDropIds(const std::string& dropId) { return dropSubIds.Find(dropId); }
  const Rows* GetSubDropRows(const std::string& subId);
  // A sub-drop that was rolled often enough becomes a better one. The new one, or "" while it stays itself.
  std::string UpgradeSubDrop(const std::string& subId);
  int AddSubDropCount(const std::string& subId);
  void SetSubDropCount(const std::string& subId, int n) { subDropCounts[subId] = n; }

  void _Init() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  struct SubDrop {
    Rows rows;
    std::string upgrade;  // "" for none
    int upMin = 0, upMax = 0;
  };
  void LoadDropTables();

  OrderedMap<Ids> dropSubIds;
  OrderedMap<SubDrop> subDrops;
  OrderedMap<int> subDropCounts;  // uses since the last upgrade
};

namespace GameUtil {
float PlayGainFactor();  // of how many copies are won
}  // namespace GameUtil
