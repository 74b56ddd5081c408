/*
 * Works out what other pieces of the owner's gear are worth to one piece, then spends them with
 * money on levels, on a new roll of its properties, or on a sale. Points turn pieces into a
 * number, GrownWith turns that number into levels, and Next quotes the step that Take pays for.
 * NextImprovement and Improve lay the demand for material over Improvement, which knows nothing of
 * it. The chosen pieces are looked up by key with the owner, so whatever depends on them must be
 * worked out before Use removes them.
 */
#include "Game/Growth/Forging.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"

// Strongest first, because Material::Enough walks the list from the back and so gives up the
// weakest pieces first. Worn, locked, unpriced and worthless pieces are left out, and so is the
// gear itself.
std::vector<Ref<ThingItem>> Forging::Offers() const {
  std::vector<std::pair<int, Ref<ThingItem>>> weighed;
  for (auto& other : Owner().ThingsOf<Equipment>())
    if (other != gear_ && !other->eq && MaySell(*other) && Points(*other, 1) > 0)
      weighed.emplace_back(other->CalcPower(), other);
  std::stable_sort(weighed.begin(), weighed.end(), [](auto& a, auto& b) { return a.first > b.first; });
  std::vector<Ref<ThingItem>> offers;
  for (auto& [power, other] : weighed) offers.push_back(other);
  return offers;
}

// What is in use is given up only on purpose.
int Forging::Spare(ThingItem& offer) const { return Owner().Uses(offer) ? 0 : Most(offer); }

// Rate for the gear's main material times power times count. What is no Equipment gets rate 0 and
// so no points, which also keeps it out of Offers.
int Forging::Points(ThingItem& offer, int count) const {
  auto* other = dynamic_cast<Equipment*>(&offer);
  const float rate = other ? other->MaterialRate(gear_->MainMaterial()) : 0;
  return GameUtil::MulClamp({rate, static_cast<float>(offer.CalcPower()), static_cast<float>(count)});
}

// Below the top only the unfinished part of the level counts: with a cost of 200 and a progress of
// 0.25 it is 150. It is rounded up and at least 1.
int Forging::Need() const {
  if (IsTop()) return C::GlobalInt(Constant::GearImproveMaterial);
  return std::max(1, Truncate(std::ceil(static_cast<float>(gear_->UpgradeCost()) * (1 - gear_->Prog()))));
}

int Forging::Cap() const { return std::min(gear_->MaxLevel(), Owner().MaxLv()); }

// The owner's own limit is asked about before the gear's, so that needsStar is set whenever a
// further star of the owner is what stands in the way.
Step Forging::Verdict() const {
  if (!gear_->HasPrices()) return {.refusal = C::Text(3136)};
  if (gear_->Level() >= Owner().MaxLv()) return {.refusal = C::Text(4014), .needsStar = true};
  return {.refusal = gear_->CanLevelUp() ? "" : C::Text(3136)};
}

// What goes beyond the highest level that it can have is lost.
float Forging::GrownWith(int& points) const {
  // Points are spent level by level, since the cost may differ between levels. From 3.5 with 90
  // points and costs of 100 and then 80, half a level takes 50, the other 40 make half of the
  // next, and 4.5 comes out. What remains in points is the part for which there was no room below
  // Cap.
  int level = gear_->Level();
  float part = gear_->Prog();
  while (points > 0 && level < Cap()) {
    const int need = std::max(1, gear_->UpgradeCostAt(level));
    const float share = std::min(static_cast<float>(points) / static_cast<float>(need), 1 - part);
    points -= Truncate(std::ceil(share * static_cast<float>(need)));
    part += share;
    if (part >= 1) ++level, part = 0;
  }
  return static_cast<float>(level) + part;
}

int Forging::LevelWith(const Given& given) const {
  int points = Points(given);
  return Truncate(GrownWith(points));
}

// GrownWith leaves the unused points in lost. Of 100 points a rest of 51 counts as most, 50
// doesn't.
bool Forging::WastesMost(const Given& given) const {
  int lost = Points(given);
  GrownWith(lost);
  return lost > Points(given) / 2;
}

