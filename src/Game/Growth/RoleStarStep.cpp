/*
 * Works out and tries the next star of a role. Read keeps the row of that star in next_, and a
 * null row means there is none, so whatever uses the row has to ask IsTop first. Next joins
 * conditions, price and chance into a Step; Take pays it, rolls, and then either counts a failure
 * or raises the star and reads the row anew.
 */
#include "Game/Growth/RoleStarStep.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Talent.h"
#include "Game/Growth/RoleGains.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Thing/ThingSystem.h"

RoleStarStep::RoleStarStep(Role& role) : role_(&role) { Read(); }

// Without the row of the present star nobody knows what the next one asks for: then there is none.
void RoleStarStep::Read() {
  const int star = role_->Star();
  const bool known = star < Role::MaxStar() && C::Table("role_star", std::to_string(star));
  next_ = known ? C::Table("role_star", std::to_string(star + 1)) : nullptr;
}

Found<Skill> RoleStarStep::BestSkill() const {
  Skill* best = nullptr;
  // Among equal stars one that is in use wins; if that is equal too, the first found stays.
  for (auto& skill : role_->ThingsOf<Skill>())
    if (!best || std::pair(skill->Star(), skill->eq) > std::pair(best->Star(), best->eq)) best = skill.Get();
  return best;
}

std::vector<RoleStarStep::Condition> RoleStarStep::Conditions() const {
  if (IsTop()) return {};
  auto best = BestSkill();
  return {{Level, role_->Lv(), role_->MaxLv()},
          {SkillStar, best ? best->Star() : 0, role_->MaxSkillStar()},
          {Power, role_->Power(), role_->StarPower()}};
}

std::string RoleStarStep::Refusal() const {
  if (IsTop()) return C::Text(3611);
  // The first unmet condition is the one told, so their order in Conditions matters: power is
  // named only when level and skill star are met.
  for (const Condition& condition : Conditions()) {
    if (condition.Met()) continue;
    switch (condition.what) {
      case Level: return C::Format(4013, {condition.needs});
      case SkillStar: return C::Format(3922, {condition.needs});
      case Power: return C::Format(3921, {GameUtil::BigNumText(condition.needs)});
    }
  }
  return "";
}

int RoleStarStep::Cost(const Name& column) const {
  // Needs next_, so Next returns at the top before it asks for a cost. A result of 0 is left out
  // of the things to pay.
  const float factor = role_->GetTalentValue(TalentKind::RoleStar, true);
  return std::max(0, Truncate(static_cast<float>(next_->Int(column)) * factor));
}

int RoleStarStep::TriesUntilSure() const {
  // With "fail" at 5 and 4 failures counted this gives 1, and Next turns 1 into a chance of 1.
  return std::max(1, next_->Int("fail") - ThingSystem::active->GetThingFail(role_->id));
}

Step RoleStarStep::Next() const {
  Step step;
  step.refusal = Refusal();
  if (IsTop()) return step;
  // Added and not assigned, so that both counts are kept if the two are the same thing.
  for (auto& [thing, count] : {std::pair(std::string(Counter::Inkling), Cost("potential")),
                               std::pair(next_->Text("wake_id"), Cost("wake_num"))})
    if (count > 0) step.things[thing] += count;
  step.sureWithin = TriesUntilSure();
  step.chance = step.sureWithin > 1 ? std::clamp(static_cast<float>(next_->Int("chance")) / 100, 0.0f, 1.0f) : 1;
  AddRoleGains(step, *role_, role_->Lv(), role_->Star() + 1);
  return step;
}

RoleStarStep::Outcome RoleStarStep::Refuse(const std::string& why) const {
  UITip::ShowTip(why);
  const auto conditions = Conditions();
  auto lacks = [](const Condition& condition) { return !condition.Met(); };
  auto first = std::find_if(conditions.begin(), conditions.end(), lacks);
  // Logged only when power is the first thing lacking; at the top there are no conditions and the
  // tip is all.
  if (first != conditions.end() && first->what == Power) EventLog::Bad(C::Text(4407), C::Text(4408));
  return Outcome::Refused;
}

RoleStarStep::Outcome RoleStarStep::Take() {
  const Step step = Next();
  if (!step.refusal.empty()) return Refuse(step.refusal);
  if (!step.Pay(*role_)) return Outcome::Refused;
  // The price is already gone here. A certain step skips the roll, because the row's own chance
  // may still be low.
  if (step.chance < 1 && !Common::Chance(next_->Int("chance"), 100)) {
    ThingSystem::active->AddThingFail(role_->id, 1);
    UITip::ShowTip(3609);
    return Outcome::Failed;
  }
  const int before = role_->Power();
  role_->SetStar(role_->Star() + 1);
  ThingSystem::active->ClearThingFail(role_->id);
  UITip::ShowTip(C::Format(3610, {GameUtil::StarText(role_->Star()), role_->Power() - before}));
  // Without this next_ would still be the row of the star just reached, and the next try would be
  // priced by it.
  Read();
  return Outcome::Raised;
}
