#include "Game/System/Battle/BattleInfo.h"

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
      state[role->id] = {role->Sp(), role->Hp(), role->Fp(), role->IsPlayer ? role->FpMax() : 0};
      fighters.push_back(role);
    }
  reset = false;
}

// The player alone keeps what a battle did, unless it failed.
void BattleInfo::RestoreRoleStates(bool playerToo) {
  if (std::exchange(reset, true)) return;
  if (fighters.empty())
    for (auto [id, was] : state.Each())
      if (auto role = RoleSystem::active->GetRole(id.Str()); role && !role->IsClass()) fighters.push_back(role);
  for (auto& role : std::exchange(fighters, {})) {
    const BattleRoleState was = state.Get(role->id);
    if (role->IsPlayer && !playerToo) {
      playerHp = int64_t{role->Hp()} - was.hp;
      if (role->Fp() != was.fp) role->SetPowerDirty(true);
    } else {
      role->StoreFight(was.sp, was.hp, was.fp);
    }
    role->EndBattle();
  }
}

// --- Its record

std::string BattleInfo::Serialize(Ref<JsonObject> json) {
  auto target = json ? json : Make<JsonObject>();
  auto sides = Make<JsonObject>(), states = Make<JsonObject>();
  for (size_t i = 0; i < roleIds.size(); ++i)
    sides->Set(std::to_string(i), Make<JsonArray>(std::vector<Value>(roleIds[i].begin(), roleIds[i].end())));
  for (auto [id, was] : state.Each())
    states->Set(id, Make<JsonObject>({{"sp", was.sp}, {"hp", was.hp}, {"fp", was.fp}, {"fp_max", was.fpMax}}));
  target->Set("roleIds", sides);
  target->Set("winGroup", winGroup);
  target->Set("playerHp", playerHp);
  target->Set("win", win);
  target->Set("lose", lose);
  target->Set("title", title);
  target->Set("type", static_cast<int>(type));
  target->Set("reset", reset ? 1 : 0);
  target->Set("state", states);
  return json ? "" : Json::Write(target);
}

// What doesn't fit is dropped.
void BattleInfo::Deserialize(const std::string& text, Ref<JsonObject> json) {
  auto source = json ? json : Json::ParseObject(text);
  if (!source) return;
  roleIds.clear();
  if (auto sides = source->Object("roleIds"))
    for (auto [side, ids] : sides->Each())
      if (auto list = ids.To<JsonArray>()) {
        Ids& own = roleIds.emplace_back();
        for (auto& id : *list) own.push_back(id.ToStr());
      }
  winGroup = source->Int("winGroup");
  playerHp = source->Int("playerHp");
  win = source->Int("win");
  lose = source->Int("lose");
  title = source->Int("title");
  reset = source->Int("reset") == 1;
  const int number = source->Int("type");
  type = (number >= BattleType::Default && number <= BattleType::ClassMember) || number == BattleType::NetPvp
             ? static_cast<BattleType>(number)
             : BattleType::Default;
  state.Clear();
  if (auto states = source->Object("state"))
    for (auto [id, was] : states->Each())
      if (auto one = was.To<JsonObject>())
        state[id] = {one->Int("sp"), one->Int("hp"), one->Int("fp"), one->Int("fp_max")};
}
