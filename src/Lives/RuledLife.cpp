/*
 * Plays whole lives by the rules of a Habits row and notes how each year left the player.
 * LiveByRule seeds the dice, starts a life through the windows, may turn it into that of an heir,
 * and then alternates LiveYear with a frame of the main loop. LiveYear runs through fixed steps
 * that draw on the same money and effort, so earlier ones leave less for later ones. Purse says
 * how much money may still go, and ChooseYear ends the year by starting the next round. The
 * choices made here use dice_, apart from the dice of the game.
 */
#include "Lives/RuledLife.h"

#include "Engine/Drive/Driver.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Growth/Breath.h"
#include "Game/Growth/Forging.h"
#include "Game/Growth/Passage.h"
#include "Game/Growth/Practice.h"
#include "Game/Growth/RoleStarStep.h"
#include "Game/Growth/StarRaise.h"
#include "Game/Growth/TakingIn.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
// How much sooner one practises a kind of skill: attack, breathing, footwork, books, tricks.
constexpr std::array kTaste{3.0, 2.0, 1.0, 0.5, 0.5};

// Of a grade that somebody of this level has heard of.
int KnownGrade(int level) {
  // Each threshold reached adds one: level 17 has passed 5, 10 and 17 and gives grade 4. Below 5
  // it is 1, from 33 on it is 6.
  int grade = 1;
  for (int from : {5, 10, 17, 25, 33}) grade += level >= from;
  return grade;
}
}  // namespace

RuledLife::RuledLife(const Habits& habits, uint64_t seed)
    : habits_(habits), dice_(seed), game_(GameUtil::CurGame().Get()), me_(GameUtil::Player().Get()) {
  Common::On(Event::RoleBattle, {game_.Get(), [this](const std::string& a, const std::string& b, int winner) {
                                   // Fights between other people raise the same event and must not
                                   // be counted.
                                   if (a != me_->id && b != me_->id) return;
                                   ++fights_;
                                   // The winner is given as a position: 0 is the first named, 1
                                   // the second, so what counts as won depends on where the player
                                   // stands.
                                   won_ += winner == (a == me_->id ? 0 : 1);
                                 }});
}

bool RuledLife::Over() const { return game_->Over(); }

RuledLife::Year RuledLife::Now() const {
  // The effort is a percentage of what LiveYear noted before the round changed; the rest is read
  // at this moment.
  Year year{.age = me_->Age(),
            .power = me_->Power(),
            .money = me_->Money(),
            .level = me_->Lv(),
            .star = me_->Star(),
            .health = me_->HpPercent(),
            .effort = static_cast<int>(100 * effortLeft_),
            .fights = fights_,
            .won = won_,
            .fame = me_->Fame()};
  // The highest level decides which skill is reported. Among equals the first one found stays.
  for (auto& skill : me_->ThingsOf<Skill>())
    if (skill->Level() > year.skill) {
      year.skill = skill->Level();
      year.skillStar = skill->Star();
      year.grade = skill->Quality();
    }
  if (auto book = RelationSystem::active->GetRelation(me_->id))
    year.friends = static_cast<int>(book->GetRoleIds(RoleFeel::Friend).size());
  return year;
}

// With 1000 in hand, 200 saved and a share of .8 this is 640. It is worked out anew at each call,
// so every purchase makes the later limits smaller.
int RuledLife::Purse() const { return std::max(0, static_cast<int>(habits_.money * (me_->Money() - savings_))); }

// The order matters. Rewards come before PutBy, so that they count as gains of the year. Mend
// stands on both sides of Fight, to be fit for it and to recover from it. Skills and gear are
// bought before effort is spent, so that the effort can go into the new ones.
void RuledLife::LiveYear() {
  TakeRewards();
  PutBy();
  Mend();
  Fight();
  Mend();
  SeePeople();
  GoOut();
  JoinAndRise();
  RaiseOwnStar();
  Shop();
  ArrangeFights();
  WorkOnBreath();
  Practise();
  OpenPassages();
  // Measured before ChooseYear, which starts the next round.
  effortLeft_ = static_cast<double>(me_->GetMind()) / static_cast<double>(me_->DoublePower());
  ChooseYear();
  EventLog::AnswerAll([this](const std::vector<std::string>& answers) { return Answer(answers); });
}

