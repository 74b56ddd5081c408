/*
 * Prices a level of a skill, or a share of one, and practises it. The constructor adds up the
 * discounts once, and every later price uses that total, so a Practice that outlives a change of
 * master, skills or element still counts the old one. Cut limits each share to what is left of the
 * level; Price, Next, Affordable and Take all go through it, so they agree on what is being
 * bought. Take pays first and moves the progress afterwards.
 */
#include "Game/Growth/Practice.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Growth/Mastery.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"
#include "Game/System/Relation/RelationSystem.h"

namespace {
constexpr float kMasterShare = 0.4f;

// Most helpful is what is a hundred thousand ahead; what is level with it, or twice as far, helps no more.
float FromSimilar(Skill& skill) {
  // The result is a share from 0 to 1, a parabola around a lead of 100000, shrunk again when the
  // best is itself above 100000. With own 50000 and best 100000, ahead is -0.5 and the result
  // 0.75; with own 50000 and best 150000, ahead is 0 and the result about 0.67.
  constexpr float kReach = 100000;
  int best = 0;
  for (auto& other : skill.owner->ThingsOf<Skill>())
    if (other != &skill && other->Level() > 0 && other->KindCode() == skill.KindCode())  // others are worth nothing yet
      best = std::max(best, other->CalcBasePower());
  const int own = skill.CalcBasePower();
  if (best < 1 || best <= own) return 0;
  const float ahead = (static_cast<float>(best) - static_cast<float>(own) - kReach) / kReach;
  return std::max(0.0f, std::min(1.0f, kReach / static_cast<float>(best)) * (1 - ahead * ahead));
}

void FromInsight(Skill& skill, Practice::Discount& off) {
  Role& owner = *skill.owner;
  if (auto* attack = dynamic_cast<SkillAtk*>(&skill)) {
    off.insightText = 3943;
    if (attack->Param6() != owner.Element() || !FiveElementsSystem::active) return;
    if (auto element = FiveElementsSystem::active->GetConfig(owner.Element()))
      off.insight = element->row->Float("skill_learn_ratio") * owner.FiveElementsTalentValue();
  } else if (auto* breathing = dynamic_cast<SkillFp*>(&skill)) {
    off.insightText = 3944;
    // At least 1, so that the division below holds even when the setting is 0.
    const float full = std::max(1.0f, C::GlobalFloat(Constant::SchoolInsightFull));
    const float known = static_cast<float>(std::max(0, owner.IqOfSkillKind(breathing->School())));
    off.insight = C::GlobalFloat(Constant::SchoolDiscountMost) * std::min(1.0f, known / full);
  }
}

// Rounded up, so that a small share of a level with a price is not free: 0.2 becomes 1.
int AtLeast(float value) { return GameUtil::CapToInt(static_cast<int64_t>(std::ceil(value)), false); }
}  // namespace

Practice::Practice(Skill& skill, Role* master) : skill_(&skill), master_(master) {
  // Without an owner all discounts stay 0; the relation, the similar skills and the insight are
  // all read through the owner.
  if (!skill.owner) return;
  if (master)
    off_.master =
        kMasterShare *
        Role::FeelRate(static_cast<float>(RelationSystem::active->GetFeel(master->id, skill.owner->id, false)));
  off_.similar = FromSimilar(skill);
  FromInsight(skill, off_);
  off_.total = std::min(off_.master + off_.similar + off_.insight, C::GlobalFloat(Constant::LevelDiscountMost));
}

int Practice::MasterLevel() const {
  auto known = master_ ? master_->FindThingByTid(skill_->tid) : nullptr;
  auto* theirs = dynamic_cast<Skill*>(known.Get());
  // A master who does not know the skill counts as level 0, which makes Refusal turn down every
  // level.
  return theirs ? theirs->Level() : 0;
}

std::string Practice::Refusal() const {
  if (!skill_->HasPrices()) return C::Text(2023);
  if (skill_->Level() >= skill_->MaxLevel()) return C::Text(2023);
  if (skill_->Level() >= skill_->LevelCap() && skill_->Star() < skill_->MaxStar()) return C::Text(4206);
  if (master_ && skill_->Level() >= MasterLevel()) return C::Format(3812, {master_->DisplayName()});
  return "";
}

float Practice::Cut(float share) const {
  constexpr float kRounding = 0.001f;  // of sliders: so little is not left over
  const float rest = 1 - skill_->Prog();
  // At progress 0.5 a share of 0.4995 is taken as the full 0.5, so the level is finished and no
  // sliver stays behind.
  return share + kRounding > rest ? rest : std::max(0.0f, share);
}

Step Practice::Price(float share) const {
  Step step;
  step.refusal = Refusal();
  share = Cut(share);
  const float price = (1 - off_.total) * share;
  step.money = AtLeast(price * static_cast<float>(skill_->LevelMoneyCost()));
  step.effort = AtLeast(price * static_cast<float>(skill_->LevelMindCost()));
  return step;
}

Step Practice::Next(float share) const {
  Step step = Price(share);
  if (skill_->Level() >= skill_->MaxLevel() || !Completes(share)) return step;  // a part brings nothing yet
  const float now = static_cast<float>(skill_->Level());
  for (auto& key : skill_->GrownProps()) {
    const int before = skill_->CalcProp(Name(key), now), after = skill_->CalcProp(Name(key), now + 1);
    if (after != before) step.gains.push_back({key, before, after});
  }
  // Only a skill in use changes the owner's power by its level, so for others the figure stays 0.
  if (skill_->eq) step.power = skill_->PowerGain(skill_->Level() + 1, skill_->Star());
  return step;
}

float Practice::Affordable() const {
  Role& owner = *skill_->owner;
  const float price = 1 - off_.total;
  const float effort = price * static_cast<float>(skill_->LevelMindCost());
  const float money = price * static_cast<float>(skill_->LevelMoneyCost());
  // The scarcer of the two decides: with 50 effort for a price of 200 and plenty of money, it is
  // 0.25. A price of 0 sets no limit.
  const float most = std::min({1.0f, effort > 0 ? static_cast<float>(owner.GetMind()) / effort : 1,
                               money > 0 ? static_cast<float>(std::max(0, owner.Money())) / money : 1});
  const float share = Cut(most);
  return Price(share).Payable(owner) ? share
                                     : Cut(std::max(0.0f, share - 0.01f));  // what is rounded up may be one too many
}

bool Practice::Take(float share) {
  const Step step = Price(share);
  if (!skill_->CheckUpCond()) return skill_->ShowUpCondFail(), false;
  if (!step.refusal.empty()) return UITip::ShowTip(step.refusal), false;
  // A share of nothing would cost nothing and pass Pay, so it is stopped here.
  if (Cut(share) <= 0) return GameUtil::TipNotEnough(), false;
  Role& owner = *skill_->owner;
  if (!step.Pay(owner)) return false;
  const int before = owner.Power(), level = skill_->Level();
  // A finished level is set to exactly 1 and not added up, since a sum of floats could fall just
  // short and the level would not rise.
  skill_->SetProg(Completes(share) ? 1 : skill_->Prog() + Cut(share));
  if (skill_->Level() == level) return true;
  Common::Emit(Event::EquipUp, {skill_});
  // Marked before the power is read again below, so that the gain told includes what reaching the
  // last level changes.
  if (skill_->Level() == skill_->MaxLevel()) owner.SetPowerDirty(true);
  if (const int gain = owner.Power() - before; gain > 0) UITip::ShowTip(C::Format(3079, {gain}));
  Mastery::Notice(*skill_, level);
  return true;
}
