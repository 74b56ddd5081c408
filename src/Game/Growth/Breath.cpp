/*
 * Works out steps of breath training and carries them out. The const methods only compute a Step:
 * its effort, sometimes money, a refusal, and gains holding each value before and after. Take then
 * pays and writes the "after" values through Set, so a step should be taken before anything else
 * changes the breath. The keys below tie the gains to the setters, and a step that makes room
 * lists that gain first, since Take looks there.
 */
#include "Game/Growth/Breath.h"

#include "Engine/Core/Numbers.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"

namespace {
constexpr int kLeastBreath = 100;  // whoever has less gathers as if it were so much
constexpr const char *kWarm = "fpp", *kCool = "fpn", *kRoom = "fpmax", *kBreath = "fp";

const char* KeyOf(Breath::Side side) { return side == Breath::Warm ? kWarm : kCool; }

// So much effort for so much breath, rounded up.
int64_t EffortFor(int gathered, float perEffort) {
  // Without a rate there is nothing to divide by, and no effort is asked.
  return perEffort > 0 ? static_cast<int64_t>(std::ceil(static_cast<float>(gathered) / perEffort)) : 0;
}
}  // namespace

Breath::Breath(Role& owner, SkillFp& technique) : owner_(&owner), technique_(&technique) {}

float Breath::Ratio(Role& owner) {
  int best = owner.Lv();
  for (auto& skill : owner.GetSkills(SkillKind::Fp))
    if (auto* technique = dynamic_cast<Skill*>(skill.Get())) best = std::max(best, technique->Level());
  const auto ratios = C::Numbers(C::Global(Constant::BreathRatioByLevel));
  // Levels count from 1 and those beyond the list use its last ratio; below 1 the factor is 1.
  return best < 1 || ratios.empty() ? 1 : ratios[std::min(static_cast<size_t>(best), ratios.size()) - 1];
}

int Breath::Gathered(Side side) const { return side == Warm ? owner_->Fpp() : owner_->Fpn(); }
float Breath::Rate(Side side) const { return side == Warm ? owner_->FpPosRate() : owner_->FpNegRate(); }

float Breath::Share(Side side) const {
  const int share = side == Warm ? technique_->PosValue : technique_->NegValue;
  // With values 4 and 2 the sides get 1 and 0.5. The 1 in the maximum keeps the divisor above 0.
  return static_cast<float>(share) / static_cast<float>(std::max({1, technique_->PosValue, technique_->NegValue}));
}

int Breath::Most(Side side) const {
  const float breath = static_cast<float>(std::max(kLeastBreath, owner_->FpMax()));
  return Truncate(breath * C::GlobalFloat(Constant::BreathGatherMost) * Share(side));
}

Step Breath::Spend(int64_t effort, bool money) const {
  Step step;
  step.effort = effort;
  if (money) step.money = GameUtil::MulClamp({C::GlobalFloat(Constant::BreathPrice), static_cast<float>(effort)});
  return step;
}

Step Breath::Gather(Side side, int64_t effort, bool beyond) const {
  const float rate = Rate(side) * Ratio(*owner_);
  int gain = GameUtil::MulClamp({rate, static_cast<float>(effort)});
  const int has = Gathered(side), room = Most(side) - has;
  // Only as much effort is charged as the room takes: at a rate of 1.5, 100 effort would give 150,
  // but with room for 60 it costs 40.
  if (!beyond && gain > room) {
    gain = std::max(0, room);
    effort = EffortFor(gain, rate);
  }
  Step step = Spend(effort);
  if (rate <= 0)
    step.refusal = C::Text(3453);
  else if (gain < 1)
    step.refusal = C::Text(room < 1 ? 25130 : 3591);
  // Added even to a refused step, because All reads the first gain of both sides.
  step.gains.push_back({KeyOf(side), has, GameUtil::AddClamp(has, gain)});
  return step;
}

// What warm and cool together make room for.
int Breath::Room(int warm, int cool) const {
  const int type = technique_->FpType;
  const int64_t both = int64_t{warm} + cool;
  // Type 0 counts half of both, so 30 warm and 50 cool make 40. The other types count the surplus
  // of their own side, and a shortfall ends as 0 below.
  const int64_t counts = type == 0 ? both / 2 : type > 0 ? warm - cool : cool - warm;
  const int gain = std::max(0, GameUtil::MulClamp({owner_->FpMakeRate(), static_cast<float>(counts), Ratio(*owner_)}));
  // Never past the owner's limit. `gain` is the upper bound of the clamp and so may not be
  // negative, which the maximum above ensures.
  return std::clamp(owner_->FpLimit() - owner_->FpMax(), 0, gain);
}

