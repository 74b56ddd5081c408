// Fights that wait for the player: famous fighters, fights to the death, fight levels, and the contest for a marriage.
//
// FightSystem.cpp the year, DeathFights.cpp, FightLevels.cpp, MarriageContest.cpp.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

class FightAppoint;

struct FightKinds {
  enum Kind : int { None = 0, Die = 1, Marry = 2, Single = 3, Group = 4 };
};
using FightKind = FightKinds::Kind;

// A fight to the death: announced in one year, fought in another.
struct FightRoleEntry {
  int roundAppoint = 0, roundFight = 0;
  std::string roles;  // candidates, separated by ";"
};

class FightSystem : public GameSystem {
 public:
  static inline Weak<FightSystem> active;

  int playerFightRound = 0;  // the player's battles this year

  // Famous fighters, and whom the player has beaten.
  const Ids* GetRoleIds(int kind);
  bool HasFighted(const std::string& id);
  void SetHasFighted(const std::string& id, bool value);
  bool HasFightedRole(const std::string& id);  // leaders that the player's place has fought this year
  void SetHasFightedRole(const std::string& id, bool value);

  // Fights to the death: whatever has a date. One that is lost may end the life.
  void OnFightResult(int result, Role* opponent, bool ignored = false);
  void NextFight(bool announce);
  std::string DeathWarning();  // before a year that brings one

  // Fight levels: rows of table "fight" that "Wanderings" and places offer, against somebody or on a floor of the wood.
  // Each can be had some times in so many years.
  static Ref<JsonObject> GetLevelData(const std::string& id);
  static Ids GetLevelRoles(const std::string& id) { return GetLevelRoles(GetLevelData(id)); }
  static Ids GetLevelRoles(const Ref<JsonObject>& row);
  int GetLevelNeedMind(const std::string& id);
  int GetLevelNeedStar(const std::string& id);
  int GetLevelTimes(const std::string& id);
  int LevelTimesNextYear(const std::string& id);
  void SetLevelTimes(const std::string& id, int n);
  // `price` is the player's effort, taken once it begins. `force` leaves another floor without a question.
  void FightLevel(const std::string& id, GameCallback callback, bool force, int64_t price = 0);
  void SweepLevel(const std::string& id);  // once more what was won before, without a battle
  void OnLevelWin(const std::string& id);
  bool IsLevelWin(const std::string& id);
  void AddLevelWin(const std::string& id);

  // How the player comes to one: by a fight, or by a sweep once one was won.
  std::string WhyLevelClosed(const std::string& id);  // what no effort helps against, or ""
  int64_t GetLevelPrice(const std::string& id);       // effort for the next
  bool CanPayLevel(const std::string& id);
  int MostLevelFights(const std::string& id);  // for which there are times and effort
  void UseLevel(const std::string& id, int fights = 1);
  std::string LevelFloor(const std::string& id);  // where one would go on
  bool IsOnLevelMap(const std::string& id);       // its floor is under way

  // Who wants to marry fights for it. Only adults take part, on either side.
  std::string marryRole, marryWinRole, marryChallRole;
  int marryRemainRound = 0;
  bool Marrying() { return !marryRole.empty(); }
  bool HasMarryChall() { return !marryChallRole.empty(); }
  bool MarryFighted(const std::string& id);
  std::string MarryRefusal();  // why the player can't enter, or ""
  void MarryAppoint(bool byPlayer);
  const Rows& MarryData();

  void _Init() override;
  void _Start() override;
  void _UpdateRound() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  friend struct MembersOf<FightSystem>;
  void OnAwake() override;
  void OnRoleRemove(const std::string& gone, Ref<JsonObject> row);
  void OnRoleBattle(const std::string& a, const std::string& b);

  void OnPlayerRelation();
  void CallOffFights();
  void CallOff(FightAppoint& appoint, int why);

  void ReadFamous();
  void ReadDeathFights();
  void UpdateDieFights();
  void AppointDieFight();
  Ids WhoDares(const FightRoleEntry& entry);
  void GrowAfterDefeat(Role& beaten, int feel);

  void UpdateMarry();
  void CheckMarry();
  std::string DrawSuitor();
  void MarryChallenge();
  void EndContest();
  void SettleContest(const std::string& target, const std::string& winner, const Ids& suitors);
  void ShowWedding(const std::string& partner, const Ids& suitors);
  void OnSuitorGone(const std::string& id);

  bool RefreshesIn(const std::string& id, int year);
  void RefreshLevels();
  bool FightLevelAtOnce(const std::string& id, int64_t price);
  void GoOnWalking(const std::string& id, int64_t price);
  void EnterFloor(const std::string& id, const std::string& floor, bool force, int64_t price);
  void TakeLevel(const std::string& id, int64_t price);
  void GiveBackLevel(const std::string& id, int64_t price);

  std::vector<FightRoleEntry> dieFights;
  int curFight = 0, curMarry = 0;
  Ids singleRoles, groupRoles, hasFighted, hasFightedRole, levelWins, marryFighted;
  OrderedMap<int> levelTimes;
  Rows marryData;
};
