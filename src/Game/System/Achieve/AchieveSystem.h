// Achievements and titles. AchieveSystem.cpp counts achievements, TitleRules.cpp gives titles, EventBook.cpp holds the
// book of stories.
#pragma once
#include <map>

#include "Game/Account/SharedRecord.h"
#include "Game/Life/GameSystem.h"

class Achieve;
class RoleFeel;
class Thing;
class Title;

class AchieveSystem : public GameSystem {
 public:
  static inline Weak<AchieveSystem> active;

  bool HasReset = false;  // all was begun again in this life
  int EventUse = 0;       // uses of the event book

  // The book of events: whoever has met much may have a question asked again, so many times over all lives.
  static std::vector<Ref<JsonObject>> BookRows(int chapter = -1);  // of table "event_desc", all without a chapter
  static bool HasMet(JsonObject& row);
  int EventUseLimit();
  bool CanAskAgain(JsonObject& row);
  void AskAgain(JsonObject& row);

  Found<Achieve> GetAchieve(const std::string& id);
  const std::vector<Ref<Achieve>>& GetAchieves(int type);
  void CountAchieve(Achieve* achieve, int n);
  void OnAchieveOver(Achieve* achieve);
  void Reset();

  Found<Title> GetTitle(const std::string& id);
  Found<Title> GetTitle(int id) { return GetTitle(std::to_string(id)); }
  const std::vector<Ref<Title>>& GetTitles(int type);
  int GetTitlePowerId(int power);  // the highest rank that a power reaches, 0 for none
  Found<Title> GetTitlePower(int power);
  void RoleUpdateTitle(Role* role);

  void _Init() override;
  void _UpdateRound() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;
  void LoadTables();
  void LoadStore();
  void TakeOver(const Ref<JsonObject>& store);
  void OnSaveCurrent();

  // What counts. Each looks at those of its kind that can still be counted in this life.
  template <class Holds>
  void CountWhere(int type, int subType, Holds holds);
  void OnRoleSetPower();
  void OnRoleSetAge();
  void OnRoleSetThing(Ref<Role> role, Ref<Thing> thing);
  void OnPlayerRelation(Ref<RoleFeel> feel);
  void OnGameEvent(const std::string& id, Ref<JsonObject> row, int64_t result);

  void OnRoleSetTitle(Ref<Role> role, int kind);
  void OnRoleAddTitle(Ref<Role> role, const std::string& id);
  void OnRoleRmTitle(Ref<Role> role, const std::string& id);

  std::map<int, std::vector<Ref<Achieve>>> achievesByType;
  std::map<int, std::vector<Ref<Title>>> titlesByType;
  OrderedMap<Ref<Achieve>> achieves;
  OrderedMap<Ref<Title>> titles;
  OrderedMap<int> lifeCounts;  // in this life
  SharedRecord kept{"achieve", SharedRecord::Numbers::AddUp};
  Ref<JsonObject> rowlessCounts;  // of mods that are off
};

namespace GameUtil {
// What a power is worth.
float TitlePower(int power, bool withFactor);
int TitleLayer(int power);
}  // namespace GameUtil
