/*
 * Dissolves other skills into one: their levels come back in part as money and effort, their stars
 * as copies. Of values what is taken and lets Spend buy whole levels with it, so the Yield holds
 * the levels gained and what is left over. Take works this out while the others are still whole,
 * then empties them, raises the skill and hands the rest to the owner.
 */
#include "Game/Growth/TakingIn.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Mastery.h"
#include "Game/System/Event/EventLog.h"

namespace {
int StepsOf(Skill& skill) {
  int steps = 0;
  // Adds up the need of each star from 1 to the present one; star 0 gives 0.
  for (int star = 1; star <= skill.Star(); ++star) steps += ThingItem::StarNeedOf(star);
  return steps;
}
}  // namespace

TakingIn::TakingIn(Skill& skill) : skill_(&skill) {}

std::vector<Ref<Skill>> TakingIn::Offers() const {
  auto offers = skill_->owner->ThingsOf<Skill>();
  std::erase_if(offers, [this](auto& one) {
    // Besides itself and what is worn or locked, skills with neither level nor star are left out.
    return one == skill_ || one->eq || one->lk || (one->Level() < 1 && one->Star() < 1);
  });
  std::stable_sort(offers.begin(), offers.end(), [](auto& a, auto& b) {
    return std::tuple(a->Level(), a->Star(), a->CalcBasePower()) >
           std::tuple(b->Level(), b->Star(), b->CalcBasePower());
  });
  // Those the owner does not use come first; being stable, it keeps the order by strength within
  // both groups.
  std::ranges::stable_partition(offers, [this](auto& one) { return !skill_->owner->Uses(*one); });
  return offers;
}

TakingIn::Yield TakingIn::Of(Skill& other) const {
  Yield yield;
  yield.stars = StepsOf(other);
  // Without level or progress only the stars count.
  if (other.Level() < 1 && other.Prog() <= 0) return yield;
  const float factor = skill_->owner->GetTalentValue(skill_->Param0(), true) * skill_->owner->IqFactor();
  yield.money = TruncateLong(other.Prog() * static_cast<float>(other.LevelMoneyCost()));
  yield.effort = TruncateLong(other.Prog() * static_cast<float>(other.LevelMindCost()));
  // With past levels priced 100 and 200, the present one 300, progress 0.5 and a share of 0.5,
  // this gives 150 + 300 = 450, of which 225 are kept.
  for (int level = 0; level < other.Level(); ++level) {
    yield.money += other.LevelMoneyCostAt(static_cast<float>(level), factor);
    yield.effort += other.LevelMindCostAt(static_cast<float>(level), factor);
  }
  const double share = C::GlobalFloat(Constant::AbsorbedShare);
  yield.money = TruncateLong(share * static_cast<double>(yield.money));
  yield.effort = TruncateLong(share * static_cast<double>(yield.effort));
  return yield;
}

TakingIn::Yield TakingIn::Of(const std::vector<Ref<Skill>>& taken) const {
  Yield sum;
  for (auto& other : taken) {
    const Yield one = Of(*other);
    sum.money += one.money;
    sum.effort += one.effort;
    sum.stars += one.stars;
  }
  Spend(sum);
  return sum;
}

bool TakingIn::MayRise(int level) const {
  return level < std::min(skill_->owner->MaxLv(), skill_->MaxLevel()) && skill_->CheckUpCond(level);
}

// Only whole levels are bought, each at its price.
void TakingIn::Spend(Yield& yield) const {
  const float factor = skill_->CostFactor() * skill_->PotFactor() * skill_->owner->IqFactor();
  for (int level = skill_->Level(); MayRise(level); ++level, ++yield.levels) {
    // The level already begun costs only its missing part; those after it cost the full price.
    const float missing = level == skill_->Level() ? 1 - skill_->Prog() : 1;
    auto price = [missing](int whole) {
      return std::max<int64_t>(1, TruncateLong(missing * static_cast<float>(whole)));
    };
    const int64_t money = price(skill_->LevelMoneyCostAt(static_cast<float>(level), factor)),
                  effort = price(skill_->LevelMindCostAt(static_cast<float>(level), factor));
    // Both must be more than the price, not equal to it, so something of each is left after every
    // level bought. Take relies on that: a yield with levels also has money and effort above 0.
    // With 250 of each and prices of 100, two levels are bought and 50 of each stays.
    if (yield.money <= money || yield.effort <= effort) return;
    yield.money -= money;
    yield.effort -= effort;
  }
}

std::string TakingIn::Refusal(const std::vector<Ref<Skill>>& taken) const {
  int64_t worth = 0, stars = 0;
  for (auto& other : taken) {
    const Yield one = Of(*other);
    worth += one.money + one.effort;
    stars += one.stars;
  }
  if (worth < 1 && stars < 1) return C::Text(3937);
  // Stars alone are still accepted at the owner's highest level, since they need no level to go
  // to.
  if (worth > 0 && skill_->Level() >= skill_->owner->MaxLv()) return C::Text(25038);
  return "";
}

bool TakingIn::Take(const std::vector<Ref<Skill>>& taken) {
  if (const std::string refusal = Refusal(taken); !refusal.empty()) return UITip::ShowTip(refusal), false;
  const Yield yield = Of(taken);
  const bool practised = yield.money > 0 || yield.effort > 0;  // else there are only copies to gain
  if (practised && !skill_->CheckUpCond()) return skill_->ShowUpCondFail(), false;
  Role& owner = *skill_->owner;
  const int before = skill_->CalcBasePower(), level = skill_->Level();
  for (auto& other : taken) {
    // Has to be read before the star is cleared below. 10 steps at a quality factor of 3 give 3
    // copies, and the remainder is lost.
    const int worth = other->QualityFactor(), copies = worth > 0 ? StepsOf(*other) / worth : 0;
    other->SetProg(0);
    other->SetLevel(0);
    other->SetStar(0);
    if (copies > 0) owner.AddThing(other->tid, copies);
    Common::Emit(Event::EquipUp, {other});
  }
  // Each full progress raises the skill by one level, and MayRise has already allowed all of them.
  for (int i = 0; i < yield.levels; ++i) skill_->SetProg(1);
  if (yield.effort > 0) owner.AddMind(yield.effort);
  // The sum is kept in 64 bits, so it is clamped before it goes into the purse.
  if (yield.money > 0) owner.AddMoney(ClampToInt(yield.money));
  Common::Emit(Event::EquipUp, {skill_});
  const std::string told =
      C::Format(3935, {skill_->CalcBasePower() - before, yield.stars > 0 ? C::Format(3936, {yield.stars}) : "",
                       yield.effort, yield.money});
  UITip::ShowTip(told);
  EventLog::Log(told, C::Text(3932));
  Mastery::Notice(*skill_, level);
  return true;
}
