/*
 * Lets a role win the feelings of others through gifts and shared days, tie or end bonds, have
 * children, and check the roles its fates ask for. Feelings sit in RelationSystem records, one for
 * each direction, so most steps change what the target feels toward this role. Gifts run through
 * GiftValue, which prices them and, unless it is a preview, moves them with HandOver; the formulas
 * then turn that value into feeling. Whatever depends on the gifts still being held, such as
 * chances and special presents, has to be worked out before that call. RelationSystem::active must
 * exist before roles give, ask or spend time together.
 */
#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/Bond.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Entity/ThingRequirement.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
constexpr int kTies = 3137, kVisit = 3142;
const std::string kForLover = "3405", kForMaster = "3406";  // presents that say it all

// Limits from above only, so a negative value passes through unchanged.
int Share(int value, int most) { return std::min(most, value); }

void TellDayOut(Role& with) {
  const std::string story = RelationSystem::active->Unread("day");
  if (story.empty()) return;
  EventLog::Tell(EventLog::LogType::Good, C::Format(story, {with.DisplayName()}), C::Text(3223));
}

// What one feels toward the other, for good.
Ref<RoleFeel> Feeling(Role* of, Role* toward) {
  // The order of the arguments matters: Feeling(target, this) is the target's view of this role,
  // Feeling(this, target) the reverse.
  return RelationSystem::active->GetRelation(of->tid, true)->GetFeel(toward->tid, true);
}

// Zero or less counts as 1, because PlayPrice divides by this ratio.
double FeelRatio(Role* role) {  // how easily somebody is won
  const float ratio = role->Column("feel_ratio").ToFloat();
  return ratio > 0 ? ratio : 1;
}

// Stays above zero, since GiftFeelFormula divides by it; without an AchieveSystem every title
// weighs the same.
double TitleWorth(Role* role) {
  const double worth = AchieveSystem::active ? GameUtil::TitlePower(role->Power(), true) : 1;
  return worth > 0 ? worth : 1;
}

// The gift formulas multiply by this factor and PlayPrice divides by it, so a higher rate makes
// gifts count for more and a day out cost less.
double ElementFactor(Role* a, Role* b) {
  switch (FiveElementsUtil::Distance(a->Element(), b->Element())) {
    case 1:
    case -2: return FiveElementsUtil::CounterRate();
    case 2:
    case -1: return FiveElementsUtil::BoostRate();
    default: return 1;
  }
}

// Starts from 1, so a role without talent or bonus neither gains nor loses by it.
double Charm(Role* role) { return 1 + role->GetTalentValue(TalentKind::Feel) + role->FeelRateBonus(); }

int Capped(double value) { return GameUtil::CapToInt(TruncateLong(value), false); }

// Looks each gift up among the giver's own things, so it must be asked before the gifts are handed
// over; afterwards a used-up present is no longer found.
bool Holds(Role* giver, const Role::Gifts& gifts, const std::string& tid) {
  return std::any_of(gifts.begin(), gifts.end(), [&](auto& gift) {
    auto thing = giver->GetThing(gift->id);
    return thing && thing->tid == tid && gift->Count() > 0;
  });
}

// Two roles without a class both have an empty id, and that doesn't count as sharing one.
bool InSameClass(Role* a, Role* b) {
  const std::string place = a->ClassId();
  return !place.empty() && place == b->ClassId();
}

void Play(int effect) {
  if (App::Started()) App::Sound()->PlayEffect(effect);
}

// What a thing has grown to goes with it, unless the new holder already had a better one.
void PassGrowth(Thing* from, Thing* to) {
  // Level and progress are compared as one number: level 3 with progress 0.5 makes 3.5 and beats
  // 3.2. If the old thing isn't ahead, 0 is passed instead of a level, while the higher star is
  // passed either way. Things that are not a ThingItem are left alone.
  auto *old = dynamic_cast<ThingItem*>(from), *now = dynamic_cast<ThingItem*>(to);
  if (!old || !now) return;
  const float level = static_cast<float>(old->Level()) + old->Prog();
  now->SetGrown(level > static_cast<float>(now->Level()) + now->Prog() ? level : 0, std::max(old->Star(), now->Star()));
}
}  // namespace

