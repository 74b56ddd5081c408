/*
 * Holds the sides of a battle as lists of role ids and carries the fighters' figures over it.
 * SaveRoleStates notes them before the fight and RestoreRoleStates puts them back after it, with
 * the reset flag letting that happen once per save. Leaders are looked up by id when asked for, so
 * the sides still work after loading, when the groups are gone.
 */
#include "Game/System/Battle/BattleInfo.h"

#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Role/RoleSystem.h"

BattleInfo::BattleInfo(const Params& params, Groups given) : groups(std::move(given)) {
  ReadParams(params);
  for (auto& group : groups) {
    Ids& ids = roleIds.emplace_back();
    for (auto& role : group->roles) ids.push_back(role->id);
  }
}

BattleInfo::BattleInfo(const Params& params, const std::vector<Ref<Role>>& roles) {
  ReadParams(params);
  for (auto& role : roles) roleIds.push_back({role->id});
}

void BattleInfo::ReadParams(const Params& params) {
  auto read = [&](const char* name, int& field) {
    if (auto given = params.find(name); given != params.end()) field = given->second;
  };
  read("win", win);
  read("lose", lose);
  read("title", title);
  // Goes through an int because the reader fills int fields. It starts from the present type, so a
  // missing "type" changes nothing.
  int number = type;
  read("type", number);
  type = static_cast<BattleType>(number);
}

// --- Its sides

Found<Role> BattleInfo::Leader(size_t side) {
  if (side >= roleIds.size() || roleIds[side].empty()) return nullptr;
  return RoleSystem::active->GetRole(roleIds[side][0]);
}

Ids BattleInfo::LeaderIds() {
  Ids leaders;
  // An empty side gives "", which keeps each leader at the index of his side.
  for (auto& ids : roleIds) leaders.push_back(ids.empty() ? "" : ids[0]);
  return leaders;
}

int BattleInfo::GroupOf(const std::string& roleId) {
  for (size_t i = 0; i < roleIds.size(); ++i)
    if (Contains(roleIds[i], roleId)) return static_cast<int>(i);
  return -1;
}

// --- How the fighters were before

// A crowd is gathered for one battle only.
void BattleInfo::SaveRoleStates(const Groups& all) {
  state.Clear();
  fighters.clear();
  for (auto& group : all)
    for (auto& role : group->roles) {
      if (role->IsClass()) continue;
      state[role->id] = {role->Sp(), role->Hp(), role->Fp(), role->IsPlayer ? role->FpMax() : 0, role->Power()};
      fighters.push_back(role);
    }
  reset = false;
}

// The player alone keeps what a battle did, unless it failed.
void BattleInfo::RestoreRoleStates(bool playerToo) {
  // A second call ends here, since a role may have changed again after the first.
  if (std::exchange(reset, true)) return;
  // After loading only the ids in the state are left, so the fighters are found again by them,
  // without those who no longer exist.
  if (fighters.empty())
    for (auto [id, was] : state.Each())
      if (auto role = RoleSystem::active->GetRole(id.Str()); role && !role->IsClass()) fighters.push_back(role);
  for (auto& role : std::exchange(fighters, {})) {
    const BattleRoleState was = state.Get(role->id);
    if (role->IsPlayer && !playerToo) {
      // From 80 before to 50 now gives -30, which the report shows as the cost.
      playerHp = int64_t{role->Hp()} - was.hp;
      if (role->Fp() != was.fp) role->SetPowerDirty(true);
    } else {
      role->StoreFight(was.sp, was.hp, was.fp);
      if (role->Power() != was.power) role->SetPowerDirty(true);  // it was weighed again in the battle
    }
    role->EndBattle();
  }
}

// --- Its record

void BattleRoleState::Fields(Record& r) {
  r("sp", sp);
  r("hp", hp);
  r("fp", fp);
  r("fp_max", fpMax);
}

void BattleInfo::Fields(Record& r) {
  std::map<int, Ids> sides;
  for (size_t i = 0; i < roleIds.size(); ++i) sides[static_cast<int>(i)] = roleIds[i];
  r("roleIds", sides);
  r("winGroup", winGroup);
  r("playerHp", playerHp);
  r("win", win);
  r("lose", lose);
  r("title", title);
  r("type", type);
  r("reset", reset);
  r("state", state);
  // Writing ends here; what follows rebuilds the sides in the order of their numbers.
  if (!r.Reading()) return;
  roleIds.clear();
  for (auto& [side, ids] : sides) roleIds.push_back(ids);
  // A number from 7 to 9, for one, becomes Default, while NetPvp at 10 passes.
  if ((type < BattleType::Default || type > BattleType::ClassMember) && type != BattleType::NetPvp)
    type = BattleType::Default;
}
