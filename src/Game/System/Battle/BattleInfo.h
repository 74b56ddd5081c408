// What a battle is about: its sides, how it is reported, and what follows from its end.
#pragma once
#include <map>

#include "Game/Entity/BaseObject.h"

class BattleGroup;
class Role;

// Decides what follows from the end.
struct BattleTypes {
  enum Type : int { Default = 0, Die = 1, Single = 2, Group = 3, Map = 4, Class = 5, ClassMember = 6, NetPvp = 10 };
};
using BattleType = BattleTypes::Type;

struct BattleRoleState {
  int sp = 0, hp = 0, fp = 0, fpMax = 0;
};

class BattleInfo : public Object {
 public:
  // "win", "lose" and "title", text ids of the report, and "type". Each may be missing.
  using Params = std::map<std::string, int>;
  using Groups = std::vector<Ref<BattleGroup>>;

  BattleInfo() = default;
  BattleInfo(const Params& params, Groups groups);
  BattleInfo(const Params& params, const std::vector<Ref<Role>>& roles);  // one role a side
  std::string Serialize(Ref<JsonObject> json);
  void Deserialize(const std::string& text, Ref<JsonObject> json);

  std::vector<Ids> roleIds;  // by group; the first id of each is its leader
  Groups groups;             // none after loading
  BattleType type = BattleType::Default;
  int win = 2006, lose = 2008, title = 2007;
  int winGroup = -2;     // -1 when nobody is left standing
  int playerGroup = 0;   // -1 when the player does not fight
  int64_t playerHp = 0;  // what the battle cost or gave the player
  bool reset = false;
  OrderedMap<BattleRoleState> state;  // of the fighters before the battle

  Found<Role> SelfLeader();
  Found<Role> EnemyLeader();
  Ids LeaderIds();
  int GroupOf(const std::string& roleId);

  // The battle system calls these in this order.
  void SaveRoleStates(const Groups& groups);
  void RestoreRoleStates();
  void ApplyResult();
};