bool Role::IsAdult() {
  if (IsPlayer) return age >= 18;
  return age >= 18 && Kind() == RoleKind::Role && ConfigRowUtil::IsAdult(ConfigRow());  // others don't grow up
}

// Asks the live player or an already created role first, because their age counts. The config row
// is the last resort and is judged without any age.
bool Role::IsAdultId(const std::string& id) {
  if (auto player = id == GameUtil::PlayerId ? GameUtil::Player() : nullptr) return player->IsAdult();
  if (auto role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(id) : nullptr) return role->IsAdult();
  auto row = RoleConfig(id);
  return KindOfRow(row) == RoleKind::Role && ConfigRowUtil::IsAdult(row);
}

// Gifts.

int Role::FeelMax() { return C::GlobalInt(Constant::FeelMost); }
// Feeling above FeelMax still gives 1, while negative feeling gives a negative rate. With a
// FeelMax of 1000, 250 gives 0.25 and 1500 gives 1.
float Role::FeelRate(float feel) { return std::min(feel / static_cast<float>(GameUtil::AtLeastOne(FeelMax())), 1.0f); }
int Role::CapFeel(int feel) { return std::min(FeelMax(), feel); }

// Parsed from the "like" column on first use and kept from then on. An entry without a number gets
// 1, which leaves the price as it is in GiftValue; if an id is listed twice, the later entry wins.
const OrderedMap<float>& Role::Likes() {
  if (!likes) {
    likes.emplace();
    for (auto& entry : C::Entries(Column("like"), '-')) (*likes)[entry.Text(0)] = entry.Float(1, 1);
  }
  return *likes;
}

// Returns the worth after the receiver's taste and puts the plain price into raw. Two things
// priced 100 each with a taste of 1.5 give a raw of 200 and a result of 300. With preview set,
// nothing changes hands.
int Role::GiftValue(const Gifts& gifts, Role* receiver, int& raw, bool preview) {
  int64_t plain = 0;
  double liked = 0;
  for (auto& gift : gifts) {
    // Holding a reference keeps the thing alive while HandOver takes it out of this role. No more
    // is counted than the role really has.
    Ref<Thing> thing = GetThing(gift->id);
    const int count = thing ? std::min(gift->Count(), thing->count) : 0;
    if (count < 1) continue;
    const int64_t price = int64_t{thing->BasePrice()} * count;
    // A gift that isn't accepted stays with the giver and adds to neither sum.
    if (!preview && !HandOver(thing, count, receiver)) continue;
    const float* taste = receiver->Likes().Find(thing->tid);
    plain += price;
    // The fraction is dropped for each gift, not for the total: two separate gifts of price 5 with
    // a taste of 1.5 give 7 + 7 = 14.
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
    // A unique thing moves as the very same object. The early return matters, because LetGo has
    // already taken it from the giver and the RemoveThing below is meant for things that were
    // copied by tid.
    if (thing->IsUnique()) {
      LetGo(thing);
      thing->SetInherit(true);
      return receiver->AddThing(thing, count, false);
    }
    // The receiver gets new copies made from the tid, so what the giver's thing had grown to has
    // to be carried over separately.
    auto given = receiver->AddThing(thing->tid, count);
    if (!given) return false;
    PassGrowth(thing.Get(), given);
  } else if (thing->type == ThingType::Equipment && friendly &&
             (receiver->IsPet() || (player && player->IsFateRole(receiver->tid)))) {
    // The piece worn so far is looked up before the new one arrives. AddThing may return that same
    // piece, and then it must not be removed.
    Ref<Thing> old = receiver->GetEquipment(thing->Param0()), given = receiver->AddThing(thing->tid, count);
    if (!given) return false;
    PassGrowth(thing.Get(), given.Get());
    given->SetEquipped(true);
    if (old && old != given) receiver->RemoveThing(old.Get(), old->count);
  }
  // Gifts that fit none of the cases above come straight here and are simply used up.
  RemoveThing(thing.Get(), count);
  return true;
}

