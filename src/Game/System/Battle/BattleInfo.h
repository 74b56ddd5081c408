// What a battle is about: its sides, how it is reported, and what follows from its end.
//
// BattleInfo.cpp its sides, their state and its record, BattleResult.cpp what follows.
#pragma once
#include <map>

#include "Game/Entity/BaseObject.h"

class BattleGroup;
class Place;
class Record;
class Role;
class Thing;

// Decides what follows from the end.
struct BattleTypes {
  enum Type : int { Default = 0, Die = 1, Single = 2, Group = 3, Map = 4, Class = 5, ClassMember = 6, NetPvp = 10 };
};
using BattleType = BattleTypes::Type;

struct BattleRoleState {
  int sp = 0, hp = 0, fp = 0, fpMax = 0;
  int power = 0;  // not in its record
  void Fields(Record& r);
};

class BattleInfo : public Object {
 public:
  // "win", "lose" and "title", text ids of the report, and "type". Each may be missing.
  using Params = std::map<std::string, int>;
  using Groups = std::vector<Ref<BattleGroup>>;

  BattleInfo() = default;
  BattleInfo(const Params& params, Groups groups);
  BattleInfo(const Params& params, const std::vector<Ref<Role>>& roles);  // one role a side
  void Fields(Record& r);

  std::vector<Ids> roleIds;  // by side; the first id of each is its leader
  Groups groups;             // none after loading
  BattleType type = BattleType::Default;
  int win = 2006, lose = 2008, title = 2007;
  int winGroup = -2;      // -1 when nobody is left standing
  int playerGroup = 0;    // -1 when the player does not fight
  float enemyPower = 0;   // what the others are made to have for it, as a share of the player's; 0 for their own
  int64_t playerHp = 0;   // what the battle cost or gave the player
  std::string lostPlace;  // that the winner took apart
  struct Gain {
    std::string tid;
    int count;
  };
  std::vector<Gain> loot;  // that the player took home
  int64_t paid = 0;        // money that the player left behind
  bool reset = false;
  bool inStory = false;               // which says itself what people feel after it
  OrderedMap<BattleRoleState> state;  // of the fighters before the battle

  Found<Role> SelfLeader() { return Leader(0); }
  Found<Role> EnemyLeader() { return Leader(1); }
  Ids LeaderIds();
  int GroupOf(const std::string& roleId);

  // The battle system calls these in this order.
  void SaveRoleStates(const Groups& groups);
  void RestoreRoleStates(bool playerToo = false);
  void ApplyResult();

 private:
  using Things = std::vector<Ref<Thing>>;
  void ReadParams(const Params& params);
  Found<Role> Leader(size_t side);
  std::string SideName(size_t side);
  void TellFigures(const std::string& things);  // that changed hands, and what it cost
  std::string HealthText();                     // of the player, if it has changed

  void Settle(Role* self, Role* enemy);
  void TellPlayer(Role& self, Role& enemy);  // on a page of its own, when it matters
  void ShowEnd(Role& opponent, const std::string& story = "");
  void SettleWin(Role* self, Role* enemy);
  void SettleLoss(Role* self, Role* enemy);
  Things CollectDrops(Role* receiver, int64_t& good);
  int64_t PowerOfSide(size_t side);
  // Fame that beating people of such a name costs, by the receiver's share in it.
  int64_t FameAtStake(int64_t good, Role* receiver);
  void SettlePlaces(Role* self, Role* enemy);
  void Plunder(Place* winner, Place* loser);

  std::vector<Ref<Role>> fighters;  // whose state it keeps; none after loading
};
