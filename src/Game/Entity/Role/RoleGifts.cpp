// Presents and days out: what they cost, and how fond they make somebody.
#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/GiftMerit.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/Bond.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

namespace {
constexpr int kVisit = 3142, kTaken = 28513;

double FeelRatio(Role* role) {  // how easily somebody is won
  // An unset, zero or negative ratio counts as 1, since PlayPrice divides by it.
  const float ratio = role->Column("feel_ratio").ToFloat();
  return ratio > 0 ? ratio : 1;
}

double TitleWorth(Role* role) {
  const double worth = AchieveSystem::active ? GameUtil::TitlePower(role->Power(), true) : 1;
  return worth > 0 ? worth : 1;
}

double ElementFactor(Role* a, Role* b) {
  // The sign matters: 1 gives the counter rate but -1 the boost rate, so callers must keep the
  // giver first and the receiver second.
  switch (FiveElementsUtil::Distance(a->Element(), b->Element())) {
    case 1:
    case -2: return FiveElementsUtil::CounterRate();
    case 2:
    case -1: return FiveElementsUtil::BoostRate();
    default: return 1;
  }
}

double Charm(Role* role) { return 1 + role->GetTalentValue(TalentKind::Feel) + role->FeelRateBonus(); }

int Capped(double value) { return GameUtil::CapToInt(TruncateLong(value), false); }

// What a thing has grown to goes with it, unless the new holder already had a better one.
void PassGrowth(Thing* from, Thing* to) {
  auto *old = dynamic_cast<ThingItem*>(from), *now = dynamic_cast<ThingItem*>(to);
  if (!old || !now) return;
  // Level and progress are compared as one number, so level 3 with progress 0.5 beats level 3 with
  // 0.2. If the new holder's is as high, 0 is passed instead; the better star is kept either way.
  const float level = static_cast<float>(old->Level()) + old->Prog();
  now->SetGrown(level > static_cast<float>(now->Level()) + now->Prog() ? level : 0, std::max(old->Star(), now->Star()));
}
}  // namespace

int Role::FeelMax() { return C::GlobalInt(Constant::FeelMost); }
// A feeling of 50 out of 200 gives 0.25. The rate is capped at 1 but has no lower bound, so a
// negative feeling gives a negative rate.
float Role::FeelRate(float feel) { return std::min(feel / static_cast<float>(GameUtil::AtLeastOne(FeelMax())), 1.0f); }
int Role::CapFeel(int feel) { return std::min(FeelMax(), feel); }

const OrderedMap<float>& Role::Likes() {
  // Read from the column on first use and kept, so a later change to the column is not seen by
  // this object.
  if (!likes) {
    likes.emplace();
    for (auto& entry : C::Entries(Column("like"), '-')) (*likes)[entry.Text(0)] = entry.Float(1, 1);
  }
  return *likes;
}

// Returns the value weighted by the receiver's taste, and puts the plain price into raw. A preview
// runs the same sums but moves nothing, while a real call hands over each gift as it goes.
int Role::GiftValue(const Gifts& gifts, Role* receiver, int& raw, bool preview) {
  int64_t plain = 0;
  double liked = 0;
  for (auto& gift : gifts) {
    Ref<Thing> thing = GetThing(gift->id);
    // No more counts than the giver still holds, and a gift whose thing is gone is skipped.
    const int count = thing ? std::min(gift->Count(), thing->count) : 0;
    if (count < 1) continue;
    // Taken before the handover, which may empty the thing. It needs 64 bits: 100,000 pieces at
    // 50,000 each are beyond an int.
    const int64_t price = int64_t{thing->BasePrice()} * count;
    // A gift that was not accepted adds nothing to either sum.
    if (!preview && !HandOver(thing, count, receiver)) continue;
    const float* taste = receiver->Likes().Find(thing->tid);
    plain += price;
    // Each product is cut to a whole number: a price of 75 at a taste of 1.5 counts as 112.
    liked += std::trunc((taste ? *taste : 1) * static_cast<double>(price));
  }
  raw = ClampToInt(plain);
  return ClampToInt(TruncateLong(liked));
}

// Most gifts are used up. A sect keeps what its people give it, a child all that its parent gives, and a friend by fate
// or a pet puts on what it gets. False when it was not accepted.
bool Role::HandOver(Ref<Thing> thing, int count, Role* receiver) {
  const bool friendly = RelationSystem::active && RelationSystem::active->IsFriend(tid, receiver->tid);
  auto player = GameUtil::Player();
  if (receiver->IsClass() && receiver->InPlayerClass()) {
    if (!receiver->AddThing(thing->tid, count)) return false;
  } else if (RelationSystem::active && RelationSystem::active->IsParent(tid, receiver->tid)) {
    if (thing->IsUnique()) {
      // A unique thing moves as the same object. LetGo sets its count to 0, so the count goes
      // along separately, and the return skips the removal at the end.
      LetGo(thing);
      thing->SetInherit(true);
      return receiver->AddThing(thing, count, false);
    }
    auto given = receiver->AddThing(thing->tid, count);
    if (!given) return false;
    PassGrowth(thing.Get(), given);
  } else if (thing->type == ThingType::Equipment && friendly &&
             (receiver->IsPet() || (player && player->IsFateRole(receiver->tid)))) {
    // The old piece must be fetched before the new one is put on. If the gift was added to that
    // very piece, old and given are the same, and it must not be removed.
    Ref<Thing> old = receiver->GetEquipment(thing->Param0()), given = receiver->AddThing(thing->tid, count);
    if (!given) return false;
    PassGrowth(thing.Get(), given.Get());
    given->SetEquipped(true);
    if (old && old != given) receiver->RemoveThing(old.Get(), old->count);
  }
  // Reached once the receiver has taken the thing, or straight away for a gift that is simply used
  // up. An early return above leaves it with the giver.
  RemoveThing(thing.Get(), count);
  return true;
}