Step Forging::Next(const Given& given) const {
  Step step = Verdict();
  const int points = Points(given);
  if (step.refusal.empty() && points < 1) step.refusal = C::Text(3080);
  // The price of a point is that of the present level, also for points that reach into later
  // levels, and points lost beyond the cap are paid for too.
  const float each = static_cast<float>(gear_->LevelMoneyCost()) / static_cast<float>(gear_->UpgradeCost());
  step.money = GameUtil::MulClamp({each, static_cast<float>(points)});
  // GrownWith changes its argument, hence the copy.
  if (int left = points; step.refusal.empty()) step.power = gear_->PowerAt(GrownWith(left)) - gear_->CalcPower();
  return step;
}

bool Forging::Take(const Given& given) {
  const Step step = Next(given);
  if (!step.Pay(Owner())) return false;
  const int before = gear_->CalcPower(), level = gear_->Level();
  // Points and growth have to be known before Use, after which the pieces can't be found by their
  // keys.
  int points = Points(given);
  // Counted from the start of the present level and with the old progress in it, so it replaces
  // the progress: going from 3.5 to 4.5 sets 1.5. The lines below rely on SetProg to turn the
  // whole part into levels.
  const float grown = GrownWith(points) - static_cast<float>(level);
  Use(given);
  gear_->SetProg(grown);
  int lucky = 0;
  // Each level gained has its own chance, in percent, so one step can be lucky several times.
  for (int i = level; i < gear_->Level(); ++i) lucky += Common::Chance(C::GlobalInt(Constant::GearCritChance), 100);
  if (lucky) gear_->SetUpCrit(gear_->UpCrit() + lucky);
  const int gain = gear_->CalcPower() - before;
  // The material and the money are spent all the same; there is just nothing to announce.
  if (gain < 1) return true;
  Common::Emit(Event::EquipUp, {gear_});
  UITip::ShowTip(gear_->Level() > level ? C::Format(4261, {gain, lucky ? C::Format(4262, {lucky}) : ""})
                                        : C::Format(2025, {gain}));
  return true;
}

Step Forging::NextImprovement(const Given& given, const Ids& locked) const {
  Step step = Improvement(*gear_).Next(locked);
  if (step.refusal.empty() && Points(given) < Need()) step.refusal = C::Text(3080);
  return step;
}

Improvement::Outcome Forging::Improve(const Given& given, const Ids& locked) {
  // The material has to be checked here, as Improvement::Take looks only at its own price.
  if (const Step step = NextImprovement(given, locked); !step.refusal.empty())
    return UITip::ShowTip(step.refusal), Improvement::Outcome::Refused;
  const auto outcome = Improvement(*gear_).Take(locked);
  // Used up after the roll, so a payment that fails there costs no material.
  if (outcome != Improvement::Outcome::Refused) Use(given);
  return outcome;
}

void Forging::Use(const Given& given) const {
  for (auto [key, count] : given.Each()) Owner().RemoveThingByKey(key.Str(), count);
}

bool Forging::MaySell(Thing& thing) { return !thing.lk && thing.BasePrice() > 0; }

int Forging::Price(const Given& with) const {
  // Summed in 64 bits and clamped at the end. A gear of power 100 with two pieces of 30 counts as
  // 160; keys that the owner doesn't hold add nothing.
  int64_t power = gear_->CalcPower();
  for (auto [key, count] : with.Each())
    if (auto other = Owner().GetThing(key.Str())) power += int64_t{count} * other->CalcPower();
  return GameUtil::MulClamp({C::GlobalFloat(Constant::GearSalePerPower), static_cast<float>(power), Thing::priceRate});
}

void Forging::Sell(const Given& with) {
  Role& owner = Owner();
  // Priced before anything is removed, because Price finds the other pieces through the owner.
  const int money = Price(with);
  Use(with);
  owner.RemoveThing(gear_->id);
  owner.AddMoney(money);
  UITip::ShowTip(C::Format(3078, {money}));
}
