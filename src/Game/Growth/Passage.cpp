/*
 * Turns effort and money into progress on a pass. PerEffort gives the levels for one unit of
 * effort, and LevelsFor limits them to what the pass can still take. Next quotes price, gains and
 * refusal from these, and Take pays and sets the progress. Gaining a level can add to the bonus
 * through WinBonus, and Again puts a full pass back to the start.
 */
#include "Game/Growth/Passage.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Breath.h"

Passage::Passage(RolePass& pass) : pass_(&pass) {}

float Passage::PerEffort() const {
  Role& owner = *pass_->owner;
  const int air = pass_->AirPerLevel();
  const float rate = pass_->FpType() == 1 ? owner.FpPosRate() : owner.FpNegRate();
  // Without air per level there is nothing to divide by; the 0 becomes a refusal in Next.
  return air > 0 ? rate * Breath::Ratio(owner) / static_cast<float>(air) : 0;
}

float Passage::LevelsFor(int64_t effort) const {
  const float left = static_cast<float>(pass_->MaxLevel() - pass_->Level()) - pass_->Progress();
  // At level 9.4 of 10 no more than 0.6 comes out. The inner max keeps the upper bound from
  // falling below the lower one, which clamp requires.
  return std::clamp(PerEffort() * static_cast<float>(effort), 0.0f, std::max(0.0f, left));
}

Step Passage::Next(int64_t effort) const {
  Step step;
  Role& owner = *pass_->owner;
  const float levels = LevelsFor(effort);
  // Only the effort that is needed is charged: with half a level left and 0.125 levels a unit, 4
  // of 10 offered are taken.
  if (const float each = PerEffort(); each > 0)
    step.effort = std::min(effort, static_cast<int64_t>(std::ceil(levels / each)));
  step.money = GameUtil::MulClamp({C::GlobalFloat(Constant::BreathPrice), static_cast<float>(step.effort)});
  if (pass_->NeedStar() > owner.Star())
    step.refusal = C::Format(4012, {GameUtil::StarText(pass_->NeedStar())});
  else if (pass_->Level() >= pass_->MaxLevel())
    step.refusal = C::Text(25133);
  else if (PerEffort() <= 0)
    step.refusal = C::Text(3453);
  else if (levels <= 0)
    step.refusal = C::Text(3591);
  // Level and progress as one number, so that gains can be shown for parts of a level too.
  const float now = static_cast<float>(pass_->Level()) + pass_->Progress();
  for (auto& calc : pass_->Calculators()) {
    const Name key(calc->Name);
    const int before = pass_->PassPropValue(key, now), after = pass_->PassPropValue(key, now + levels);
    step.gains.push_back({calc->Name, before, after});
  }
  return step;
}

std::string Passage::WinBonus() {
  if (!pass_->CanPass()) return "";
  const auto range = C::Numbers<int>(C::Global(Constant::PassBonusRange));
  if (range.size() < 2) return "";
  // The bonus stops at 100: at 95 no more than 5 can be won, at 100 nothing.
  const int won = std::min(Common::Rand(range[1], range[0]), 100 - pass_->UpCrit());
  if (won < 1) return "";
  pass_->SetBonusPercent(pass_->UpCrit() + won);
  return C::Format(4445, {StringUtil::PercentText(RolePass::PassRate() * static_cast<float>(won), 0, false)});
}

bool Passage::Take(int64_t effort) {
  // Taken before paying, from the same state that Next quotes.
  const float levels = LevelsFor(effort);
  if (!Next(effort).Pay(*pass_->owner)) return false;
  const int before = pass_->Level();
  constexpr float kRounding = 0.0001f;  // so little is not left over
  // Sums of fractions may miss a whole level by a hair: 0.99995 is set as 1, so the level is
  // reached. Beyond 1 the value holds several levels, and the next lines rely on SetProgress to
  // carry them over.
  const float to = pass_->Progress() + levels, whole = std::round(to);
  pass_->SetProgress(std::abs(to - whole) < kRounding ? whole : to);
  if (pass_->Level() == before) return true;
  // One bonus for each call, however many levels it brought.
  const std::string bonus = WinBonus();
  const bool open = pass_->Level() >= pass_->MaxLevel();
  UITip::ShowTip(open ? C::Format(3955, {pass_->DisplayName(), bonus})
                      : C::Format(3434, {pass_->DisplayName(), pass_->Level(), bonus}));
  return true;
}

void Passage::Again() {
  // Only a full pass starts over. The bonus won so far isn't touched here, so another round can
  // add to it.
  if (!pass_->CanPass() || pass_->Level() < pass_->MaxLevel()) return;
  pass_->SetLevel(0);
  pass_->SetProgress(0);
  UITip::ShowTip(4447);
}
