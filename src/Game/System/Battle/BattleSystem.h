// Runs battles: groups in turn choose an enemy group, and their roles fight it out. One battle at a time.
//
// A battle is settled inside the call that starts it, unless somebody waits for its end and there is a window to watch
// it in: then it begins once the running work and the chronicle are through. The window finds it here:
//
//   battles->StartGroup(onDone, fight);   // `fight` gets two groups at a time, plays a Bout, and says when it is over
//   battles->SkipBattle(a, b);            // the rest at once
//   battles->FinishWatched();             // what follows from it; when the window has closed, however it was closed
//
// BattleSystem.cpp battles and their turns, BattleSides.cpp who fights on which side.
#pragma once
#include <deque>

#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

class BattleGroup;
class BattleInfo;
class BattleRecord;
class BattleRecordFrame;
class Fighter;
class SkillEffect;
class SkillEffectType;

// Fights one group against another, at once or over many frames, and then calls the last argument.
using GroupFightHandler = std::function<void(Ref<BattleGroup> a, Ref<BattleGroup> b, std::function<void()> done)>;

class BattleSystem : public GameSystem {
 public:
  using Groups = std::vector<Ref<BattleGroup>>;

  static inline Weak<BattleSystem> active;
  static constexpr int maxGroupRoleCount = 6;  // seats of one side
  static constexpr int Undecided = -2147483648;
  static constexpr const char* eTakeSkillEffectTypesRole = "eTakeSkillEffectTypesRole";
  static constexpr const char* eTakeSkillEffectsRole = "eTakeSkillEffectsRole";
  static constexpr const char* EVENT_CANT_TAKE_EFF = "EVENT_CANT_TAKE_EFF";

  int maxRound = 100;        // passes of one pair of groups
  int winGroup = Undecided;  // -1 when nobody is left standing
  Ref<BattleInfo> curBattle;
  Ref<JsonObject> eventParam;  // what setters of roles hand to their events during a battle
  Ref<BattleRecord> record;

  // The winning group, -1 for nobody; Undecided when it comes later, or when there is no fight: then the callback hears
  // Undecided too, and nothing follows.
  int StartBattle(GameCallback callback, Ref<BattleInfo> battle);
  static bool DuringBattle() { return duringBattle; }
  static void SetDuringBattle(bool value);  // nobody writes into the event log meanwhile
  int CurBattlePlayerGroup();
  const Groups& CurGroups() { return groups; }
  // The way into every fight that the player goes to: saves, so that who leaves in the middle of it is back here, and
  // then lets `begin` take what it costs and start it.
  static void Enter(const std::function<void()>& begin);
  // A battle is watched or waits for that. Nothing is saved then: a story would never hear how its fight ended.
  bool Watching() { return watched || !waiting.empty(); }

  // For the battle window.
  void StartGroup(GameCallback onDone, GroupFightHandler handler);
  int SkipBattle(Ref<BattleGroup> a = nullptr, Ref<BattleGroup> b = nullptr);
  void FinishWatched();
  Found<BattleGroup> GetEnemyGroup(BattleGroup* group);

  bool CompareFp(int64_t a, int64_t b, float factor);
  void TakeSkillEffectTypesRole(Role* from, Role* to, const std::vector<Ref<SkillEffectType>>& types);
  void TakeSkillEffectsRole(Role* from, Role* to, const std::vector<Ref<SkillEffect>>& effects);

  // Groups kept for a whole series of battles. Everybody is as fresh in the last as in the first.
  bool CacheMode = false;
  void SaveCache() { groupCache = groups; }
  bool LoadCache();
  void ClearCache() { groupCache.clear(); }

  void _Init() override;
  void _Start() override;
  void _Update() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  struct Asked {
    GameCallback callback;
    Ref<BattleInfo> battle;
  };
  static bool CanBeWatched();
  int Begin(Asked asked, bool watch);
  bool SetupGroups(const Groups& given);  // false when there is nobody to fight
  int StrongestGroup();                   // -1 when none is stronger than all others
  void NextGroupTurn();
  void FightGroups(BattleGroup& a, BattleGroup& b);
  GroupFightHandler AtOnce();
  void Finish();
  int CallOff();

  static inline bool duringBattle = false;
  Groups groups, groupCache;  // by their number
  std::vector<int> turnOrder;
  size_t turn = 0;
  GameCallback onGroupsDone;
  GroupFightHandler fightHandler;

  Asked current;  // who waits for the end of the running battle
  std::deque<Asked> waiting;
  bool watched = false;
};
