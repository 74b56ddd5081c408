#include "Game/System/Battle/BattleInfo.h"

#include "Framework/Common/NotBuilt.h"

BattleInfo::BattleInfo(const Params& params, Groups groups) { NotBuilt(); }

BattleInfo::BattleInfo(const Params& params, const std::vector<Ref<Role>>& roles) { NotBuilt(); }

std::string BattleInfo::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void BattleInfo::Deserialize(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }

Found<Role> BattleInfo::SelfLeader() {
  NotBuilt();
  return {};
}

Found<Role> BattleInfo::EnemyLeader() {
  NotBuilt();
  return {};
}

Ids BattleInfo::LeaderIds() {
  NotBuilt();
  return {};
}

int BattleInfo::GroupOf(const std::string& roleId) {
  NotBuilt();
  return -1;
}

void BattleInfo::SaveRoleStates(const Groups& groups) { NotBuilt(); }

void BattleInfo::RestoreRoleStates() { NotBuilt(); }

void BattleInfo::ApplyResult() { NotBuilt(); }