// It goes on in other hands, so it isn't disposed of.
void Role::LetGo(Ref<Thing> thing) {
  // The count is set to 0 before RemoveIfEmpty and the event, so listeners see the thing as gone
  // from this role. A caller that passes it on has to give it a count again, as HandOver does
  // through AddThing.
  things.Remove(thing->id);
  thing->SetCount(0);
  RemoveIfEmpty(thing.Get());
  Common::Emit(Event::RoleSetThing, {this, thing});
  SetPowerDirty(true);
  SetChanged(true);
}

// Feeling grows with the gift's value and shrinks with the receiver's main property times its head
// count. With a FeelMax of 1000, a value of 500 for two heads of 250 each gives 500 * 1000 / 500 =
// 1000, before the other factors.
double Role::GiftFeelFormula(int value, Role* receiver) {
  const double people = GameUtil::AtLeastOne(int64_t{receiver->MainPropValue()} * receiver->count);
  return value / TitleWorth(receiver) * FeelMax() / people * FeelRatio(receiver) * ElementFactor(this, receiver) *
         Charm(this);
}

// A class is measured by its Power instead of its main property, with two global constants in
// place of the title's worth.
double Role::ClassGiftFeelFormula(int value, Role* receiver) {
  const double people = GameUtil::AtLeastOne(int64_t{receiver->Power()} * receiver->count);
  return static_cast<double>(value) * C::GlobalFloat(Constant::GiftToPlaceRole) * FeelMax() / people *
         FeelRatio(receiver) * C::GlobalFloat(Constant::GiftToPlace) * ElementFactor(this, receiver) * Charm(this);
}

int Role::GiftFeelGain(int value, Role* receiver) { return Capped(GiftFeelFormula(value, receiver)); }
int Role::ClassGiftFeelGain(int value, Role* receiver) { return Capped(ClassGiftFeelFormula(value, receiver)); }

// Keeps the fraction that the gain methods cut off, and leaves the gifts where they are.
double Role::GiftFeelPreview(const Gifts& gifts, Role* receiver) {
  int raw = 0;
  const int value = GiftValue(gifts, receiver, raw, true);
  return receiver->IsClass() ? ClassGiftFeelFormula(value, receiver) : GiftFeelFormula(value, receiver);
}

void Role::GiveGifts(const Gifts& gifts, Role* receiver, int feelCap) {
  Ref<RoleFeel> record = Feeling(receiver, this);
  std::vector<std::string> liked, disliked;
  // Tastes and names are gathered first, because GiftValue below hands the things over and
  // GetThing may no longer find them.
  for (auto& gift : gifts) {
    auto thing = GetThing(gift->id);
    if (thing && gift->data.IsNull()) gift->data = thing->tid;  // afterwards the key says nothing
    const float* taste = thing ? receiver->Likes().Find(thing->tid) : nullptr;
    if (taste && *taste != 1) (*taste > 1 ? liked : disliked).push_back(thing->DisplayName());
  }
  int raw = 0, contribution = 0;
  const int value = GiftValue(gifts, receiver, raw, false);
  const int gain = receiver->IsClass() ? ClassGiftFeelGain(value, receiver) : GiftFeelGain(value, receiver);
  // A feelCap of -1 means that only the role's own cap applies; another value can lower the limit
  // but not raise it.
  const int limit = feelCap == -1 ? FeelCap() : std::min(FeelCap(), feelCap);

  const int old = record->Feel();
  int now = old;
  // A result of 0 or more means the gifts earn contribution and leave the feeling as it was; a
  // negative one means they change the feeling. At 100 coppers per merit, a value of 950 makes 9,
  // but with 5 left only 5 are credited.
  if (const int left = RelationSystem::active->GiftMeritLeft(this, receiver); left >= 0) {
    contribution = std::clamp(value / GameUtil::AtLeastOne(C::GlobalInt(Constant::CoppersPerMerit)), 0, left);
    RelationSystem::active->ContriMark += contribution;
    if (contribution) Membership()->AddContri(contribution);
  } else {
    now = Common::SaturatingAdd(old, gain);
    // A gain stops at the limit but never lowers a feeling already above it: 1200 with a limit of
    // 1000 stays 1200. A loss is applied in full.
    if (gain > 0) now = std::max(old, std::min(now, limit));
  }
  OnOnePage("gifts", [&] {
    Args told{receiver->DisplayName(), raw, StringUtil::SignedText(int64_t{now} - old)};
    if (contribution) told.push_back(contribution);
    EventLog::Aside(C::Format(contribution ? 3783 : 3150, told), C::Text(kVisit));
    record->SetFeel(now);
    if (!liked.empty()) EventLog::Aside(C::Format(4450, {C::List(liked)}));
    if (!disliked.empty()) EventLog::Aside(C::Format(4451, {C::List(disliked)}));
    Common::Emit(Event::RoleGive, {this, receiver, ToValue(gifts)});
  });
}