// For what there was to do.
void RuledLife::TakeRewards() {
  auto& tasks = *TaskSystem::active;
  for (int type : {0, 1})
    for (auto& task : tasks.GetTasks(type))
      if (task->IsOver() && !task->AllGot()) task->ClaimReward();
}

// Most of what a year has brought, once the first skills are paid for.
void RuledLife::PutBy() {
  constexpr int kFrom = 28;
  constexpr double kShare = 0.75;
  // The sum is noted at every call, even by those who save nothing, so the difference covers one
  // year only. From 400 to 1000 is 600 more, of which 450 are put by.
  const int more = std::max(0, me_->Money() - std::exchange(before_, me_->Money()));
  if (!habits_.saves || me_->Age() < kFrom) return;
  // Savings cannot exceed the money in hand: if some of it was spent after all, they shrink with
  // it.
  savings_ = std::clamp(savings_ + static_cast<int>(kShare * more), 0, std::max(0, me_->Money()));
}

namespace {
// What is answered to go into a fight, in whatever story.
const Ids& WordsForFighting() {
  // Gathered at the first call and kept, so the tables must be loaded by then.
  static const Ids words = [] {
    const auto isFight = [](const std::string& id) {
      auto row = C::FindRow("event", id);
      return row && row->Int("type") == 7 && row->Int("sub_type") == 0;
    };
    Ids found;
    for (auto& question : C::Rows("event")) {
      if (question->Int("type") != 4) continue;
      for (const std::string& answer : Split(question->Text("param0"), ";")) {
        // In an answer like "12 301 302", 12 is the number of its text and the rest are rows that
        // may follow. If one of them is a fight, the text is noted, since Answer sees only texts.
        const Ids parts = Split(answer, " ");  // its text, then what follows
        if (std::any_of(parts.begin() + 1, parts.end(), isFight)) found.push_back(C::Text(Value(parts[0]).ToInt()));
      }
    }
    return found;
  }();
  return words;
}
}  // namespace

// Any; but who never fights says yes to a fight only where there is no other answer.
int RuledLife::Answer(const std::vector<std::string>& answers) {
  // Collects positions in answers, because a position is what must be returned. At least one
  // answer has to be there.
  std::vector<int> open;
  for (int i = 0; i < std::ssize(answers); ++i)
    if (habits_.fights > 0 || std::ranges::find(WordsForFighting(), answers[i]) == WordsForFighting().end())
      open.push_back(i);
  if (open.empty()) return dice_.Below(static_cast<int>(answers.size()));
  return open[dice_.Below(static_cast<int>(open.size()))];
}

// Medicine, the strongest that isn't too much, for half of what there is to spend.
void RuledLife::Mend() {
  struct Shelf {
    int weakest, kinds;
    int missing;
  };
  const int wanted = static_cast<int>(habits_.health * me_->HpMax());
  // The ids run from 3001 to 3008 for Hp and from 3031 to 3034 for Sp. Sp is never aimed higher
  // than the present Hp. Both gaps are measured before the first medicine is taken.
  for (const Shelf& shelf :
       {Shelf{3001, 8, wanted - me_->Hp()}, Shelf{3031, 4, std::min(wanted, me_->Hp()) - me_->Sp()}}) {
    int missing = shelf.missing, purse = Purse() / 2;
    // Goes from the highest id down, so the weakest is left for what the others could not fill.
    for (int id = shelf.weakest + shelf.kinds - 1; id >= shelf.weakest && missing > 0; --id) {
      const std::string tid = std::to_string(id);
      const int gives = Thing::GetConfigData(tid)->Int("param2"), price = PriceOf(tid);
      if (gives < 1 || price < 1) continue;
      // Only the weakest may give more than is missing. With 25 missing and 10 for each, a
      // stronger kind is taken twice, while the weakest is taken (25 + 9) / 10 = 3 times.
      const int count = std::min((missing + (id == shelf.weakest ? gives - 1 : 0)) / gives, purse / price);
      for (int i = 0; i < count; ++i) {
        const int had = me_->CountOf(tid);
        if (!Buy(tid, 1)) return;
        // Used only when the count really rose, so that older stock is not used up in place of a
        // purchase.
        if (auto medicine = me_->FindThingByTid(tid); medicine && me_->CountOf(tid) > had) medicine->Use(me_.Get());
      }
      missing -= count * gives;
      purse -= count * price;
    }
  }
}

