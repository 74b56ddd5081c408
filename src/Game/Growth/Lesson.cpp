/*
 * Lets the player buy a try at one of the master's skills. Next sets the price by the master's
 * purse and the chance by the master's drop ratio for the skill. Take draws the luck first, hands
 * over the skill if it was understood, and only then takes the money and logs the outcome.
 */
#include "Game/Growth/Lesson.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

namespace {
constexpr int kTopGrade = 3;      // what is rarer is kept to oneself
constexpr float kPatience = 1.5;  // against what one picks up from somebody in a fight
constexpr int kMoneyShare = 10;
constexpr int kNothingToTeach = 25682, kTitle = 3219, kUnderstood = 3234, kNodded = 3233;
}  // namespace

bool Lesson::IsMaster(Role& somebody) {
  return somebody.IsAdult() &&
         RelationSystem::active->GetSpecialRelation(GameUtil::PlayerId, somebody.tid) & RoleFeel::Master;
}

Step Lesson::Next() const {
  Step step;
  Role& master = *skill_->owner;
  // Whole division: a master with 95 asks 9, and one with less than 10 comes to 0, which is
  // refused below.
  step.money = master.Money() / kMoneyShare;
  // A ratio of 40 gives 0.6; from about 67 on the lesson is sure to succeed.
  step.chance = std::min(1.0f, kPatience * master.DropRatioOld(skill_->tid) / 100);
  if (!IsMaster(master) || skill_->Quality() > kTopGrade || step.money < 1 || step.chance <= 0)
    step.refusal = C::Text(kNothingToTeach);
  return step;
}

bool Lesson::Take() {
  const Step step = Next();
  Role& me = *GameUtil::Player();
  // Both have to be checked before the skill is handed over, since payment comes last. Pay is
  // still called on a step that can't be paid, for its answer.
  if (!step.refusal.empty() || !step.Payable(me)) return step.Pay(me);
  const bool understood = Common::Chance(step.chance, 1);
  // Comes before paying, so a skill that can't be added costs nothing.
  if (understood && !me.AddThing(skill_->tid, 1)) return false;  // something forbids it, and has said so
  step.Pay(me);
  const std::string master = skill_->owner->DisplayName();
  if (understood)
    EventLog::Good(C::Format(kUnderstood, {master, step.money, skill_->DisplayName()}), C::Text(kTitle));
  else
    EventLog::Bad(C::Format(kNodded, {master, step.money}), C::Text(kTitle));
  return understood;
}
