#include "Game/Entity/RoleState.h"

#include "Framework/Common/NotBuilt.h"

void RoleState::Init() {
  NotBuilt();
  Thing::Init();
}

void RoleState::OnDispose() {
  NotBuilt();
  Thing::OnDispose();
}

std::string RoleState::Save(Ref<JsonObject> json) {
  NotBuilt();
  return Thing::Save(json);
}

void RoleState::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  Thing::Load(text, json);
}

std::string RoleState::Icon() {
  NotBuilt();
  return Thing::Icon();
}

void RoleState::OnOwnerSet() {
  NotBuilt();
  Thing::OnOwnerSet();
}

void RoleState::SetEquipped(bool value) {
  NotBuilt();
  Thing::SetEquipped(value);
}

Ref<Thing> RoleState::UnequipSameKind() {
  NotBuilt();
  return Thing::UnequipSameKind();
}

int RoleState::KindCode() {
  NotBuilt();
  return Thing::KindCode();
}

bool RoleState::IsPoisonId(const std::string& id) {
  NotBuilt();
  return {};
}

void RoleState::UpdateRound() {
  NotBuilt();
  Thing::UpdateRound();
}

std::vector<std::string> RoleState::RoundEffects() {
  NotBuilt();
  return {};
}

void RoleState::UpdateOn() { NotBuilt(); }

void RoleState::End() { NotBuilt(); }

float RoleState::BattleDuration() {
  NotBuilt();
  return {};
}

float RoleState::TickInterval() {
  NotBuilt();
  return {};
}

void RoleState::SetElapsed(float time) { NotBuilt(); }

bool RoleState::AddBattleTime(float time) {
  NotBuilt();
  return {};
}

int RoleState::RelationBonus(const std::string& roleId, int kind, bool randomise, Role* holder) {
  NotBuilt();
  return {};
}

std::string RoleState::RelationProp() {
  NotBuilt();
  return {};
}

Ids RoleState::CureItems() {
  NotBuilt();
  return {};
}

bool RoleState::IsForbiddenThing(const std::string& id) {
  NotBuilt();
  return {};
}

std::string RoleState::Desc() {
  NotBuilt();
  return Thing::Desc();
}

std::string RoleState::GetDesc() {
  NotBuilt();
  return Thing::GetDesc();
}

std::string RoleState::BattleDesc() {
  NotBuilt();
  return {};
}

std::string RoleState::RoundStateDesc() {
  NotBuilt();
  return {};
}

std::string RoleState::EffectsDesc() {
  NotBuilt();
  return {};
}

std::string RoleState::PropEffectDesc() {
  NotBuilt();
  return {};
}

std::string RoleState::FateDesc() {
  NotBuilt();
  return {};
}

std::string RoleState::FateShortDesc() {
  NotBuilt();
  return {};
}

std::string RoleState::FormatPropEntry(const std::string& entry) {
  NotBuilt();
  return {};
}

void RoleState::ApplyEffects(const std::vector<std::string>& effects, bool record, int textId, int titleId) {
  NotBuilt();
}

int64_t RoleState::ApplyEffect(const std::string& entry) {
  NotBuilt();
  return {};
}

void RoleState::ApplyRoundEffects(int textId, int titleId) { NotBuilt(); }

void RoleState::StartRelation() { NotBuilt(); }

void RoleState::StartFate() { NotBuilt(); }

void RoleState::ApplyBattleEffect() { NotBuilt(); }

void RoleState::RemoveBattleEffect() { NotBuilt(); }

void RoleState::Tick() { NotBuilt(); }

void RoleState::PurgeForbiddenThings() { NotBuilt(); }

bool RoleState::IsRecordedProp(std::string_view key) {
  NotBuilt();
  return {};
}

void RoleState::OnRoleAddThing(Args& args) { NotBuilt(); }

void RoleState::OnBattleAddThing(Args& args) { NotBuilt(); }

void RoleState::OnMustCrit(Args& args) { NotBuilt(); }

void RoleState::OnMustHit(Args& args) { NotBuilt(); }
