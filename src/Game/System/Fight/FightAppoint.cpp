#include "Game/System/Fight/FightAppoint.h"

#include "Framework/Common/NotBuilt.h"

FightAppoint::FightAppoint(const std::string& id, int round, Role* opponent, int appointRound) { NotBuilt(); }

std::string FightAppoint::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseObject::Save(json);
}

void FightAppoint::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseObject::Load(text, json);
}

Found<Role> FightAppoint::Opponent() {
  NotBuilt();
  return {};
}

void FightAppoint::SetRole(Role* opponent) { NotBuilt(); }

int FightAppoint::Power() {
  NotBuilt();
  return {};
}

int FightAppoint::NeedPower(Role* opponent, int round) {
  NotBuilt();
  return {};
}

bool FightAppoint::IsDue() {
  NotBuilt();
  return {};
}
