/*
 * Rolls the potential of a thing's grown properties anew and takes the price for it. The two
 * constructors choose the counter, constants and bounds for skills or for gear, and the rest works
 * alike for both. Take asks Next for the price, pays, lets Roll change the properties and reports
 * the change in base power. The count of lesser rolls lies in ThingSystem under the counter's
 * name, so it outlives this object.
 */
#include "Game/Growth/Improvement.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
// Also the index of the last pair in bounds_ that is read, entries 4 and 5.
constexpr int kBestTier = 2;
}

Improvement::Improvement(Skill& skill)
    : item_(&skill),
      counter_("skill_pot"),
      sureAfter_(Constant::SkillImproveSureAfter),
      tiers_(Constant::SkillImproveTiers),
      lockPrice_(Constant::SkillLockPrice),
      bounds_(Skill::PotentialGrades()),
      slaps_(C::GlobalInt(Constant::SkillImproveSlaps)),
      told_(4260) {}

// slaps_ stays 0 here, so Next asks for money alone; Forging adds the material.
Improvement::Improvement(Equipment& gear)
    : item_(&gear),
      counter_("eq_pot"),
      sureAfter_(Constant::GearImproveSureAfter),
      tiers_(Constant::GearImproveTiers),
      lockPrice_(Constant::GearLockPrice),
      bounds_(Equipment::ImproveBounds()),
      told_(4580) {}

Step Improvement::Next(const Ids& locked) const {
  Step step;
  // At least one property must be open. A thing without grown properties is refused as well, since
  // 0 >= 0.
  if (locked.size() >= item_->GrownProps().size()) step.refusal = C::Text(4252);
  step.money = ClampToInt(static_cast<int64_t>(locked.size()) * C::GlobalInt(lockPrice_));
  if (slaps_ > 0) step.things[Counter::Slap] = slaps_;
  return step;
}

int Improvement::BestWithin() const {
  // With a limit of 20 and 17 lesser rolls it is 3; it never falls below 1.
  return std::max(1, C::GlobalInt(sureAfter_) - ThingSystem::active->GetThingFail(counter_));
}

bool Improvement::Roll(const Ids& locked) {
  auto& luck = *ThingSystem::active;
  bool best = false;
  // The counter moves with each open property, not with each call, so several lesser rolls in one
  // call bring the sure one nearer by as many.
  for (auto& key : item_->GrownProps()) {
    if (std::find(locked.begin(), locked.end(), key) != locked.end()) continue;
    int tier = kBestTier;
    // When the counter allows no further failure, the tier isn't drawn and stays the best.
    if (luck.CanThingFail(counter_, C::GlobalInt(sureAfter_)))
      tier = Value(Common::ParsePick(C::Global(tiers_), true).at(0)).ToInt();
    const auto at = static_cast<size_t>(2 * tier);
    if (tier == kBestTier)
      luck.ClearThingFail(counter_), best = true;
    else
      luck.AddThingFail(counter_, 1);
    item_->SetPot(key, Common::Rand(bounds_.at(at + 1) - bounds_.at(at), bounds_.at(at)));
  }
  // A worn thing counts towards its owner's power, which has to be worked out again.
  if (item_->eq && item_->owner) item_->owner->SetPowerDirty(true);
  return best;
}

Improvement::Outcome Improvement::Take(const Ids& locked) {
  if (!Next(locked).Pay(*item_->owner)) return Outcome::Refused;
  // Measured on both sides of the roll; the difference may be negative, as old values are replaced
  // even by worse ones.
  const int before = item_->CalcBasePower();
  const bool best = Roll(locked);
  UITip::ShowTip(C::Format(told_, {item_->DisplayName(), StringUtil::SignedText(item_->CalcBasePower() - before)}));
  return best ? Outcome::Best : Outcome::Rolled;
}
