// What passes from one life to the next: the child that goes on, souls, talents and things.
//
// InheritSystem.cpp who carries on, and what the account keeps; Souls.cpp; Talents.cpp talents and imported things;
// Transfer.cpp what is handed over.
#pragma once
#include "Game/Account/SharedRecord.h"
#include "Game/Life/GameSystem.h"
#include "Game/System/Inherit/Family.h"

class Rowless;
class SoulEntry;
class Thing;
class ThingGetEntry;
enum class SoulKind;

class InheritSystem : public GameSystem {
 public:
  static inline Weak<InheritSystem> active;

  Family family;                                // of this slot
  Ref<Role> baby;                               // who carries on, once the life is over
  int AddBonusMoney(const std::string& range);  // "50 150" coppers more for the next life; how many
  bool loginBonus = false;
  int pvp = 0;  // versus fights of this life
  bool CanPvp() { return pvp < 5; }

  int Week() { return family.week; }  // lives before this one in the line
  void SetWeek(int value);
  static const Family* Origin();  // the player's; none once a life is over, when it speaks of the child already

  std::vector<Ref<SoulEntry>> GetSouls(SoulKind kind, const std::string& param1, bool ownedOnly);
  Found<SoulEntry> GetSoul(const std::string& id);
  int GetSoulValue(Thing* thing, const std::string& key, const std::vector<Ref<SoulEntry>>* souls = nullptr);
  std::string BuyRefusal(SoulEntry& soul);  // why it can't be had now, or ""
  void Buy(const Ref<SoulEntry>& soul);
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

  // What one life hands to the next; returns its names.
  std::vector<std::string> TransferThings(Role* target, Role* source, bool fromChild);
  std::vector<std::string> StaysBehind();  // what the child that carries on was given, and can't take along
  static int GivenOf(Thing& thing);        // how many a child was given of what it has

  void _Init() override;
  void _Over(const std::string& reason) override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;
  void OnSaveCurrent();
  void OnBought(const std::string& product, const std::string& held);
  void OnGamePlayerInit();

  Found<Role> ChooseChild(const std::string& reason);
  Ref<Role> Heir();  // once the life is over
  bool HeirHas(SoulEntry& soul);
  std::vector<std::pair<Ref<Thing>, int>> GoesAlong(Role& source);
  void LeaveTo(Role& child);
  void PassGeneration();
  void LetStrangerSetOut();
  Ref<Role> BringBack(Ref<JsonObject>& kept, Rowless& rowless);
  void TellTheStory(const std::vector<std::string>& given);
  void PayBonusMoney();

  void LoadSouls();
  void LoadAccount();
  void SaveAccount();
  void TakeOver(const JsonObject& account);

  SharedRecord kept{"inherit", SharedRecord::Numbers::Highest};
  std::vector<Ref<SoulEntry>> souls;
  Ref<JsonObject> rowlessSouls;  // owned, but the mod that brought them is off
  OrderedMap<float> talents;
  int ImportLimit(const std::string& id);
  OrderedMap<int> importLimits, importedCounts;
};
