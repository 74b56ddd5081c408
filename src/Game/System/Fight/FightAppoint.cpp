#include "Game/System/Fight/FightAppoint.h"

#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Small/GameSmall.h"

FightAppoint::FightAppoint(const std::string& id, int round, Role* opponent, int appointRound)
    : round(round), appointRound(appointRound) {
  tid = id;
  SetRole(opponent ? opponent : RoleSystem::active->GetRole(id).Get());
}

std::string FightAppoint::Save(Ref<JsonObject> json) {
  auto target = Target(json);
  target->Set("tid", tid);
  target->Set("round", round);
  target->Set("appointRound", appointRound);
  target->Set("fighted", fighted ? 1 : 0);
  target->Set("role", role);
  if (RoleSystem::active) RoleSystem::active->SetRoleNeedSave(role);
  return Saved(json, target);
}

void FightAppoint::Load(const std::string& text, Ref<JsonObject> json) {
  auto source = Source(text, json);
  tid = source->Text("tid");
  round = source->Int("round");
  appointRound = source->Int("appointRound");
  fighted = source->Int("fighted") == 1;
  role = source->Text("role");
}

Found<Role> FightAppoint::Opponent() {
  if (!opponent_ && RoleSystem::active) opponent_ = RoleSystem::active->GetRole(role).Get();
  return opponent_.Get();
}

void FightAppoint::SetRole(Role* opponent) {
  if (!opponent || opponent == opponent_.Get()) return;
  opponent_ = opponent;
  role = opponent->tid;
}

int FightAppoint::Power() {
  auto opponent = round == AnyRound ? Opponent() : nullptr;
  return opponent ? opponent->Power() : 0;
}

int FightAppoint::NeedPower(Role* opponent, int round) { return round == AnyRound ? opponent->Power() : 0; }

bool FightAppoint::IsDue() {
  auto game = GameUtil::CurGame();
  return game && round == AnyRound && appointRound < game->round;
}