// Bonds.

std::string Role::AskRelationRefusal(int kind, const Gifts& gifts, Role* target) {
  // An empty text means that the question may be asked. RelationChance and AskRelation both rely
  // on this.
  if (kind & RoleFeel::Lover && !RelationSystem::MayLove(tid, target->tid))
    return RelationSystem::LoveRefusal(tid, target->tid);
  const int held = RelationSystem::active->GetSpecialRelation(tid, target->tid);
  // Lover and Relative exclude each other, so asking for one while holding the other is refused.
  for (auto [asked, other] : {std::pair{RoleFeel::Lover, RoleFeel::Relative}, {RoleFeel::Relative, RoleFeel::Lover}})
    if (kind == asked && held & other)
      return C::Format(3158, {target->DisplayName(), RelationText::GetText(other), RelationText::GetText(asked)});

  // The ratio is asker to target: a power of 50 against 1000 gives 0.05, too little for a Master
  // bond, which is also refused above 10.
  const float ratio = static_cast<float>(Power()) / static_cast<float>(GameUtil::AtLeastOne(target->Power()));
  int text = 0;
  if (kind == RoleFeel::Master) text = ratio < 0.1f ? 3165 : ratio > 10 ? 3166 : 0;
  if (kind == RoleFeel::Lover && ratio < 0.5f) text = 3167;
  if (kind == RoleFeel::Relative && ratio < 0.6f) text = 3169;
  return text ? C::Format(text, {target->DisplayName()}) : "";
}

float Role::RelationChance(int kind, const Gifts& gifts, Role* target, int giftValue) {
  if (kind & RoleFeel::Lover && !RelationSystem::MayLove(tid, target->tid)) return 0;
  // With -1 the method checks for a refusal and values the gifts itself. AskRelation has done both
  // already and passes the capped value.
  if (giftValue == -1) {
    if (!AskRelationRefusal(kind, gifts, target).empty()) return 0;
    int raw = 0;
    giftValue = GiftValue(gifts, target, raw, true);
  }
  const int index = RelationText::IndexOfKind(kind), most = RelationText::FullGift(kind, true);
  const float weight = C::GlobalFloat(Constant::AskFeelWeight + index);
  const int feel = RelationSystem::active->GetFeel(target->tid, tid);
  // Gifts and feeling share the chance by weight. With a weight of 0.4, half of a full gift and a
  // feel rate of 0.25, it is 0.6 * 0.5 + 0.4 * 0.25 = 0.4.
  float chance = (1 - weight) * static_cast<float>(Share(giftValue, most)) / static_cast<float>(most) +
                 weight * FeelRate(static_cast<float>(feel));
  const float moved = target->PowerGrade() < 5 ? 1 : 1.0f / 3;  // by the right present
  // The right present replaces the computed chance altogether; without it, sharing a class triples
  // the odds compared with not sharing one.
  if (kind == RoleFeel::Master)
    chance = Holds(this, gifts, kForMaster) ? moved : chance * (InSameClass(this, target) ? 1.5f : 0.5f);
  if (kind == RoleFeel::Lover) {
    // Halved before the present is looked at, so the right present overrides this too.
    if (Sex() == target->Sex()) chance *= 0.5f;
    if (Holds(this, gifts, kForLover)) chance = moved;
  }
  // Hatred cuts even the chance from the right present to a third.
  return feel > RoleFeel::HatredFeel ? chance : chance / 3;
}

