// What passes from one life to the next: the child that goes on, souls, talents and things.
//
// InheritSystem.cpp generations and their store, Souls.cpp, Talents.cpp talents and imported things, Transfer.cpp.
#pragma once
#include "GameFramework/Small/GameSystem.h"

class SoulEntry;
class Thing;
class ThingGetEntry;
enum class SoulKind;

class InheritSystem : public GameSystem {
 public:
  static inline Weak<InheritSystem> active;

  Ref<Role> baby;        // who goes on
  Ref<Role> backupRole;  // who went on last, if a life ends without a child
  int bonusMoney = 0;    // waits for the next life
  bool loginBonus = false;
  int pvp = 0;  // versus fights of this life
  bool CanPvp() { return pvp < 5; }

  int Week() { return week; }  // lives before this one in the line
  void SetWeek(int value);

  std::vector<Ref<SoulEntry>> GetSouls(SoulKind kind, const std::string& param1, bool ownedOnly);
  Found<SoulEntry> GetSoul(const std::string& id);
  int GetSoulValue(Thing* thing, const std::string& key, const std::vector<Ref<SoulEntry>>* souls = nullptr);
  void ApplyPropertySouls(Role* role);
  void ResetSoul();
  int SoulValue();  // points to spend
  void SetSoulValue(int value);
  int SoulTotal();
  int SoulValueOld = 0;

  // Talents that the line has met: a level, and progress toward the next.
  float SetTalent(const std::string& id, int level, float progress);
  float GetTalentValue(const std::string& id);
  int GetTalentLevel(const std::string& id);
  float GetTalentProg(const std::string& id);
  void GotTalent(const std::string& id, int level);
  void GotTalentFail(const std::string& id, int level);
  bool CanGetTalent(const std::string& id, int& level);
  OrderedMap<float>& Talents() { return talents; }

  // Things from outside the life, so many of each.
  int CanAddThingNum(const std::string& id, int count);
  std::string CheckAddThings(const std::vector<Ref<ThingGetEntry>>& things);  // a refusal, or ""
  std::string ImportThings(const std::vector<Ref<ThingGetEntry>>& things);    // what was given

  void TransferThings(Role* target, Role* source, bool fromChild);

  void _Init() override;
  void _Over(const std::string& reason) override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  void OnAwake() override;

  int week = 0;
  bool lifeOver = false;
  std::vector<Ref<SoulEntry>> souls;
  OrderedMap<float> talents;
  int ImportLimit(const std::string& id);
  OrderedMap<int> importLimits, importedCounts;
};
