#include "Game/System/Battle/BattleSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(BattleSystem, GameSystem)

// Who waits for the end hears of it, so that a story goes on.
int BattleSystem::StartBattle(GameCallback callback, Ref<BattleInfo> battle) {
  NotBuilt();
  if (callback) callback({Undecided});
  return Undecided;
}

int BattleSystem::Begin(GameCallback callback, const Ids& roleIds) {
  NotBuilt();
  return -1;
}

int BattleSystem::Begin(GameCallback callback, const std::vector<Ref<Role>>& roles) {
  NotBuilt();
  return -1;
}

int BattleSystem::Begin(GameCallback callback, Groups groups) {
  NotBuilt();
  return -1;
}

void BattleSystem::SetDuringBattle(bool value) { NotBuilt(); }

int BattleSystem::CurBattlePlayerGroup() {
  NotBuilt();
  return {};
}

void BattleSystem::StartGroup(GameCallback onDone, GroupFightHandler handler) { NotBuilt(); }

int BattleSystem::SkipBattle(BattleGroup* a, BattleGroup* b) {
  NotBuilt();
  return -1;
}

Found<BattleGroup> BattleSystem::GetEnemyGroup(BattleGroup* group) {
  NotBuilt();
  return {};
}

bool BattleSystem::CompareFp(int64_t a, int64_t b, float factor) {
  NotBuilt();
  return {};
}

void BattleSystem::TakeSkillEffectTypesRole(Role* from, Role* to, const std::vector<Ref<SkillEffectType>>& types) {
  NotBuilt();
}

void BattleSystem::TakeSkillEffectsRole(Role* from, Role* to, const std::vector<Ref<SkillEffect>>& effects) {
  NotBuilt();
}

void BattleSystem::SaveCache() { NotBuilt(); }

bool BattleSystem::LoadCache() {
  NotBuilt();
  return {};
}

void BattleSystem::ClearCache() { NotBuilt(); }

void BattleSystem::_Init() {
  GameSystem::_Init();
  Name = "battle";
  active = this;
}

void BattleSystem::_Start() {
  NotBuilt();
  GameSystem::_Start();
}

void BattleSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string BattleSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void BattleSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

int BattleSystem::Begin(GameCallback callback) {
  NotBuilt();
  return -1;
}