void RuledLife::Fight() {
  // Below this share of Sp the appointments are left alone for now.
  if (me_->Sp() > 0.3 * me_->HpMax()) me_->FightDueAppointments();
}

void RuledLife::ArrangeFights() {
  if (!me_->IsAdult()) return;
  int wanted = static_cast<int>(habits_.fights);
  // The fraction becomes a chance: 2.3 fights a year are two, and a third one in three years of
  // ten.
  wanted += Happens(habits_.fights - wanted);
  std::vector<Ref<Role>> others;
  for (auto& one : std::vector<Ref<Role>>(game_->place->GetRoles())) {
    if (!one || !one->MayFight()) continue;
    const double share = static_cast<double>(one->Power()) / std::max(1, me_->Power());
    // Somebody noted in round 10 can be asked again from round 13 on. The note is made when the
    // fight is agreed, whoever wins it.
    const bool lately = game_->round - beaten_.Get(Name(one->id)) < 3 && beaten_.Has(Name(one->id));
    if (share >= habits_.weakest && share <= habits_.strongest && !lately) others.push_back(one);
  }
  while (wanted-- > 0 && !others.empty()) {
    const auto at = others.begin() + dice_.Below(static_cast<int>(others.size()));
    // An empty answer counts as agreement, and only then is the round noted.
    if (me_->AppointFight((*at)->id, FightAppoint::AnyRound).empty()) beaten_[(*at)->id] = game_->round;
    // Agreed or not, nobody is asked twice in a year, and a refusal uses up one of the wanted
    // fights.
    others.erase(at);
  }
}

// Whom one knows best comes first.
void RuledLife::SeePeople() {
  auto& people = *RelationSystem::active;
  const int talks = C::GlobalInt(Constant::TalksAYear);
  std::vector<Ref<Role>> here = game_->place->GetRoles();
  // The sorting below reads the id of each one, so empty entries have to go first.
  std::erase(here, nullptr);
  auto feel = [&](auto& one) { return people.GetFeel(one->id, me_->id); };
  // Stable, so people who feel the same stay in the order of the place and a seed leads to the
  // same company.
  std::stable_sort(here.begin(), here.end(), [&](auto& a, auto& b) { return feel(a) > feel(b); });
  if (std::ssize(here) > habits_.company) here.resize(static_cast<size_t>(habits_.company));
  for (auto& one : here)
    for (int i = 0; i < talks; ++i) people.Talk(one->id, false);
}

// With whoever has something to show.
void RuledLife::GoOut() {
  auto& people = *RelationSystem::active;
  int days = C::GlobalInt(Constant::DaysOutAYear);
  for (auto& one : std::vector<Ref<Role>>(game_->place->GetRoles())) {
    if (days < 1) return;
    if (!one || !people.PlayRefusal(one->id).empty()) continue;
    const auto day = me_->PlanDayOut(one.Get());
    // The dice come last in the condition and are rolled only for a day that teaches something and
    // costs no more than a quarter of the purse.
    if (day.lessons.empty() || day.price > Purse() / 4 || !Happens(habits_.daysOut)) continue;
    people.PlayWith(one->id);
    --days;
  }
}

// Wherever one is taken.
void RuledLife::Join() {
  Ids places = PlaceSystem::active->PlaceIds();
  std::erase_if(places, [](auto& id) { return !Place::IsClass(id); });
  if (places.empty()) return;
  // Only the start is random: of five places with a roll of 2 the order becomes 2, 3, 4, 0, 1.
  // Once a class has accepted, the loop below asks no other.
  std::rotate(places.begin(), places.begin() + dice_.Below(static_cast<int>(places.size())), places.end());
  for (auto& id : places)
    if (me_->ClassId().empty()) me_->ApplyToClass(id);
}