namespace {
// Kindly, and each year in other words.
void SayNo(Role& role, const std::string& figures) {
  static constexpr int ways[]{23050, 23051, 23052, 23053, 23054};
  auto game = GameUtil::CurGame();
  // Round 7 picks entry 2. The lower bound of 0 keeps a negative round from giving a negative
  // index.
  const int way = ways[game ? std::max(game->round, 0) % 5 : 0];
  OnOnePage("a no", [&] {
    EventLog::News(C::Format(way, {role.DisplayName()}));
    EventLog::Figures(figures);
  });
}
}  // namespace

void Role::AskRelation(int kind, const Gifts& gifts, Role* target) {
  if (std::string refusal = AskRelationRefusal(kind, gifts, target); !refusal.empty()) return EventLog::Refuse(refusal);

  const int most = RelationText::FullGift(kind, true);
  int raw = 0;
  // Only a preview, because the chance and the special present must be settled while the gifts are
  // still in hand.
  const int offered = Share(GiftValue(gifts, target, raw, true), most);
  const float chance = RelationChance(kind, gifts, target, offered);
  const bool special = (kind == RoleFeel::Master && Holds(this, gifts, kForMaster)) ||
                       (kind == RoleFeel::Lover && Holds(this, gifts, kForLover));
  const int value = Share(GiftValue(gifts, target, raw, false), most);  // gone, whatever the answer
  Ref<RoleFeel> theirs = Feeling(target, this);

  if (!Common::Chance(chance, 1)) {
    const int old = theirs->Feel();
    // A refused asker still gains the feeling that the gifts are worth, counted up to a full gift.
    // The text reads the feeling back after setting it, so it shows the change that really took
    // place.
    theirs->SetFeel(Common::SaturatingAdd(old, GiftFeelGain(value, target)));
    return SayNo(*target, gifts.empty()
                              ? C::Text(21036)
                              : C::Format(21035, {raw, StringUtil::SignedText(int64_t{theirs->Feel()} - old)}));
  }
  OnOnePage("a new bond", [&] {
    constexpr int kPupil = 28401;
    const int tie = RelationText::Between(kind, *this, *target);
    Ref<RoleFeel> mine = Feeling(this, target);
    mine->AddRelationFlag(kind, 0, tie == RoleFeel::MasterAndTeacher ? kPupil : 0);
    mine->SetRelationFlags(mine->relation | tie);
    if (!special) return;
    const int old = theirs->Feel(), raised = target->PowerGrade() > 4 ? old : Common::SaturatingAdd(old, 2000);
    // The special present lifts the feeling to at least FeelMax and at most FeelCap, which must
    // not be the smaller of the two. With limits of 1000 and 2000, an old feeling of 300 becomes
    // 2300 and is cut to 2000; above grade 4 it becomes 1000.
    const int now = std::clamp(raised, FeelMax(), FeelCap());
    EventLog::Good(C::Format(4205, {target->DisplayName(), int64_t{now} - old}), C::Text(kTies));
    theirs->SetFeel(now);
  });
  Common::Emit(Event::RoleRelation, {this, target, kind, true});
}