// It goes on in other hands, so it isn't disposed of.
void Role::LetGo(Ref<Thing> thing) {
  things.Remove(thing->id);
  // The count must be 0 before RemoveIfEmpty. The Ref in the parameter keeps the object alive for
  // its next holder.
  thing->SetCount(0);
  RemoveIfEmpty(thing.Get());
  Common::Emit(Event::RoleSetThing, {this, thing});
  SetPowerDirty(true);
  SetChanged(true);
}

double Role::GiftFeelFormula(int value, Role* receiver) {
  // The product is made in 64 bits and kept at 1 or more, as the value is divided by it: a larger
  // or stronger group is harder to win.
  const double people = GameUtil::AtLeastOne(int64_t{receiver->MainPropValue()} * receiver->count);
  return value / TitleWorth(receiver) * FeelMax() / people * FeelRatio(receiver) * ElementFactor(this, receiver) *
         Charm(this);
}

double Role::ClassGiftFeelFormula(int value, Role* receiver) {
  // A class is measured by its power instead of its main property, and two constants take the
  // place of the title's worth.
  const double people = GameUtil::AtLeastOne(int64_t{receiver->Power()} * receiver->count);
  return static_cast<double>(value) * C::GlobalFloat(Constant::GiftToPlaceRole) * FeelMax() / people *
         FeelRatio(receiver) * C::GlobalFloat(Constant::GiftToPlace) * ElementFactor(this, receiver) * Charm(this);
}

int Role::GiftFeelGain(int value, Role* receiver) { return Capped(GiftFeelFormula(value, receiver)); }
int Role::ClassGiftFeelGain(int value, Role* receiver) { return Capped(ClassGiftFeelFormula(value, receiver)); }

double Role::GiftFeelPreview(const Gifts& gifts, Role* receiver) {
  int raw = 0;
  const int value = GiftValue(gifts, receiver, raw, true);
  return receiver->IsClass() ? ClassGiftFeelFormula(value, receiver) : GiftFeelFormula(value, receiver);
}

void Role::GiveGifts(const Gifts& gifts, Role* receiver, int feelCap) {
  Ref<RoleFeel> record = RelationSystem::Feeling(receiver->tid, tid);
  std::vector<std::string> liked, disliked;
  // Tastes are noted before GiftValue, because a thing that has been handed over can no longer be
  // found by its id.
  for (auto& gift : gifts) {
    auto thing = GetThing(gift->id);
    if (thing && gift->data.IsNull()) gift->data = thing->tid;  // afterwards the key says nothing
    const float* taste = thing ? receiver->Likes().Find(thing->tid) : nullptr;
    if (taste && *taste != 1) (*taste > 1 ? liked : disliked).push_back(thing->DisplayName());
  }
  int raw = 0, contribution = 0;
  // This is the call that really moves the gifts; everything after it only settles what they were
  // worth.
  const int value = GiftValue(gifts, receiver, raw, false);
  const int gain = receiver->IsClass() ? ClassGiftFeelGain(value, receiver) : GiftFeelGain(value, receiver);
  // A cap of -1 means no extra limit; any other value can only lower the usual one.
  const int limit = feelCap == -1 ? FeelCap() : std::min(FeelCap(), feelCap);

  const int old = record->Feel();
  int now = old;
  // From 0 up, the gift earns merit instead of feeling, no more than what is left: a merit of 120
  // with 80 left gives 80. With 0 left it earns neither.
  if (const int left = RelationSystem::active->GiftMeritLeft(this, receiver); left >= 0) {
    contribution = std::clamp(static_cast<int>(GiftMerit(value)), 0, left);
    RelationSystem::active->ContriMark += contribution;
    if (contribution) Membership()->AddContri(contribution);
  } else {
    now = Common::SaturatingAdd(old, gain);
    // The limit holds back a gain but never lowers what is there: with a limit of 100 and a gain
    // of 20, 90 becomes 100 and 110 stays 110.
    if (gain > 0) now = std::max(old, std::min(now, limit));
  }
  OnOnePage("gifts", [&] {
    const int64_t feeling = int64_t{now} - old;
    const int told = contribution ? 3783 : feeling ? 3150 : kTaken;
    EventLog::Aside(C::Format(told, {receiver->DisplayName(), raw, StringUtil::SignedText(feeling), contribution}),
                    C::Text(kVisit));
    record->SetFeel(now);
    if (!liked.empty()) EventLog::Aside(C::Format(4450, {C::List(liked)}));
    if (!disliked.empty()) EventLog::Aside(C::Format(4451, {C::List(disliked)}));
    Common::Emit(Event::RoleGive, {this, receiver, ToValue(gifts)});
  });
}