void RuledLife::JoinAndRise() {
  auto place = me_->ClassPlace();
  if (!place) {
    if (me_->IsAdult() && Happens(habits_.joining)) Join();
    return;
  }
  auto member = place->GetMember(me_->id);
  if (!member) return;
  // Tries the posts above the present one in turn. With a posMax of 6 the last index looked at is
  // 4, so the one at posMax - 1 is never sought.
  for (int post = member->PosIndex() + 1; post < place->posMax - 1; ++post) {
    const int code = place->PosCodeOfIndex(post);
    // A post costs fame. Who saves for a place stops where the rest would no longer do: with 900
    // fame, a post for 200 and 800 needed for founding, nothing more is sought.
    if (habits_.saves && me_->Fame() - place->GetPos(code)->fame < PlaceSystem::WhatFoundingTakes().fame) break;
    if (place->CheckPromote(member.Get(), code) == Place::PromoteResult::OK) member->SeekPost(code);
  }
  // Each duty that may be taken replaces the one before, so the last suitable one in the list
  // stays.
  for (const std::string& duty : C::Words(place->Column("task_time")))
    if (member->CanTakeTask(duty)) member->task = duty;
  if (member->CanDrawPay()) member->DrawPay();
}

void RuledLife::RaiseOwnStar() {
  for (int tries = 0; tries < 5; ++tries) {
    // Made anew each time, since taking a step changes the star that the next one starts from.
    RoleStarStep star(*me_);
    const Step next = star.Next();
    if (!next.refusal.empty() || !next.Payable(*me_)) return;
    star.Take();
  }
}

// --- Buying

// 0 when nobody sells it any more.
int RuledLife::PriceOf(const std::string& tid) const {
  auto& shop = *ShopSystem::active;
  auto keeper = shop.Seller();
  return keeper && ShopSystem::IsListed(tid) && keeper->CountOf(tid) > 0 ? shop.Offer(*keeper, tid).Cost(1) : 0;
}

// Takes no more than the offer allows. The result is 0 when the count is below one or the shop
// does not sell it, and callers read that as a failure.
int RuledLife::Buy(const std::string& tid, int count) {
  auto& shop = *ShopSystem::active;
  if (count < 1 || PriceOf(tid) < 1) return 0;
  const Purchase offer = shop.Offer(*shop.Seller(), tid);
  return Purchase(offer).Make(std::min(count, offer.Most()));
}

// In the shop and among the belongings of those who are here.
std::vector<RuledLife::Ware> RuledLife::Wares(int types) const {
  auto& shop = *ShopSystem::active;
  std::vector<Ref<Role>> sellers{shop.Seller().Get()};
  // Empty entries may get in here, also for a missing shopkeeper; the loop below passes over them.
  for (auto& one : game_->place->GetRoles()) sellers.push_back(one);
  std::vector<Ware> wares;
  for (auto& seller : sellers)
    if (seller)
      for (auto& thing : shop.Goods(*seller, types))
        wares.push_back({seller, thing, shop.Offer(*seller, thing->tid).Cost(1)});
  return wares;
}

// Null when the purchase fails. The thing is looked up by its tid, so it may be a stack that was
// there before.
Ref<Thing> RuledLife::Buy(const Ware& ware) {
  if (ShopSystem::active->Offer(*ware.seller, ware.thing->tid).Make(1) < 1) return nullptr;
  return me_->FindThingByTid(ware.thing->tid).Get();
}

void RuledLife::Shop() {
  if (Happens(habits_.shopping)) BuySkill();
  if (Happens(habits_.shopping)) BuyGear();
  for (int kind : {Equipment::Weapon, Equipment::Shield}) {
    // Done in years without shopping too: BuyGear only buys, and a better piece is put on here
    // before WorkOnGear improves what is worn.
    me_->WearBest(ThingType::Equipment, kind);
    WorkOnGear(kind);
  }
}

