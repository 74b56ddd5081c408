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

void Task::OnRoleBattle(Args& args) { NotBuilt(); }

void Task::OnRoleTalk(Args& args) { NotBuilt(); }

void Task::OnRoleGive(Args& args) { NotBuilt(); }

void Task::OnPlayerTeam(Args& args) { NotBuilt(); }

void Task::OnRoleSetPower(Args& args) { NotBuilt(); }

void Task::OnRoleSetThing(Args& args) { NotBuilt(); }

void Task::OnThingLv(Args& args) { NotBuilt(); }

void Task::OnThingStar(Args& args) { NotBuilt(); }

void Task::OnPlaceSet(Args& args) { NotBuilt(); }

void Task::OnGameEvent(Args& args) { NotBuilt(); }
