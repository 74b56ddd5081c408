#include "Game/System/Task/Task.h"

#include "Framework/Common/NotBuilt.h"

const Ids& Task::TargetIds() {
  NotBuilt();
  static Ids none;
  return none;
}

void Task::SetTargetIds(const Ids& ids) { NotBuilt(); }

void Task::Recount() { NotBuilt(); }

void Task::HandIn() { NotBuilt(); }

std::string Task::IdName(const std::string& id) {
  NotBuilt();
  return {};
}

std::string Task::ThingNames(const Ids& ids) {
  NotBuilt();
  return {};
}

Ids Task::ParseIdList(const std::string& text) {
  NotBuilt();
  return {};
}

void Task::WatchTarget() { NotBuilt(); }

void Task::UnwatchTarget() { NotBuilt(); }

void Task::WatchRoleTarget() { NotBuilt(); }

void Task::UnwatchRoleTarget() { NotBuilt(); }

void Task::WatchThingTarget() { NotBuilt(); }

void Task::UnwatchThingTarget() { NotBuilt(); }

void Task::WatchPlaceTarget() { NotBuilt(); }

void Task::UnwatchPlaceTarget() { NotBuilt(); }

void Task::WatchEventTarget() { NotBuilt(); }

void Task::UnwatchEventTarget() { NotBuilt(); }

void Task::ChooseTargets() { NotBuilt(); }

void Task::BuildRequirements() { NotBuilt(); }

bool Task::MeetsRequirements(Thing* thing) {
  NotBuilt();
  return {};
}

int Task::CountRelations() {
  NotBuilt();
  return {};
}

void Task::RecountRole() { NotBuilt(); }

void Task::RecountThings() { NotBuilt(); }

bool Task::HasKindEntries() {
  NotBuilt();
  return {};
}

void Task::OnRoleBattle(Args& args) { NotBuilt(); }

void Task::OnRoleTalk(Args& args) { NotBuilt(); }

void Task::OnRoleGive(Args& args) { NotBuilt(); }

void Task::OnPlayerTeam(Args& args) { NotBuilt(); }

void Task::OnPlayerPlayWith(Args& args) { NotBuilt(); }

void Task::OnRoleAttack(Args& args) { NotBuilt(); }

void Task::OnRoleMakeLove(Args& args) { NotBuilt(); }

void Task::OnRoleFeelRelation(Args& args) { NotBuilt(); }

void Task::OnRoleSetLv(Args& args) { NotBuilt(); }

void Task::OnRoleSetStar(Args& args) { NotBuilt(); }

void Task::OnRoleSetPower(Args& args) { NotBuilt(); }

void Task::OnRoleSetThing(Args& args) { NotBuilt(); }

void Task::OnThingLv(Args& args) { NotBuilt(); }

void Task::OnThingStar(Args& args) { NotBuilt(); }

void Task::OnPlaceSet(Args& args) { NotBuilt(); }

void Task::OnGameEvent(Args& args) { NotBuilt(); }