// A day out.

namespace {
// Whoever has heard all the stories still reads what came of the day, and finds it in the chronicle.
void TellDayOut(Role& with, const std::string& gains) {
  const std::string story = RelationSystem::active->Unread("day"), title = C::Text(3223);
  if (story.empty()) return EventLog::Tell(EventLog::LogType::News, gains, title);
  EventLog::Tell(EventLog::LogType::Good, C::FormatCell(story, {with.DisplayName()}), title);
  EventLog::Figures(gains);
}

void Play(int effect) {
  if (App::Started()) App::Sound()->PlayEffect(effect);
}
}  // namespace

int Role::PlayPrice(int amount, Role* target) {
  // Turns the gift formula round, from feeling to money: what makes a gift count for more divides
  // here, so twice the charm halves the price.
  const double people = static_cast<double>(target->power) * target->count;
  return Capped(amount * TitleWorth(target) * people / GameUtil::AtLeastOne(FeelMax()) / FeelRatio(target) /
                ElementFactor(this, target) / Charm(this));
}

Role::DayOut Role::PlanDayOut(Role* target) {
  // Seeded by YearSeed and the target's id, so as long as the seed and both roles are unchanged,
  // planning again gives the same day. An added or reordered roll would change the results after
  // it.
  BorrowedDice dice(YearSeed("a day with " + target->tid));
  DayOut day{.feel = Common::Rand(100, 1)};
  // Priced at a fixed 50 and not at the feeling rolled, so the price doesn't give away how well
  // the day will go.
  int64_t price = PlayPrice(50, target);
  const float rate = FeelRate(static_cast<float>(RelationSystem::active->GetFeel(target->tid, tid, true)));
  for (auto& skill : target->ThingsOf<Skill>()) {
    if (!CanPickUp(skill.Get())) continue;
    // Fondness raises the chance: a rate of 0.5 and a drop ratio of 20 make 30 in 100.
    if (!Common::Chance((rate + 1) * target->DropRatioOld(skill->tid), 100)) continue;
    const int copies = CopiesPickedUp(skill->count);
    day.lessons.push_back(Make<ThingGetEntry>(skill->tid, copies));
    price += int64_t{skill->QualityMoney()} * copies;
  }
  // Capped only after the lessons have been added, so the sum itself can't overflow an int.
  day.price = GameUtil::CapToInt(price, false);
  return day;
}

void Role::PlayWith(Role* target) {
  Ref<RoleFeel> theirs = RelationSystem::Feeling(target->tid, tid);
  // Planned before anything is learned or paid, as either could change what the plan is made from.
  const DayOut day = PlanDayOut(target);
  OnOnePage("a day out", [&] {
    Play(5);
    std::vector<std::string> names;
    Gifts learned;
    for (auto& lesson : day.lessons) {
      // A lesson that could not be added is neither named in the text nor passed on with the
      // event.
      if (!AddThing(lesson->id, lesson->Count())) continue;
      names.push_back(StringUtil::Counted(GetShowName(lesson->id), lesson->Count()));
      learned.push_back(lesson);
    }
    SpendMoney(day.price);
    const std::string learnt = names.empty() ? "" : C::Format(21171, {C::List(names)});
    TellDayOut(*target, C::Format(21170, {target->DisplayName(), day.feel, day.price, learnt}));
    theirs->SetFeel(Common::SaturatingAdd(theirs->Feel(), day.feel));
    Common::Emit(Event::PlayerPlayWith, {target->tid, ToValue(learned)});
    // Read back from the record, so it counts whatever SetFeel made of the sum.
    if (theirs->Feel() == FeelCap()) Inspire(target);
  });
}

// Whoever can't like the player any better grows beyond himself instead.
void Role::Inspire(Role* target) {
  // Without the higher title there is only a warning, and neither feeling nor growth changes.
  if (!OutranksTitleOf(target)) return EventLog::Warn(C::Format(4677, {target->DisplayName()}), C::Text(2076));
  RelationSystem::Feeling(target->tid, tid)->SetFeel(FeelMax());
  // Noted before the doubling, so that the message can show the power gained.
  const int64_t before = target->Power();
  target->DoublePropRatio();
  EventLog::Good(C::Format(4485, {target->DisplayName(), GameUtil::BigNumText(target->Power() - before, 1, true),
                                  target->PropRatioLevel()}),
                 C::Text(2076));
  // Renewed last, when the target already has the doubled ratio.
  for (auto& bond : ThingsOf<Bond>())
    if (bond->IsWith(target->tid)) bond->Renew();
  Play(9);
}
