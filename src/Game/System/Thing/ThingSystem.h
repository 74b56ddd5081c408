// What the life knows about things beyond the tables: rows made on the way, how often something was used, the entries
// that grow on things, fates, and the book of all that was ever found.
//
// ThingSystem.cpp the registry and the book, PropEntries.cpp, Fates.cpp, ThingNames.cpp names and icons of made things.
#pragma once
#include <set>

#include "Game/Entity/BaseObject.h"
#include "GameFramework/Small/GameSystem.h"

class PropEntry;
class PropEntryPool;
class ThingRequirement;

class ThingSystem : public GameSystem {
 public:
  static inline Weak<ThingSystem> active;
  static constexpr int randomStartId = 49000;

  // Rows: a made one hides that of the table.
  Ref<JsonObject> GetData(const std::string& tid);
  bool HasData(const std::string& tid);             // a made one
  std::string AddData(const Ref<JsonObject>& row);  // its id from now on
  void RemoveData(const std::string& tid);
  Rows& RandomData() { return randomData; }
  int NewRandomId() { return randomStartId - randomId++; }
  int RandomId() { return randomId++; }

  // How often the player used a thing, and may use it.
  int GetUseThing(const std::string& tid);
  void SetUseThing(const std::string& tid, int n);
  int GetUseMax(const std::string& tid);
  void AddUseMax(const std::string& tid, int n);
  bool CanUseThing(const std::string& tid);

  // Attempts that failed: after so many the next one succeeds without a roll.
  int GetThingFail(const std::string& tid, int def = 0);
  void SetThingFail(const std::string& tid, int n);
  int AddThingFail(const std::string& tid, int n);
  void ClearThingFail(const std::string& tid);
  bool CanThingFail(const std::string& tid, int limit);

  // The book, kept through all lives.
  bool InBook(int id);
  void AddBook(int id);
  void CheckBook(const std::string& tid);
  bool NeedEventBook(const std::string& eventId);
  static std::string EventBookId(const std::string& eventId);
  static bool IsEventBookId(int id) { return id > 50000; }
  void ClearEventBook();

  // Entries of a thing. The list is the living one: what is changed there stays.
  std::vector<Ref<PropEntry>>* GetPropEntry(const std::string& tid);
  std::vector<Ref<PropEntry>> MakePropEntry(const Ids& ids, int n, const std::vector<int>& weights);
  std::vector<Ref<PropEntry>> MakePropEntry(int type, int n);
  std::vector<Ref<PropEntry>> MakePropEntry(const Ref<JsonObject>& row);
  Ref<PropEntryPool> GetPropEntryPool(const std::string& name);
  Ref<PropEntryPool> GetThingPropEntryPool(const std::string& tid);

  std::string RandomName(int subKind);
  std::string RandomIcon(int subKind);

  std::vector<Ref<ThingRequirement>> fatesRole, fatesCondition;
  void InitPlayerFates();
  Ref<ThingRequirement> PickFate(std::vector<Ref<ThingRequirement>>& candidates, int roleNum, Ids& roleIds);
  void RefreshFates(::Role* role = nullptr);

  void _Init() override;
  void _UpdateRound() override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  void OnAwake() override;
  void OnThingUse(Args& args);
  void OnRoleAddThing(Args& args);
  void OnGameEvent(Args& args);
  void OnSaveCurrent();
  void LoadThingTable();
  void OnEquip(Args& args);
  void OnPlayerTeam(Args& args);
  void OnAnotherSkillAtk(Args& args);

  Rows randomData;
  int randomId = 0;
  OrderedMap<int> uses, extraUses, fails;
  std::set<int> book;
  OrderedMap<Ref<PropEntryPool>> pools;
  OrderedMap<std::vector<Ref<PropEntry>>> entries, fixedEntries;
};
