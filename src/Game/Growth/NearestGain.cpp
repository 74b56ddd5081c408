/*
 * Looks for the one improvement nearest to hand and names the window for it. Of goes through the
 * possibilities in a fixed order and returns at the first that fits, so the order of its checks is
 * the order of advice. StepsTaken adds up levels and stars, for comparison at two points in time.
 */
#include "Game/Growth/NearestGain.h"

#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Growth/BetterGear.h"
#include "Game/Growth/Practice.h"
#include "Game/Growth/RoleStarStep.h"
#include "Game/Growth/StarRaise.h"

namespace {
constexpr int kPractise = 25810, kSkillStar = 25811, kOwnStar = 25812, kBetterSkill = 25813, kBetterGear = 25814;
constexpr int kTopGrade = 5;  // from here on none goes further

// As much of the next level as a year's effort is worth starting on.
bool CanPractise(Skill& skill) {
  constexpr float kWorthIt = 0.1f;
  const Practice practice(skill);
  // Near the end of a level the rest is enough: at a progress of 0.95 that is 0.05, not 0.1.
  return practice.Price().refusal.empty() && practice.Affordable() >= std::min(kWorthIt, 1 - skill.Prog());
}

bool CanRaise(Skill& skill) {
  const StarRaise raise(skill);
  // Judged by the things that Enough chooses unasked; whether they suffice is for Next to say.
  const Step next = raise.Next(raise.Enough());
  return next.refusal.empty() && next.Payable(*skill.owner);
}
}  // namespace

NearestGain NearestGain::Of(Role& role) {
  constexpr int kMuchStronger = 10;  // percent
  if (const auto better = BetterGear::For(role); better.gain >= kMuchStronger)
    return {C::Text(kBetterGear), "UIShop", better.WayThere()};
  if (auto attack = role.AtkSkill(); attack && !attack->CanLevelUp() && attack->Quality() < kTopGrade)
    return {C::Text(kBetterSkill), "UISkillList", ""};
  Ref<Skill> cheapest, ready;
  for (auto& skill : role.ThingsOf<Skill>()) {
    if (!skill->eq) continue;
    // Once one is found, CanRaise isn't worked out again for the others.
    if (!ready && CanRaise(*skill)) ready = skill;
    if (CanPractise(*skill) && (!cheapest || skill->LevelMindCost() < cheapest->LevelMindCost())) cheapest = skill;
  }
  // Practice goes before a star, even if the skill ready for its star came first in the list.
  if (cheapest) return {C::Text(kPractise), "UISkillUp", cheapest->id};
  if (ready) return {C::Text(kSkillStar), "UISkillUp", ready->id};
  if (RoleStarStep(role).IsTop()) return {};
  return {C::Text(kOwnStar), "UIRoleStar", ""};
}

int NearestGain::StepsTaken(Role& role) {
  // Level 5 and star 2 with one worn skill of level 10 and star 1 make 18. Since only worn skills
  // count, putting one on or off changes the sum too.
  int steps = role.Lv() + role.Star();
  for (auto& skill : role.ThingsOf<Skill>())
    if (skill->eq) steps += skill->Level() + skill->Star();
  return steps;
}