// What a skill would be worth once all that is at hand has gone into it.
int RuledLife::Promise(const Ware& ware) const {
  // A trial piece that nobody owns is raised as far as the means reach, and its power is the
  // answer.
  Ref<Skill> trial = As<Skill>(ThingFactory::Create(ware.thing->tid));
  const int same = C::GlobalInt(Constant::SameSkillCopies);
  // Points from copies that 70% of the money would buy. With 1000 in hand, a price of 100, a
  // factor of 2 and 5 points a copy, that is 7 * 2 * 5 = 70. Above quality 3 no bought copies are
  // reckoned with.
  double points = trial->Quality() > 3 ? 0 : 0.7 * me_->Money() / ware.price * trial->QualityFactor() * same;
  // Of each skill owned one copy is kept back, and only the spare ones count.
  for (auto& skill : me_->ThingsOf<Skill>()) points += std::max(0, skill->count - 1) * skill->QualityFactor();
  int star = 0;
  // Pays for star after star until the points run out or one of the two limits is reached.
  for (; star < std::min(trial->MaxStar(), me_->MaxSkillStar()); ++star) {
    points -= ThingItem::StarNeedOf(star + 1) * trial->QualityFactor();
    if (points < 0) break;
  }
  trial->SetStar(star);
  // Each star is taken to allow four levels more: with two stars 4 * 2 + 4 = 12, unless the skill
  // or the player stops earlier.
  trial->SetLevel(std::min({trial->MaxLevel(), 4 * star + 4, me_->MaxLv()}));
  return trial->CalcBasePower();
}

void RuledLife::BuySkill() {
  // Repeated entries are weights: kinds 0, 1 and 2 come up twice in seven, kind 3 once.
  constexpr std::array kinds{0, 0, 1, 1, 2, 2, 3};
  const int kind = kinds[static_cast<size_t>(dice_.Below(kinds.size()))];
  auto worn = me_->GetSkill(kind);
  const int least = worn ? worn->Quality() + 1 : 0;
  const Ware* best = nullptr;
  // Rather one for the weapon in hand.
  auto rank = [&](const Ware& ware) {
    auto* attack = dynamic_cast<SkillAtk*>(ware.thing.Get());
    // Pairs compare their first part first, so a skill of grade 2 for the weapon in hand beats one
    // of grade 5 that needs another. What is not an attack skill counts as fitting.
    return std::pair(!attack || me_->CheckWeaponFlag(attack->Param4()), ware.thing->Quality());
  };
  const auto wares = Wares(ThingType::Skill);
  for (auto& ware : wares) {
    const int grade = ware.thing->Quality();
    if (ware.thing->Param0() != kind || grade < least || grade > KnownGrade(me_->Lv()) || ware.price > 0.6 * Purse())
      continue;
    if (!best || rank(ware) > rank(*best)) best = &ware;
  }
  // With a surety of .85 and an old skill of power 1000, the new one must promise at least 850. A
  // surety of 0 takes whatever has the higher grade.
  if (!best || (worn && Promise(*best) < habits_.surety * worn->CalcBasePower())) return;
  // Only an attack skill can fail to fit, so the cast holds here. The weapon is bought first:
  // without one the skill would be of no use, and the purchase is dropped.
  if (!rank(*best).first && !ChangeWeapon(dynamic_cast<SkillAtk&>(*best->thing).Param4())) return;
  if (auto skill = As<Skill>(Buy(*best))) Change(worn.Get(), *skill);
}

// To the best that can be had of that kind.
bool RuledLife::ChangeWeapon(int flag) {
  const Ware* best = nullptr;
  const auto wares = Wares(ThingType::Equipment);
  for (auto& ware : wares) {
    auto* gear = dynamic_cast<Equipment*>(ware.thing.Get());
    if (gear->Kind() != Equipment::Weapon || !WeaponTypeUtil::Fits(flag, gear->Param5())) continue;
    if (ware.price < 0.35 * Purse() && (!best || gear->Quality() > best->thing->Quality())) best = &ware;
  }
  auto bought = best ? Buy(*best) : nullptr;
  if (bought) me_->Wear(bought.Get());
  return bought != nullptr;
}

// The old one goes into the new one.
void RuledLife::Change(Skill* old, Skill& better) {
  // If the new skill can't be worn, the old one must not be used up for it.
  if (!me_->WearRefusal(&better).empty()) return;
  me_->Wear(&better);
  // Only after the new one is worn, so that what is taken in is no longer in use.
  if (old) TakingIn(better).Take({Ref<Skill>(old)});
}