// Ends a bond. Both checks come before GiftValue, so no gifts are lost when there is no such bond
// or when family can't be parted.
void Role::GiveRelationGifts(int kind, const Gifts& gifts, Role* target) {
  Ref<RoleFeel> mine = Feeling(this, target);
  if (!(mine->relation & kind)) return;
  if (kind & RoleFeel::Relative && RelationSystem::AreFamily(tid, target->tid)) return UITip::ShowTip(22004);
  int raw = 0;
  const int value = GiftValue(gifts, target, raw, false), index = RelationText::IndexOfKind(kind);
  // A feeling below 1 is replaced by a tenth of FeelMax, so that parting still has a weight.
  const int most = RelationText::FullGift(kind, false), feel = mine->Feel() < 1 ? FeelMax() / 10 : mine->Feel();
  // The bigger the gift, the smaller the figure passed on below: with a weight of 0.5, half a full
  // gift and a feeling of 800 it is 0.5 * 0.5 * 800 = 200, and with a full gift 0.
  const float left = 1 - static_cast<float>(Share(value, most)) / static_cast<float>(most);
  mine->RemoveRelationFlag(
      kind, Truncate(C::GlobalFloat(Constant::PartFeelWeight + index) * left * static_cast<float>(feel)), 3159);
  Common::Emit(Event::RoleRelation, {this, target, kind, false});
}

// A day out.

int Role::PlayPrice(int amount, Role* target) {
  // Turns the gift formula round, from feeling to money, but measures the target by its power. For
  // a feeling of 50, a power of 2000 and a FeelMax of 1000 it asks 100, before the other factors.
  const double people = static_cast<double>(target->power) * target->count;
  return Capped(amount * TitleWorth(target) * people / GameUtil::AtLeastOne(FeelMax()) / FeelRatio(target) /
                ElementFactor(this, target) / Charm(this));
}

Role::DayOut Role::PlanDayOut(Role* target) {
  // The seed depends on the target, so planning again from the same state gives the same day. An
  // added or reordered roll below changes the outcome of those after it.
  BorrowedDice dice(YearSeed("a day with " + target->tid));
  DayOut day{.feel = Common::Rand(100, 1)};
  int64_t price = PlayPrice(50, target);
  const float rate = FeelRate(static_cast<float>(RelationSystem::active->GetFeel(target->tid, tid, true)));
  for (auto& skill : target->ThingsOf<Skill>()) {
    if (!CanPickUp(skill.Get())) continue;
    // Feeling can at most double the odds: a rate of 0.5 turns a drop ratio of 10 into 15 in 100.
    if (!Common::Chance((rate + 1) * target->DropRatioOld(skill->tid), 100)) continue;
    const int copies = CopiesPickedUp(skill->count);
    day.lessons.push_back(Make<ThingGetEntry>(skill->tid, copies));
    price += int64_t{skill->QualityMoney()} * copies;
  }
  day.price = GameUtil::CapToInt(price, false);
  return day;
}

void Role::PlayWith(Role* target) {
  Ref<RoleFeel> theirs = Feeling(target, this);
  const DayOut day = PlanDayOut(target);
  OnOnePage("a day out", [&] {
    Play(5);
    std::vector<std::string> names;
    Gifts learned;
    for (auto& lesson : day.lessons) {
      // A lesson that can't be added is left out of both the text and the event.
      if (!AddThing(lesson->id, lesson->Count())) continue;
      names.push_back(StringUtil::Counted(GetShowName(lesson->id), lesson->Count()));
      learned.push_back(lesson);
    }
    SpendMoney(day.price);
    TellDayOut(*target);
    const std::string learnt = names.empty() ? "" : C::Format(21171, {C::List(names)});
    EventLog::Figures(C::Format(21170, {target->DisplayName(), day.feel, day.price, learnt}));
    theirs->SetFeel(Common::SaturatingAdd(theirs->Feel(), day.feel));
    Common::Emit(Event::PlayerPlayWith, {target->tid, ToValue(learned)});
    // Checked after the day's gain is stored, so the day that reaches the cap is the one that
    // inspires.
    if (theirs->Feel() == FeelCap()) Inspire(target);
  });
}

