// Runs battles: groups in turn choose an enemy group, and their roles fight it out. One battle at a time.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "GameFramework/Small/GameSystem.h"

class BattleGroup;
class BattleInfo;
class BattleRecord;
class SkillEffect;
class SkillEffectType;

// Fights one group against another, at once or over many frames, and then calls the last argument.
using GroupFightHandler = std::function<void(Ref<BattleGroup> a, Ref<BattleGroup> b, GameCallback done)>;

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

  // The winning group, -1 for nobody. With a callback and a window to watch, the result comes later.
  int StartBattle(GameCallback callback, Ref<BattleInfo> battle);
  int Begin(GameCallback callback, const Ids& roleIds);
  int Begin(GameCallback callback, const std::vector<Ref<Role>>& roles);
  int Begin(GameCallback callback, Groups groups);
  static bool DuringBattle() { return duringBattle; }
  static void SetDuringBattle(bool value);  // nobody writes into the event log meanwhile
  int CurBattlePlayerGroup();

  // For the battle window, which fights the groups before the player's eyes.
  void StartGroup(GameCallback onDone, GroupFightHandler handler);
  int SkipBattle(BattleGroup* a = nullptr, BattleGroup* b = nullptr);
  Found<BattleGroup> GetEnemyGroup(BattleGroup* group);

  bool CompareFp(int64_t a, int64_t b, float factor);
  void TakeSkillEffectTypesRole(Role* from, Role* to, const std::vector<Ref<SkillEffectType>>& types);
  void TakeSkillEffectsRole(Role* from, Role* to, const std::vector<Ref<SkillEffect>>& effects);

  // Groups kept for a whole series of battles.
  bool CacheMode = false;
  void SaveCache();
  bool LoadCache();
  void ClearCache();

  void _Init() override;
  void _Start() override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  int Begin(GameCallback callback);

  static inline bool duringBattle = false;
  Groups groups, groupCache;  // by their number
  std::vector<int> turnOrder;
  int turnCursor = 0;
  GameCallback onGroupsDone;
  GroupFightHandler fightHandler;
};
