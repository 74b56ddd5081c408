// What the life knows about things beyond the tables: rows made on the way, how often something was used, the entries
// that grow on things, fates, and the book of all that was ever found.
//
// ThingSystem.cpp the registry and the book, PropEntries.cpp, Fates.cpp, ThingNames.cpp names and icons of made things.
#pragma once
#include <set>

#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

class PropEntry;
class PropEntryPool;
class Thing;
class ThingRequirement;

class ThingSystem : public GameSystem {
 public:
  static inline Weak<ThingSystem> active;
  static constexpr int randomStartId = 49000;
  static constexpr int eventBookBase = 50000;  // in the book, events are numbered from here on

  // Rows: a made one hides that of the table.
  Ref<JsonObject> GetData(const std::string& tid);
  bool HasData(const std::string& tid);             // a made one
  bool Knows(const std::string& tid);               // a mod may have taken the row away
  std::string AddData(const Ref<JsonObject>& row);  // its id from now on
  void RemoveData(const std::string& tid);
  Rows& RandomData() { return randomData; }
  int NewRandomId() { return randomStartId - randomId++; }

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
  bool InBook(const std::string& id);
  int ThingsInBook();  // without events
  void CheckBook(const std::string& id);
  bool NeedEventBook(const std::string& eventId);
  static std::string EventBookId(const std::string& eventId);
  static bool IsEventBookId(const std::string& id);
  void ClearEventBook();

  // Entries of a thing, none for things that cannot have any. The list is the living one: what is changed there stays.
  // It is rolled when it is first asked for, with dice of its own: looking at a thing changes nothing.
  using Entries = std::vector<Ref<PropEntry>>;
  Entries* GetPropEntry(const std::string& tid);
  static const Entries& EntriesOf(const std::string& tid);  // the same, only to look at: empty when there are none
  Entries MakePropEntry(const Ids& ids, int n, std::vector<int> weights);  // of n different kinds, -1 for all
  Entries MakePropEntry(int type, int n);                                  // from the pool of a kind of skills
  Ref<PropEntryPool> GetPropEntryPool(const std::string& name);
  Ref<PropEntryPool> GetThingPropEntryPool(const std::string& tid);

  // For a skill that somebody makes up: the beginning of one name with the end of another of its kind, in both
  // languages, and an icon. The filter chooses whose ends and icons may serve.
  using RowFilter = std::function<bool(const Ref<JsonObject>&)>;
  void SetRandomName(const Ref<JsonObject>& row, int subKind, const RowFilter& accepts = nullptr);
  std::string RandomIcon(int subKind, const RowFilter& accepts = nullptr);

  std::vector<Ref<ThingRequirement>> fatesRole, fatesCondition;
  // The player's fates name five people in all: how many each of the others does beside a first one with so many.
  static std::vector<size_t> FatesBeside(size_t first);
  void InitPlayerFates();
  Ref<ThingRequirement> PickFate(std::vector<Ref<ThingRequirement>>& candidates, size_t roleNum, Ids& roleIds);
  void RefreshFates(Role* role = nullptr);

  void _Init() override;
  void _UpdateRound() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;
  void OnThingUse(Ref<Thing> thing);
  void OnRoleAddThing(Ref<Role> role, const std::string& id);
  void OnGameEvent(const std::string& id);
  void OnSaveCurrent();
  void LoadThingTable();
  void OnEquip(Ref<Thing> thing);
  void OnPlayerTeam();
  void OnAnotherSkillAtk(Ref<Thing> skill);

  bool IsNameTaken(const Ref<JsonObject>& named) const;
  bool CanHaveEntries(const std::string& tid);
  Entries RollEntries(const std::string& tid);
  Entries DefinedEntries(const Ref<JsonObject>& row);
  void LoadBook();

  Rows randomData;
  int randomId = 0;
  OrderedMap<int> uses, extraUses, fails;
  std::set<std::string> book;
  bool bookChanged = false;
  OrderedMap<Ref<PropEntryPool>> pools;
  OrderedMap<std::shared_ptr<Entries>> entries;  // by thing id; none where there can't be any
};
