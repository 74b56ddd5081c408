/*
 * Raises a skill by a star in exchange for other skills. Offers, Most and Points say what may be
 * given and what it counts for, and Need says how many points are enough. Next puts the verdict,
 * the points, the price and the odds into one Step, and Take pays that and rolls. Failures are
 * counted under the tid of the skill until a success clears them.
 */
#include "Game/Growth/StarRaise.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
constexpr float kMasterShare = 0.1f;

// The entry of a list in table "global" for this star; 0 when it has none.
int OfStar(Constant list, int star) { return C::Fields(C::Global(list), ';').Int(static_cast<size_t>(star)); }
}  // namespace

Role& StarRaise::Owner() const { return *skill_->owner; }

StarRaise::StarRaise(Skill& skill, Role* master) : skill_(&skill), master_(master) {
  // With a master the skill must already have an owner, whose id is needed for the feeling between
  // them.
  if (master)
    off_ = kMasterShare *
           Role::FeelRate(static_cast<float>(RelationSystem::active->GetFeel(master->id, skill.owner->id, false)));
}

int StarRaise::Chance() const { return OfStar(Constant::StarChances, skill_->Star()); }
int StarRaise::SureAfter() const { return OfStar(Constant::StarSureAfter, skill_->Star()); }
int StarRaise::Need() const {
  // Rounded up and at least 1: with 0.05 off, a need of 30 becomes 28.5 and so 29.
  return std::max(1, static_cast<int>(std::ceil((1 - off_) * static_cast<float>(skill_->StarNeed()))));
}

int StarRaise::Most(ThingItem& offer) const {
  // Of 3 copies of the skill itself 2 may go; a single one that is worn or locked leaves 0, and
  // Offers drops it.
  return offer.count - (&offer == skill_.Get() || offer.eq || offer.lk ? 1 : 0);
}

std::vector<Ref<ThingItem>> StarRaise::Offers() const {
  std::vector<Ref<ThingItem>> offers;
  if (skill_->Star() >= skill_->MaxStar()) return offers;
  for (auto& thing : skill_->owner->GetSkills(skill_->SkillType()))
    if (auto offer = As<Skill>(thing); offer && Most(*offer) > 0) offers.push_back(offer);
  BestFirst(offers, skill_->tid);
  return offers;
}

int StarRaise::Points(ThingItem& offer, int count) const {
  const int worth = CopiesWorth(offer, count);
  // Multiplied in 64 bits and then clamped, so a large stack cannot overflow.
  if (offer.tid == skill_->tid) return ClampToInt(int64_t{worth} * C::GlobalInt(Constant::SameSkillCopies));
  auto *mine = dynamic_cast<SkillAtk*>(skill_.Get()), *theirs = dynamic_cast<SkillAtk*>(&offer);
  if (!mine || !theirs || mine->Param4() == theirs->Param4()) return worth;
  // 5 becomes 2, but a single point stays 1, so that one small offer is not worthless.
  return worth > 1 ? worth / 2 : std::min(worth, 1);  // another weapon teaches half
}

// The last copy is the skill itself: that is given up only on purpose.
int StarRaise::Spare(ThingItem& offer) const { return offer.count - 1; }

Step StarRaise::Verdict() const {
  Role& owner = *skill_->owner;
  // A star with no entry in the list of sure tries gives 0, and there the skill cannot be raised.
  if (skill_->Star() >= skill_->MaxStar() || SureAfter() < 1) return {.refusal = C::Text(2023)};
  if (master_) {
    auto known = master_->FindThingByTid(skill_->tid);
    auto* theirs = dynamic_cast<Skill*>(known.Get());
    // A master who lacks the skill counts as star 0 and so can teach no star of it.
    if (skill_->Star() >= (theirs ? theirs->Star() : 0)) return {.refusal = C::Format(3812, {master_->DisplayName()})};
  }
  // An owner at the highest star is no longer held back by this limit. The flag makes Pay ask
  // about the owner's star instead of showing the text.
  if (owner.Star() < Role::MaxStar() && skill_->Star() >= owner.MaxSkillStar())
    return {.refusal = C::Text(25038), .needsStar = true};
  if (skill_->Level() < skill_->LevelCap()) return {.refusal = C::Format(3923, {skill_->LevelCap()})};
  if (auto* breathing = dynamic_cast<SkillFp*>(skill_.Get()))
    if (const int limit = breathing->FpLimit(); owner.FpMax() < limit)
      return {.refusal = C::Format(4299, {GameUtil::BigNumText(limit)})};
  return {};
}

Step StarRaise::Next(const Given& given) const {
  Step step = Verdict();
  if (skill_->Star() >= skill_->MaxStar()) return step;
  // Too few points are told only when nothing else is in the way, so the earlier reason is not
  // overwritten.
  if (step.refusal.empty() && Points(given) < Need()) step.refusal = C::Text(3641);
  step.money = static_cast<int>(std::ceil((1 - off_) * static_cast<float>(skill_->StarMoneyCost())));
  step.effort = static_cast<int64_t>(std::ceil((1 - off_) * static_cast<float>(skill_->StarMindCost())));
  for (auto [key, count] : given.Each())
    if (auto offer = skill_->owner->GetThing(key.Str())) step.things[offer->tid] += count;
  const bool sure = !ThingSystem::active->CanThingFail(skill_->tid, SureAfter());
  step.chance = sure ? 1 : static_cast<float>(Chance()) / 100;
  step.sureWithin = std::max(0, SureAfter() - ThingSystem::active->GetThingFail(skill_->tid));
  step.power = skill_->PowerGain(skill_->Level(), skill_->Star() + 1);
  return step;
}

bool StarRaise::Take(const Given& given) {
  const Step step = Next(given);
  Role& owner = *skill_->owner;
  // False comes back both when nothing was paid and when the roll failed after paying, so a caller
  // cannot take it to mean that the offers are still there.
  if (!step.Pay(owner)) return false;
  if (step.chance < 1 && !Common::Chance(Chance(), 100)) {
    ThingSystem::active->AddThingFail(skill_->tid, 1);
    UITip::ShowTip(3643);
    return false;
  }
  const int before = skill_->CalcBasePower(), strength = owner.Power();
  skill_->SetStar(skill_->Star() + 1);
  Common::Emit(Event::EquipUp, {skill_});
  // The power foretold by the step counts only for a skill in use; for others the skill's own base
  // power is compared.
  const int gain = skill_->eq ? step.power : skill_->CalcBasePower() - before;
  const Args risen{skill_->DisplayName(), GameUtil::StarText(skill_->Star()), gain};
  const std::string told = C::Format(gain > 0 ? 3642 : 28573, risen);
  UITip::ShowTip(told);
  EventLog::Log(told, C::Text(3624));
  // A rare one that is mastered also counts among the skills that strengthen all others.
  if (!skill_->IsGeneratedId() && skill_->Quality() > 2 && skill_->Star() == skill_->MaxStar()) {
    // The power has to be worked out anew before it is read, or this wider gain would be missed.
    owner.SetPowerDirty(true);
    if (const int more = owner.Power() - strength; more > 0)
      EventLog::Log(C::Format(4480, {GameUtil::BigNumText(more)}), C::Text(4218));
  }
  ThingSystem::active->ClearThingFail(skill_->tid);
  return true;
}