void RuledLife::BuyGear() {
  const int kind = dice_.Below(2) ? Equipment::Shield : Equipment::Weapon;
  auto worn = me_->GetEquipment(kind);
  auto attack = me_->AtkSkill();
  const int least = worn ? worn->Quality() + 1 : 0;
  const Ware* best = nullptr;
  const auto wares = Wares(ThingType::Equipment);
  for (auto& ware : wares) {
    auto* gear = dynamic_cast<Equipment*>(ware.thing.Get());
    if (gear->Kind() != kind || gear->Quality() < least || ware.price > 0.35 * Purse()) continue;
    // Without an attack skill any weapon will do; otherwise it must suit that skill.
    if (kind == Equipment::Weapon && attack && !WeaponTypeUtil::Fits(attack->Param4(), gear->Param5())) continue;
    if (!best || gear->Quality() > best->thing->Quality()) best = &ware;
  }
  if (best) Buy(*best);
}

// What is no longer worn goes into what is, and some cheap pieces more.
void RuledLife::WorkOnGear(int kind) {
  Ref<Equipment> gear = me_->GetEquipment(kind).Get();
  if (!gear || !gear->HasPrices()) return;
  constexpr double kShare = 0.12;
  constexpr int kSteps = 20, kPlain = 2;
  const Ware* fodder = nullptr;
  const auto wares = Wares(ThingType::Equipment);
  for (auto& ware : wares) {
    auto* piece = dynamic_cast<Equipment*>(ware.thing.Get());
    // Only plain weapons serve as material, for a shield as well. Among those that cost less than
    // the share, the one of the highest quality is chosen.
    if (piece->Kind() == Equipment::Weapon && piece->Quality() <= kPlain && ware.price < kShare * Purse() &&
        (!fodder || piece->Quality() > fodder->thing->Quality()))
      fodder = &ware;
  }
  // With a purse of 1000 the share is 120, which buys four pieces at 30.
  if (fodder) Buy(fodder->thing->tid, static_cast<int>(kShare * Purse()) / fodder->price);
  for (int i = 0; i < kSteps; ++i) {
    // Each step starts from the gear as the last one left it. The loop ends when no material is
    // left, the step is refused, or it can't be paid.
    Forging forging(*gear);
    const auto given = forging.Enough();
    const Step next = forging.Next(given);
    if (given.Empty() || !next.refusal.empty() || !next.Payable(*me_) || !forging.Take(given)) return;
  }
}

// --- Effort

void RuledLife::WorkOnBreath() {
  constexpr int kTries = 6;
  Ref<SkillFp> technique = me_->FpSkill().Get();
  if (!technique) return;
  Breath breath(*me_, *technique);
  // A quarter of the effort that may be used: of 10000 with a share of .8 that is 2000.
  const auto most = static_cast<int64_t>(0.25 * habits_.effort * static_cast<double>(me_->GetMind()));
  int64_t spent = 0;
  for (int i = 0; i < kTries && spent < most; ++i) {
    // Half of the remainder is offered each time, so 1000, then 500 if the first was fully spent,
    // for at most six tries.
    const Step all = breath.All((most - spent) / 2);
    if (!all.refusal.empty() || !all.Payable(*me_)) break;
    breath.Take(all);
    spent += all.effort;
  }
  if (const Step fill = breath.Fill(most); fill.refusal.empty()) breath.Take(fill);
}

// With copies at hand, or some that can be bought.
bool RuledLife::RaiseStar(Skill& skill) {
  StarRaise raise(skill);
  auto given = raise.Enough();
  const int lacking = raise.Need() - raise.Points(given), each = raise.Points(skill, 1);
  if (lacking > 0) {
    // Rounded up: 7 points lacking at 3 a copy need 3 copies. If a copy gives nothing the count is
    // 0, Buy returns 0 and the star is not raised.
    const int count = each > 0 ? (lacking + each - 1) / each : 0;
    // Counted in 64 bits, since many copies at a high price could overflow an int.
    if (int64_t{count} * PriceOf(skill.tid) > 0.8 * Purse() || !Buy(skill.tid, count)) return false;
    // Asked once more, because the first choice was made without the copies just bought.
    given = raise.Enough();
  }
  const Step next = raise.Next(given);
  if (!next.refusal.empty() || !next.Payable(*me_)) return false;
  raise.Take(given);
  return true;
}