// Whoever can't like the player any better grows beyond himself instead.
void Role::Inspire(Role* target) {
  if (!OutranksTitleOf(target)) return EventLog::Warn(C::Format(4677, {target->DisplayName()}), C::Text(2076));
  // Falling back from the cap to FeelMax means that the feeling has to climb again before the next
  // time.
  Feeling(target, this)->SetFeel(FeelMax());
  // Read before the ratio doubles, since the text reports the difference.
  const int64_t before = target->Power();
  target->DoublePropRatio();
  EventLog::Good(C::Format(4485, {target->DisplayName(), GameUtil::BigNumText(target->Power() - before, 1, true),
                                  target->PropRatioLevel()}),
                 C::Text(2076));
  for (auto& bond : ThingsOf<Bond>())
    if (bond->IsWith(target->tid)) bond->Renew();
  Play(9);
}

// Two who live together, and their children.

namespace {
// The pair is sorted first, so it doesn't matter who is who; this needs Male to come before Female
// in the enum. Only the first role is asked about a small child.
bool MayHaveChild(Role& a, Role& b) {
  return std::minmax({a.Sex(), b.Sex()}) == std::pair(RoleSex::Male, RoleSex::Female) &&
         !RelationSystem::active->HasSmallChild(a.tid);
}
}  // namespace

Role::Price Role::EveningPrice(Role* target) {
  // Without the prospect of a child, the evening costs a tenth of this role's own mind and no
  // money.
  if (!MayHaveChild(*this, *target)) return {.mind = Mind() / 10};
  const double worth = target->Power();
  return {Capped(worth * C::GlobalFloat(Constant::ChildMoney)),
          TruncateLong(worth * C::GlobalFloat(Constant::ChildEffort))};
}

void Role::MakeLove(Role* target) {
  auto no = [&](const std::string& text) { EventLog::Refuse(text, target->DisplayName()); };
  auto relations = RelationSystem::active;
  if (const std::string why = RelationSystem::LoveRefusal(tid, target->tid); !why.empty()) return no(why);

  OnOnePage("two together", [&] {
    // Even full feeling gives a chance of one half, divided by the number of children they already
    // share: 0.5 with none or one, 0.25 with two.
    float chance = FeelRate(static_cast<float>(relations->GetFeel(target->tid, tid))) * 0.5f;
    int children = 0;
    for (auto& id : RelationSystem::Related(tid, RoleFeel::RelativeParent))
      children += relations->IsParent(target->tid, id);
    const bool lucky = Common::Chance(chance / static_cast<float>(std::max(children, 1)), 1);
    const Price price = EveningPrice(target);
    // Only a lucky evening has a price, so lacking mind doesn't matter otherwise.
    if (lucky && Mind() < price.mind) return no(C::Text(3551));

    Ref<Role> child = lucky && MayHaveChild(*this, *target) ? HaveChild(target) : nullptr;
    if (!child) EventLog::News(relations->EveningLine(*this, *target));
    // HaveChild pays for itself, so mind is spent here only when no child came of it.
    if (!child && lucky) {
      SpendMind(price.mind);
      EventLog::Figures(GetPropName("mind") + " " + StringUtil::SignedText(-price.mind));
    }
    Common::Emit(Event::RoleMakeLove, {this, target, child});
  });
}

