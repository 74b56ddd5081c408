/*
 * Lets the player pass one of their skills to a person or pet and pays for it with spare copies. A
 * choice goes through Chosen and Refusal into a Step that holds either a reason or the price. Take
 * works that Step out anew, has the pupil take the skill up, pays, and then lets chance decide how
 * far it climbs. What the pupil knows is looked up afresh each time, so need, refusal and
 * replacement follow the pupil's present state.
 */
#include "Game/Growth/Teaching.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

namespace {
constexpr int kNobodyToTeach = 25682, kWontTakeIt = 25683, kStronger = 4574, kRisen = 28402, kNotYet = 28403,
              kTooPlain = 25301;
constexpr int kPerStar = 4;  // levels
}  // namespace

Role& Teaching::Owner() const { return *GameUtil::Player(); }

// The ties are a set of bits. For a person MasterTeacher is enough, while Friend counts only
// together with IsFateRole; power must be strictly below the player's, so a pupil who has caught
// up learns no more.
bool Teaching::MayLearn(Role& pupil) {
  Role& me = *GameUtil::Player();
  const int ties = RelationSystem::active->GetSpecialRelation(me.tid, pupil.tid);
  if (pupil.IsPet()) return ties & RoleFeel::Friend;
  const bool theirs = ties & RoleFeel::MasterTeacher || (ties & RoleFeel::Friend && me.IsFateRole(pupil.tid));
  return theirs && me.IsAdult() && pupil.IsAdult() && pupil.Power() < me.Power();
}

int Teaching::Kinds(Role& pupil) { return pupil.IsPet() ? SkillKind::Special + 1 : SkillKind::Special; }

Found<Skill> Teaching::Known() const { return dynamic_cast<Skill*>(pupil_->GetSkill(kind_).Get()); }

int Teaching::Need() const {
  auto known = Known();
  return known ? known->StarNeed() : 1;
}

std::vector<Ref<ThingItem>> Teaching::Offers() const {
  std::vector<Ref<ThingItem>> offers;
  for (auto& thing : Owner().GetSkills(kind_))
    if (auto skill = As<Skill>(thing); skill && !skill->lk && (!skill->eq || skill->count > 1)) offers.push_back(skill);
  auto known = Known();
  BestFirst(offers, known ? known->tid : "");
  return offers;
}

// What is more than whole copies is let go.
int Teaching::Missing(const Given&, ThingItem& offer) const {
  const int each = Points(offer, 1);
  // The inner max keeps the upper bound at 0 when Most is negative, because clamp needs its bounds
  // in order. With 5 needed, 2 points a copy and 4 copies owned, 5 / 2 gives 2, within the 3 that
  // may go.
  return each < 1 ? 0 : std::clamp(Need() / each, 0, std::max(0, Most(offer)));
}

Material::Given Teaching::Enough() const {
  Given given;
  auto known = Known();
  const auto offers = Offers();
  // This relies on BestFirst putting the known skill in front; any other skill there would replace
  // it, so nothing is filled in.
  if (!offers.empty() && (!known || offers[0]->tid == known->tid)) given[offers[0]->id] = Missing(given, *offers[0]);
  return given;
}

Found<Skill> Teaching::Chosen(const Given& given) const {
  for (auto [key, count] : given.Each()) return dynamic_cast<Skill*>(Owner().GetThing(key.Str()).Get());
  return nullptr;
}

bool Teaching::Replaces(const Given& given) const {
  auto source = Chosen(given);
  auto known = Known();
  return source && known && source->tid != known->tid;
}

std::string Teaching::Refusal(Skill* source) const {
  if (!MayLearn(*pupil_)) return C::Text(kNobodyToTeach);
  if (!source) return C::Text(4254);
  const bool pet = pupil_->IsPet();
  auto known = Known();
  const bool same = known && known->tid == source->tid;
  if (same && known->Level() >= known->MaxLevel() && known->Star() >= known->MaxStar()) return C::Text(2023);
  if (Points(*source, 1) < 1) return C::Text(kTooPlain);
  if (Most(*source) < 1 || Points(*source, Most(*source)) < Need()) return C::Text(4571);
  if (!pet && known && !same && source->Quality() < known->Quality()) return C::Text(4603);
  // An animal learns no more than it has grown for.
  const int most = pet ? std::min(source->Level(), pupil_->Lv()) : source->Level();
  // An animal of level 5 taught from a skill of level 9 gets most = 5, and is refused once its own
  // copy stands at 5.
  if (most < 1 || (same && known->Level() >= most)) return C::Text(pet ? 4573 : 4602);
  return "";
}

Step Teaching::Next(const Given& given) const {
  Step step;
  auto source = Chosen(given);
  step.refusal = Refusal(source.Get());
  // The choice is keyed by a thing's id, the price by its tid.
  if (source && step.refusal.empty())
    if (const int copies = Missing(given, *source); copies > 0) step.things[source->tid] = copies;
  return step;
}

bool Teaching::Take(const Given& given) {
  const Step step = Next(given);
  if (!step.refusal.empty()) return UITip::ShowTip(step.refusal), false;
  Ref<Skill> source = Chosen(given).Get();
  const int before = pupil_->Power();
  auto known = Known();
  const int level = known && known->tid == source->tid ? known->Level() : 0;
  // Taking up comes before paying, so a pupil who won't take the skill costs the owner no copies.
  Ref<Skill> learned = TakeUp(*source).Get();
  if (!learned) return UITip::ShowTip(C::Format(kWontTakeIt, {pupil_->DisplayName()})), false;
  if (!step.Pay(Owner())) return false;
  Climb(*learned);
  // Power has to be worked out again here, or the gain would be measured against the old value.
  pupil_->SetPowerDirty(true);
  const int gain = pupil_->Power() - before;
  UITip::ShowTip(
      C::Format(learned->Level() <= level ? kNotYet
                : gain > 0                ? kStronger
                                          : kRisen,
                {pupil_->DisplayName(), learned->DisplayName(), learned->Level(), GameUtil::BigNumText(gain)}));
  return true;
}

// The old one goes only when the new one was taken.
Found<Skill> Teaching::TakeUp(Skill& source) {
  Ref<Skill> known = Known().Get();
  if (known && known->tid == source.tid) return known.Get();
  auto* learned = dynamic_cast<Skill*>(pupil_->AddThing(source.tid, 1).Get());
  if (!learned) return nullptr;
  learned->SetEquipped(true);
  if (known) pupil_->RemoveThing(known->tid, known->count);
  return learned;
}

// Within a star it never falls; the last step of a star leads to the next one.
void Teaching::Climb(Skill& skill) {
  // At level 6 with star 1, at is 1. A step of 2 gives 2 + 4 + 1 = 7; a step of 3 raises the star
  // to 2 and gives -1 + 8 + 1 = 8, the last level before the new star's own.
  const int at = skill.Level() > 0 ? (skill.Level() - 1) % kPerStar : 0;
  const int lowest = at == kPerStar - 1 ? 0 : at;
  int step = Common::Rand(kPerStar - lowest, lowest);
  if (step == kPerStar - 1) {
    skill.SetStar(skill.Star() + 1);
    step = -1;
  }
  skill.SetLevel(std::max(skill.Level(), step + kPerStar * skill.Star() + 1));
}