void RuledLife::Practise() {
  // What is kept back is fixed before the loop. If it were worked out at each step, the share
  // would be taken again from what remains.
  const auto effortKept = static_cast<int64_t>((1 - habits_.effort) * static_cast<double>(me_->GetMind()));
  const int moneyKept = me_->Money() - Purse();
  constexpr int kSteps = 200;
  for (int i = 0; i < kSteps; ++i) {
    struct Choice {
      Ref<Skill> skill;
      double price;
    };
    std::vector<Choice> choices;
    for (int kind = 0; kind < std::ssize(kTaste); ++kind) {
      Ref<Skill> skill = me_->GetSkill(kind).Get();
      if (!skill) continue;
      // A skill at its cap can't be practised until its star rises. Ends when there is room for a
      // level or RaiseStar fails.
      while (skill->Level() >= skill->LevelCap() && RaiseStar(*skill)) {
      }
      const Step next = Practice(*skill).Price();
      if (next.refusal.empty())
        choices.push_back({skill, static_cast<double>(next.effort) / kTaste[static_cast<size_t>(kind)]});
    }
    if (choices.empty()) return;
    std::stable_sort(choices.begin(), choices.end(), [](auto& a, auto& b) { return a.price < b.price; });
    // With more choices than there are kinds, any skill is taken at random; otherwise always the
    // cheapest.
    const bool careless = habits_.choices > std::ssize(kTaste);
    Practice practice(
        *choices[careless ? static_cast<size_t>(dice_.Below(static_cast<int>(choices.size()))) : 0].skill);
    const Step whole = practice.Price();
    const double effort = static_cast<double>(me_->GetMind() - effortKept) / static_cast<double>(whole.effort),
                 money = static_cast<double>(me_->Money() - moneyKept) / whole.money;
    // The scarcer of the two sets the share: with effort for half a step and money for a whole one
    // it is 0.5. A part of a step means that one of them is used up, so practising ends after it,
    // and less than 2% isn't begun.
    const auto share = static_cast<float>(std::min({1.0, effort, money}));
    if (share < 0.02f || !practice.Take(share) || share < 1) return;
  }
}

void RuledLife::OpenPassages() {
  // Players with more than four choices leave this out; in kPlayers that is only the careless one.
  if (!me_->FpSkill() || habits_.choices > 4) return;
  for (auto& row : C::Rows("role_pass")) {
    // Taken anew for each row from what is still there: of 1000 with a share of .8 the first may
    // use 800, and if it does, the second may use 160.
    const auto left = static_cast<int64_t>(habits_.effort * static_cast<double>(me_->GetMind()));
    Ref<RolePass> pass = me_->GetPass(row->Text("id")).Get();
    if (pass->Level() >= pass->MaxLevel()) Passage(*pass).Again();
    const Step next = Passage(*pass).Next(left);
    if (left > 10 && next.refusal.empty() && next.Payable(*me_)) Passage(*pass).Take(left);
  }
}

// --- The next year

int RuledLife::MoneyNeeded() const {
  // Roughly what a year costs: a hundredth of HpMax and one level for each skill in use. Summed in
  // 64 bits and cut to an int at the end.
  int64_t needed = me_->HpMax() / 100;
  for (int kind = 0; kind < std::ssize(kTaste); ++kind)
    if (auto skill = me_->GetSkill(kind)) needed += skill->LevelMoneyCost();
  return GameUtil::CapToInt(needed, false);
}

