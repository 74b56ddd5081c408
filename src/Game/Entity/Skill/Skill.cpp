/*
 * Turns a skill's table row and its owner's state into level limits, costs, property caps and
 * battle use. Init hands the calculators their weights, caps and potentials, so it has to run
 * before values are computed from them. In a battle ArmEffects subscribes the effects and
 * ResetBattle ends that. Use checks nothing itself, so CanUse must be asked first. The effects are
 * created on the first request and then shared by all these calls.
 */
#include "Game/Entity/Skill/Skill.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/System/Battle/SkillEffect.h"

void Skill::Init() {
  ThingItem::Init();
  for (auto* all : {&calcs, &costCalcs})
    for (auto [key, any] : all->Each()) {
      auto calc = As<Calc4>(any);
      if (!calc) continue;
      calc->levelWeight = C::GlobalFloat(Constant::LevelShare);
      calc->starWeight = C::GlobalFloat(Constant::StarShare);
      // Cost calculators need the two weights alone; the cap and the potential are for property
      // calculators.
      if (all != &calcs) continue;
      // PropBase is virtual, so attack and breathing skills supply caps from their own tables
      // here.
      calc->factor = static_cast<float>(PropBase(key));
      pots.At(key) = calc->Params[0];
    }
}

std::string Skill::Desc() { return ConfigRowUtil::GetDesc(ConfigRow()); }

std::string Skill::EffectsDesc() {
  std::vector<std::string> texts;
  for (auto& effect : GetEffects()) texts.push_back(effect->GetDesc());
  return Join("\n", texts);
}

std::string Skill::GetKindName(int kind) { return C::Text(kind < 4 ? 3366 + kind : 3371); }

Ref<Thing> Skill::UnequipSameKind() {
  if (!owner) return nullptr;
  Ref<Thing> worn = owner->GetEquipped(ThingType::Skill, Param0());
  if (!worn) return nullptr;
  worn->eq = false;
  worn->SetNeedSave(true);
  Common::Emit(Event::Equip, {worn});
  return worn;
}

// One for every two stars, rounded down, so 3 stars give 1; at full stars it returns -1 instead of
// a count.
int Skill::ActiveEntryCount() { return Star() >= MaxStar() ? -1 : Star() / 2; }

bool Skill::IsTopSkill() {
  auto& grades = PotentialGrades();
  // The bar is the last grade but one, or 0 with fewer than two grades, which keeps the index from
  // going below zero.
  return Quality() == 6 && HasPots(grades.size() > 1 ? grades[grades.size() - 2] : 0);
}

int64_t Skill::CachedPower() {
  // A change to the skill does not show in the result until powerDirty is set again.
  if (powerDirty) power = CalcPower();
  powerDirty = false;
  return power;
}

const std::vector<float>& Skill::PotentialGrades() {
  static auto& grades =
      *new C::FromTable<std::vector<float>>("global", [] { return ReadBounds(Constant::SkillPotentials); });
  return grades.Get();
}

int Skill::MaxLevel() {
  static constexpr std::array<Name, 5> more{"skill_lv0", "skill_lv1", "skill_lv2", "skill_lv3", "skill_lv4"};
  int kind = Param0();
  // The owner's bonus is picked by kind; without an owner, or with a kind outside 0 to 4, nothing
  // is added.
  return ThingItem::MaxLevel() + (owner && kind >= 0 && kind < 5 ? owner->GetInt(more[kind]) : 0);
}

float Skill::CostFactor() { return owner ? owner->GetTalentValue(Param0(), true) : 1; }
int Skill::LevelMindCost() { return Cost(CostFactor() * static_cast<float>(BaseLevelCostI())); }
int Skill::LevelMoneyCost() { return Cost(CostFactor() * static_cast<float>(BaseLevelCostM())); }
// With a cost factor of 0.9, a base of 200 and a PotFactor of 1.5, Cost receives 270.
int Skill::StarNeed() { return Cost(CostFactor() * static_cast<float>(BaseStarCost()) * PotFactor()); }

int Skill::PropBase(const Name& key) {
  switch (Param0()) {
    case SkillKind::Fly: return PropCap(0, key);
    case SkillKind::Iq: return PropCap(1, key);
    case SkillKind::Special: return PropCap(2, key);
    default: return 0;
  }
}

int Skill::PropCap(int table, const Name& key) {
  static auto& caps = *new C::FromTable<std::vector<OrderedMap<int>>>("global", [] {
    return std::vector{ParsePropTable(C::Global(Constant::FootworkCaps)),
                       ParsePropTable(C::Global(Constant::LearningCaps)),
                       ParsePropTable(C::Global(Constant::TrickCaps))};
  });
  return table >= 0 && table < 3 ? caps.Get()[table].Get(key) : 0;
}

bool Skill::CanUse() {
  float max = static_cast<float>(owner->FpMax());
  // An FpMax of 0 gives ratio 0 instead of a division by zero, so then only a skill that asks for
  // no share passes. The owner must be set.
  float ratio = max > 0 ? static_cast<float>(owner->Fp()) / max : 0;
  return Cooldown <= 0 && ratio >= UseFpRatio() && !owner->IsSkillForbidden(tid);
}

void Skill::Use(Role* user) {
  // The price is a share of FpMax, not of what is left: ratio 0.25 with FpMax 1001 takes 250, the
  // fraction dropped.
  owner->SetFp(owner->Fp() - Truncate(UseFpRatio() * static_cast<float>(owner->FpMax())));
  if (float seconds = UseCd(); seconds > 0) Cooldown = seconds;
}

float Skill::UseFpRatio() {
  // Both parts are thousandths: a column of 200 and a bonus of -50 give 0.15.
  return static_cast<float>(Column("use_fp").ToInt() + GetInt("use_fp" + std::to_string(Param0()))) / 1000;
}

float Skill::UseCd() {
  return static_cast<float>(Column("use_cd").ToInt() + GetInt("use_cd" + std::to_string(Param0()))) / 1000;
}

const std::vector<Ref<SkillEffect>>& Skill::GetEffects() {
  if (!effects) {
    // An empty list also counts as read, so a skill without effects does not parse its column
    // again.
    effects.emplace();
    for (auto& id : C::Words(Column("use_effect"))) {
      effects->push_back(BaseObject::Create<SkillEffect>(id));
      effects->back()->owner = this;
    }
  }
  return *effects;
}

Found<SkillEffect> Skill::GetUseTarget() {
  std::string id = useTarget ? "" : Column("use_target").ToStr();
  if (C::IsSet(id)) useTarget = BaseObject::Create<SkillEffect>(id);
  return useTarget.Get();
}

int Skill::IndexOfEffect(SkillEffect* effect) {
  auto& all = GetEffects();
  auto at = std::find(all.begin(), all.end(), effect);
  return at == all.end() ? -1 : static_cast<int>(at - all.begin());
}

void Skill::ArmEffects() {
  for (auto& effect : GetEffects()) effect->Subscribe();
}

void Skill::ResetBattle() {
  Cooldown = 0;
  for (auto& effect : GetEffects()) effect->Unsubscribe();
}

// The reduction goes in as a negative property: a SubDef of 30 adds -30.
void Skill::ApplyToState(Role* owner, RoleState* state) { state->AddProp("def", -SubDef()); }