Ref<Role> Role::HaveChild(Role* partner) {
  auto row = RoleSystem::active->RandomChild(this);
  Ref<Role> child = row ? RoleSystem::active->GetRole(row->Text("id")) : nullptr;
  // Leaves before anything is paid if no child could be made.
  if (!child) return nullptr;
  // Must be worked out before the family ties are set below, because a small child changes what
  // EveningPrice returns.
  const Price price = EveningPrice(partner);
  SpendMoney(price.money);
  SpendMind(price.mind);
  const std::string cost = C::List({GetPropName("money") + " " + StringUtil::SignedText(-int64_t{price.money}),
                                    GetPropName("mind") + " " + StringUtil::SignedText(-price.mind)});
  const int whatName = child->Sex() == RoleSex::Female ? 28316 : 28317;
  // The callback holds its own reference to the child, as it may run after this method has
  // returned.
  EventLog::Moment("生", RelationSystem::active->BirthLine(*this, *partner), cost,
                   {child.Get(), [child, whatName] { GameUtil::AskName(child.Get(), C::Text(whatName)); }});
  // Ties are written in both directions, but only the child's feeling gets a starting value, half
  // of FeelMax toward each parent.
  for (Role* parent : {this, partner}) {
    Feeling(parent, child.Get())->SetRelationFlags(RoleFeel::RelativeAndParent);
    auto record = Feeling(child.Get(), parent);
    record->SetRelationFlags(RoleFeel::RelativeAndChild);
    record->SetFeelValue(FeelMax() / 2);
  }
  PassTalents(partner, child.Get());
  if (auto place = GameUtil::CurGame()->place) place->AddRoundRole(child->tid);  // seen from the first day
  return child;
}

void Role::PassTalents(Role* partner, Role* child) {
  auto pass = [&](Talent& talent, int level) {
    if (auto got = child->AddTalent(&talent, level)) got->RollValue();
  };
  // This role's talents get a single roll each and keep their level; the partner's get a second
  // way through InheritSystem below.
  for (auto& thing : GetThings(ThingType::Talent))
    if (auto talent = As<Talent>(thing); talent && Common::Chance(talent->ChildChance(), 1))
      pass(*talent, talent->Level());

  auto line = InheritSystem::active.Get();
  for (auto& thing : partner->GetThings(ThingType::Talent)) {
    auto talent = As<Talent>(thing);
    if (!talent || talent->InheritRatio() <= 0) continue;
    int level = talent->Level();
    if (!Common::Chance(talent->InheritRatio(), 1)) {
      int known = level;
      if (!line) continue;
      // The second way, after a failed roll: CanGetTalent decides, and may set another level in
      // known.
      if (!line->CanGetTalent(talent->tid, known)) {
        line->GotTalentFail(talent->tid, level);
        continue;
      }
      // A higher known level gives a roll between the two, so 2 and 5 yield 2 to 5; a lower one is
      // taken as it is.
      level = known > level ? Common::Rand(known - level + 1, level) : known;
    }
    if (line) line->GotTalent(talent->tid, level);
    pass(*talent, level);
  }
  // Done last, so it covers the element talent whichever way the child came by it.
  if (auto element = child->GetTalent(TalentKind::FiveElements)) element->RollValue();
}

// Fates, by what their states ask for.

bool Role::IsFateRole(const std::string& id) {
  // An id counts whether a fate asks for it as a role or as a thing, whereas FateRoles lists the
  // roles alone.
  for (auto& fate : ThingsOf<Fate>()) {
    const ThingRequirement asked(fate->tid);
    for (auto* ids : {&asked.roles, &asked.things})
      if (Contains(*ids, id)) return true;
  }
  return false;
}

// True as well when there are no fates at all.
bool Role::FateOK() {
  auto fates = ThingsOf<Fate>();
  return std::all_of(fates.begin(), fates.end(), [](auto& fate) { return fate->eq; });
}

// A role that several fates ask for appears once for each of them.
Ids Role::FateRoles() {
  Ids ids;
  for (auto& fate : ThingsOf<Fate>()) {
    const ThingRequirement asked(fate->tid);
    ids.insert(ids.end(), asked.roles.begin(), asked.roles.end());
  }
  return ids;
}

// Beyond fates that are all in effect, each role they ask for must have a title power id no lower
// than this role's own. Without fates it is true.
bool Role::FateFull() {
  if (!FateOK()) return false;
  for (auto& id : FateRoles()) {
    auto role = RoleSystem::active->GetRole(id);
    if (!role || role->TitlePowerId() < TitlePowerId()) return false;
  }
  return true;
}
