#include "Game/Entity/Skill/Skill.h"

#include "Framework/Common/NotBuilt.h"

void Skill::Init() {
  NotBuilt();
  ThingItem::Init();
}

std::string Skill::Save(Ref<JsonObject> json) {
  NotBuilt();
  return ThingItem::Save(json);
}

void Skill::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  ThingItem::Load(text, json);
}

std::string Skill::Desc() {
  NotBuilt();
  return ThingItem::Desc();
}

std::string Skill::EffectsDesc() {
  NotBuilt();
  return {};
}

std::string Skill::GetKindName(int kind) {
  NotBuilt();
  return {};
}

Ref<Thing> Skill::UnequipSameKind() {
  NotBuilt();
  return ThingItem::UnequipSameKind();
}

int Skill::ActiveEntryCount() {
  NotBuilt();
  return ThingItem::ActiveEntryCount();
}

bool Skill::IsTopSkill() {
  NotBuilt();
  return {};
}

int64_t Skill::CachedPower() {
  NotBuilt();
  return {};
}

int Skill::PropScore() {
  NotBuilt();
  return {};
}

const std::vector<float>& Skill::PotentialGrades() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}

int Skill::MaxLevel() {
  NotBuilt();
  return ThingItem::MaxLevel();
}

int Skill::LevelMindCost() {
  NotBuilt();
  return ThingItem::LevelMindCost();
}

int Skill::LevelMoneyCost() {
  NotBuilt();
  return ThingItem::LevelMoneyCost();
}

int Skill::StarNeed() {
  NotBuilt();
  return ThingItem::StarNeed();
}

int Skill::PropBase(const Name& key) {
  NotBuilt();
  return ThingItem::PropBase(key);
}

int Skill::PropCap(int table, const Name& key) {
  NotBuilt();
  return {};
}

bool Skill::CanUse() {
  NotBuilt();
  return false;
}

void Skill::Use(Role* user) {
  NotBuilt();
  ThingItem::Use(user);
}

float Skill::UseFpRatio() {
  NotBuilt();
  return {};
}

float Skill::UseCd() {
  NotBuilt();
  return {};
}

const std::vector<Ref<SkillEffect>>& Skill::GetEffects() {
  NotBuilt();
  static std::vector<Ref<SkillEffect>> none;
  return none;
}

Found<SkillEffect> Skill::GetUseTarget() {
  NotBuilt();
  return {};
}

int Skill::IndexOfEffect(SkillEffect* effect) {
  NotBuilt();
  return -1;
}

void Skill::ArmEffects() { NotBuilt(); }

void Skill::ResetBattle() { NotBuilt(); }

void Skill::ApplyToState(Role* owner, RoleState* state) { NotBuilt(); }

void Skill::BuildEffects() { NotBuilt(); }

void Skill::LoadPropCapTables() { NotBuilt(); }

OrderedMap<int> Skill::ParsePropTable(const std::string& text) {
  NotBuilt();
  return {};
}
