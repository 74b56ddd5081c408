/*
 * Makes a new skill from a mastered one, for inklings and a copy of the source. Next names the
 * price and what stands in the way. Make has SkillSystem create the data, gives the skill to its
 * maker, and pays only when that worked. A counter in ThingSystem keeps the makings that brought
 * nothing better, and at its limit a better grade is asked for.
 */
#include "Game/Growth/NewSkill.h"

#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
constexpr const char* kCounter = "skill_make";
constexpr int kMastered = 7, kMakersStar = 7, kTopGrade = 6;

int SureAfter() { return C::GlobalInt(Constant::MadeSkillSureAfter); }
}  // namespace

bool NewSkill::MayMake(Role& maker) { return maker.Star() >= kMakersStar; }

std::vector<Ref<Thing>> NewSkill::Sources() const {
  auto sources = maker_->GetThings(ThingType::Skill);
  std::erase_if(sources, [](auto& thing) {
    auto* skill = dynamic_cast<Skill*>(thing.Get());
    // One copy is used up and one must remain, hence two. The comparison with Fly relies on the
    // order of SkillKind.
    return !skill || skill->Star() < kMastered || skill->count < 2 || skill->SkillType() > SkillKind::Fly;
  });
  return sources;
}

// Never below 1, even when the counter has reached the limit.
int NewSkill::BetterWithin() const { return std::max(1, SureAfter() - ThingSystem::active->GetThingFail(kCounter)); }

Step NewSkill::Next(Skill* source) const {
  Step step;
  step.things[Counter::Inkling] = C::GlobalInt(Constant::MadeSkillInklings);
  if (!source) {
    step.refusal = C::Text(4235);
    return step;
  }
  if (source->count < 2) step.refusal = C::Text(4242);
  // Checked last, so a maker without the star is told that and not that a copy is missing.
  if (!MayMake(*maker_)) step.refusal = C::Text(4247);
  step.things[source->tid] = 1;
  return step;
}

Ref<Skill> NewSkill::Make(Skill* source, const Wishes& wishes) {
  const Step step = Next(source);
  if (!step.refusal.empty()) return UITip::ShowTip(step.refusal), nullptr;
  // Checked before anything is created, because payment comes after the skill has been handed
  // over.
  if (!step.Payable(*maker_)) return UITip::ShowTip(4243), nullptr;
  auto& luck = *ThingSystem::active;
  // -1 leaves the grade open; otherwise a source of grade 3 asks for 4.
  const int before = source->Quality(), sure = luck.CanThingFail(kCounter, SureAfter()) ? -1 : before + 1;
  // The wish counts for Fp skills alone; the rest keep the source's own kind.
  const bool chosen = wishes.subType >= 0 && source->SkillType() == SkillKind::Fp;
  const int subType = chosen ? wishes.subType : SkillSystem::GetSkillSubTypeIndex(source);
  auto row = SkillSystem::active->RandomSkill(source, subType, wishes.name, wishes.icon, sure);
  const std::string id = row->Text("id");
  Ref<Skill> made = dynamic_cast<Skill*>(maker_->AddThing(id, 1).Get());
  if (!made) {  // something keeps its maker from learning anything now
    // The data was created for this skill only, so it goes again. Nothing has been paid and the
    // counter hasn't moved.
    luck.RemoveData(id);
    return UITip::ShowTip(25170), nullptr;
  }
  step.Pay(*maker_);
  const int grade = made->Quality();
  // The top grade counts as a success even from a source of the same grade, as nothing better
  // could come of it.
  if (grade > before || grade >= kTopGrade)
    luck.ClearThingFail(kCounter);
  else
    luck.AddThingFail(kCounter, 1);
  UITip::ShowTip(C::Format(4239, {GameUtil::NamePart(grade), GameUtil::ColorText(grade, made->DisplayName())}));
  return made;
}