Step Breath::Settle() const {
  Step step;
  const int warm = owner_->Fpp(), cool = owner_->Fpn(), now = owner_->FpMax();
  // The greater side is held against the full measure, without Share; the proportion is judged
  // separately by the balance below.
  const float most = static_cast<float>(std::max(kLeastBreath, now)) * C::GlobalFloat(Constant::BreathGatherMost);
  if (now >= owner_->FpLimit())
    step.refusal = C::Text(3446);
  else if (warm < 1 && cool < 1)
    step.refusal = C::Text(25131);
  else if (static_cast<float>(std::max(warm, cool)) > most)
    step.refusal = C::Text(3437);
  else if (std::abs(owner_->FpRatio() - technique_->Balance()) > C::GlobalFloat(Constant::BreathImbalance))
    step.refusal = C::Text(3436);
  // Both sides are used up, whatever room they make.
  step.gains = {{kRoom, now, now + Room(warm, cool)}, {kWarm, warm, 0}, {kCool, cool, 0}};
  return step;
}

Step Breath::Fill(int64_t effort) const {
  const int now = owner_->Fp(), missing = owner_->FpMax() - now;
  const float rate = owner_->FpRate() * Ratio(*owner_) * C::GlobalFloat(Constant::BreathPerEffort);
  const int gain = std::clamp(GameUtil::MulClamp({rate, static_cast<float>(effort)}), 0, std::max(0, missing));
  // Costs no money, and effort beyond what fills the breath is not charged: missing 10 at a rate
  // of 0.5 takes 20 of 100.
  Step step = Spend(std::min(effort, EffortFor(gain, rate)), false);
  if (missing < 1)
    step.refusal = C::Text(25132);
  else if (rate <= 0)
    step.refusal = C::Text(3453);
  else if (gain < 1)
    step.refusal = C::Text(3591);
  step.gains.push_back({kBreath, now, now + gain});
  return step;
}

Step Breath::All(int64_t effort) const {
  // `effort` is granted to each side, so the step may cost up to twice that.
  const Step warm = Gather(Warm, effort), cool = Gather(Cool, effort);
  // As far as the side goes that comes out shorter: then nothing is left over, and it settles.
  const float full = std::min(static_cast<float>(warm.gains[0].after) / Share(Warm),
                              static_cast<float>(cool.gains[0].after) / Share(Cool));
  int64_t spent = 0;
  int left[2];
  for (Side side : {Warm, Cool}) {
    // With shares 1 and 0.5 and reachable amounts of 300 and 100, `full` is 200 and the sides aim
    // for 200 and 100. What is already gathered is never reduced.
    const int has = Gathered(side), wants = std::max(has, Truncate(full * Share(side)));
    // Warm lands at index 1 and cool at 0, the order in which Room is called below.
    left[side == Warm] = wants;
    spent += std::min(effort, EffortFor(wants - has, Rate(side) * Ratio(*owner_)));
  }
  Step step = Spend(spent);
  const int now = owner_->FpMax(), room = Room(left[1], left[0]);
  if (now >= owner_->FpLimit())
    step.refusal = C::Text(3446);
  else if (Rate(Warm) <= 0 || Rate(Cool) <= 0)
    step.refusal = C::Text(3453);
  else if (room < 1)
    step.refusal = C::Text(3591);
  // Gathering and settling are one step here, so both sides go straight from what they hold now to
  // 0.
  step.gains = {{kRoom, now, now + room}, {kWarm, owner_->Fpp(), 0}, {kCool, owner_->Fpn(), 0}};
  return step;
}

void Breath::Set(const std::string& key, int value) {
  if (key == kWarm) return owner_->SetFpp(value);
  if (key == kCool) return owner_->SetFpn(value);
  if (key == kBreath) return owner_->SetFp(value);
  // Any other key is taken as room, and new room also gives the owner the technique's type.
  owner_->SetFpMax(value);
  owner_->SetFpType(technique_->FpType);
}

bool Breath::Take(const Step& step) {
  // Paid first: if that fails, nothing is written.
  if (!step.Pay(*owner_)) return false;
  for (auto& gain : step.gains) Set(gain.key, gain.after);
  if (step.gains[0].key == kRoom) UITip::ShowTip(C::Format(3435, {step.gains[0].after - step.gains[0].before}));
  return true;
}