// What pays here, unless it pays far better elsewhere: it takes years to know people.
void RuledLife::ChooseYear() {
  constexpr double kWorthMoving = 1.5;
  struct Plan {
    std::string place, work;
    double worth;
  };
  // Savers always look for money; the others only while they hold less than one and a half times
  // what they need.
  const bool inMoney = habits_.saves || me_->Money() < 1.5 * MoneyNeeded();
  auto& places = *PlaceSystem::active;
  std::vector<Plan> plans;
  for (const std::string& place : Ids(places.PlaceIds()))
    for (const std::string& id : places.GetPlaceActions(place)) {
      Ref<PlaceAction> work = places.GetAction(id).Get();
      const double worth = work && work->Allowed(place) ? work->UsualGain(inMoney) : 0;
      // Work in the present place counts half as much again: 100 here is worth 150 and beats 140
      // elsewhere.
      if (worth > 0) plans.push_back({place, id, worth * (place == game_->PlaceId() ? kWorthMoving : 1)});
    }
  std::stable_sort(plans.begin(), plans.end(), [](auto& a, auto& b) { return a.worth > b.worth; });
  // Without any plan one stays where one is, and the next round starts all the same.
  std::string where = game_->PlaceId();
  if (!plans.empty()) {
    // One of the best few: with one choice it is always the top of the list, and a short list
    // narrows the choice.
    const Plan& plan = plans[static_cast<size_t>(dice_.Below(std::min<int>(habits_.choices, std::ssize(plans))))];
    where = plan.place;
    places.ChooseWork(where, plan.work);
  }
  game_->NextRound(where);
}

namespace {
constexpr double kFrame = 1.0 / 60;

// What a good life leaves: a child with a talent or two, a skill, an armour and some money, and the remembrances that
// let it keep them. The child sets out.
void BecomeAnHeir(Dice dice) {
  auto& roles = *RoleSystem::active;
  // Held in a Ref, since after the restart the player is somebody else.
  Ref<Role> parent = GameUtil::Player().Get();
  Ref<Role> child = roles.GetRole(roles.RandomChild(parent.Get())->Text("id"));
  RelationSystem::Feeling(parent->id, child->tid)->SetRelationFlags(RoleFeel::RelativeAndParent);
  // Tie and inheritance are set before GameOver, so they are in place when the life ends.
  RelationSystem::active->SetChildInherit(parent->id, child->tid, true);
  for (const char* talent : {"8203", "8204"})
    if (dice.Below(2)) child->AddThing(talent, 1);
  const std::string skill = "1014", armour = "2204";
  child->AddThing(skill, 1);
  child->AddThing(armour, 1);
  child->SetMoney(500);
  for (const char* soul : {"202", "203", "204", "210"}) InheritSystem::active->GetSoul(soul)->SetOwned(true);
  GameUtil::CurGame()->GameOver("age");
  MainLoop::Step(kFrame);
  GameUtil::CurGame()->RestartGame();
  // Fetched again, because RestartGame brings in the new player. Only what really came along is
  // put on.
  Ref<Role> heir = GameUtil::Player().Get();
  for (auto& thing : {skill, armour})
    if (auto held = heir->FindThingByTid(thing)) heir->Wear(held.Get());
}
}  // namespace

// No window stands open but the one that a life is lived in, since it asks the questions. Nothing happens to whoever
// still reads how the game is played.
LivedYears LiveByRule(Driver& driver, const Habits& habits, uint64_t seed, int years, bool asHeir) {
  constexpr int kKnowsTheGame = 2;
  // Both dice of the game are seeded before the life starts, so its first rolls depend on the seed
  // as well.
  Dice::Rules().Seed(seed);
  Dice::Other().Seed(seed);
  App::Data()->SetGuideStep(kKnowsTheGame);
  App::Data()->SetShowBattle(false);  // a watched one would never end
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  EventLog::SetDisabled(true);
  GameUtil::CurGame()->StartGame();
  if (asHeir) BecomeAnHeir(Dice(seed));
  App::UI()->HideAll();
  App::UI()->Show("UIGame");
  MainLoop::Step(kFrame);
  // Made only now, since the constructor takes hold of the current game and player, and
  // BecomeAnHeir replaces the player.
  RuledLife life(habits, seed);
  LivedYears lived;
  while (years-- && !life.Over()) {
    life.LiveYear();
    // The frame runs before the year is noted, so Now also sees what it has changed. A year in
    // which the life ends is still listed, and then the loop stops.
    MainLoop::Step(kFrame);
    lived.push_back(life.Now());
  }
  EventLog::SetDisabled(false);
  return lived;
}
