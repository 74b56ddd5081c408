/*
 * Turns the end of a battle into its consequences: health, loot, money, good and fame, lost people
 * and places taken apart, with the messages about them. ApplyResult drives it all: it restores the
 * fighters, counts the result, then lets Settle choose between people and places by the battle's
 * type. The paths share playerHp, which the restoring sets, and loot and paid, which they fill
 * before the page about the end is shown. Side 0 is the one whose win or loss is settled, and a
 * draw is settled like its loss.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleEnd.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kNothing = 2066;

std::string Listed(const std::vector<Ref<Thing>>& things) {
  std::vector<std::string> texts;
  for (auto& thing : things) texts.push_back(StringUtil::Counted(thing->DisplayName(), thing->count));
  return texts.empty() ? C::Text(kNothing) : C::List(texts);
}

EventLog::LogType News(bool matters, EventLog::LogType kind) { return matters ? kind : EventLog::LogType::Log; }

// Most fights are one line of the year, in the colour of good or bad news.
void TellLine(const char* color, const std::string& text, int title) {
  constexpr int kAnyFight = 2007;
  const std::string line = "<color=" + std::string(color) + ">" + text + "</color>";
  if (title == kAnyFight)  // which the line says as well
    EventLog::Tell(EventLog::LogType::Log, line, C::Text(title));
  else
    EventLog::Log(line, C::Text(title));
}

// A share of the people, between two bounds.
int LosePeople(Place* place, float least, float most) {
  // The product is truncated, so a small place may lose nobody: a share of 0.1 of 5 people is 0.
  const int lost = Truncate(Common::Rand(most - least, least) * static_cast<float>(place->People()));
  place->SetPeople(place->People() - lost);
  return lost;
}

// What didn't change isn't told.
std::string PeopleText(int lost) { return lost > 0 ? C::Format(24590, {lost}) : ""; }

// Whoever was beaten with it may lose it by that.
void HandOver(const Ref<Thing>& thing, Role* receiver) {
  // The owner and the id are noted before the receiver gets the thing, because adding it may
  // change whose it is.
  Ref<Role> from = thing->owner;
  const std::string id = thing->tid;
  auto taken = receiver->AddThing(id, thing->count);
  if (taken && taken->DropDelete() == 1 && from) from->RemoveThing(id, 1);
}
}  // namespace

void BattleEnd::Open(GameCallback whenClosed) {
  shown = this;
  closed = std::move(whenClosed);
  // If the window can't be shown, the callback runs at once, so whoever waits for the closing
  // isn't left waiting.
  if (!GameUtil::ShowWindow("UIBattleEnd") && closed) closed();
}

void BattleInfo::ApplyResult() {
  OnOnePage("the end of a battle", [this] {
    // Must come first: it works out playerHp, which the texts below report. The player keeps his
    // wounds, as playerToo stays false.
    RestoreRoleStates();
    if (auto sound = type == BattleType::ClassMember || !App::Started() ? nullptr : App::Sound()) sound->PlayEffect(5);
    // Counted before Settle, because TellPlayer tells the first win by this figure. A draw has
    // winGroup -1 and counts as "lose".
    if (playerGroup != -1) GameSmall::AddStat(playerGroup == winGroup ? "win" : "lose");  // it may be the last one
    Ref<Role> self = SelfLeader(), enemy = EnemyLeader();
    // Without both leaders nothing is settled, but the event below is still sent, with "" for a
    // side that has no leader.
    if (self && enemy) Settle(self.Get(), enemy.Get());
    const Ids leaders = LeaderIds();
    auto id = [&](size_t side) { return side < leaders.size() ? leaders[side] : ""; };
    Common::Emit(Event::RoleBattle, {id(0), id(1), winGroup, this});
  });
}

void BattleInfo::Settle(Role* self, Role* enemy) {
  // A battle between stored players has no consequences here.
  if (type == BattleType::NetPvp) return;
  if (type == BattleType::Class) return SettlePlaces(self, enemy);
  // Anything but 0 goes to the loss, also the -1 of a draw.
  if (winGroup == 0)
    SettleWin(self, enemy);
  else
    SettleLoss(self, enemy);

  auto fights = FightSystem::active.Get();
  if (type == BattleType::Die && fights) fights->OnFightResult(winGroup, enemy, false);
  if ((type == BattleType::Single || type == BattleType::Group) && winGroup == 0 && fights)
    fights->SetHasFighted(enemy->id, true);
  if (type == BattleType::Map && MapSystem::active) MapSystem::active->OnFightResult(winGroup, enemy);
}

// The first win of a life, and every fight that was not won: after the line about it, and before what comes of it.
void BattleInfo::TellPlayer(Role& self, Role& enemy) {
  // One of the two leaders must be the player; as a mere companion he gets no page.
  if (!self.IsPlayer && !enemy.IsPlayer) return;
  if (type == BattleType::NetPvp || type == BattleType::Class || playerGroup < 0) return;
  const bool won = winGroup == playerGroup;
  if (type == BattleType::Die && !won) return;  // the fight system tells whether one lives
  auto game = GameUtil::CurGame();
  // This win is already counted, so the first one reads 1 and goes on, while the second reads 2
  // and stops.
  if (won && game && game->GetStat("win") > 1) return;
  ShowEnd(self.IsPlayer ? enemy : self);
}

void BattleInfo::ShowEnd(Role& opponent, const std::string& story) {
  using Outcome = BattleEnd::Outcome;
  auto end = Make<BattleEnd>();
  // The draw is asked first, as a negative winGroup would otherwise pass for a defeat.
  end->outcome = winGroup < 0 ? Outcome::Drawn : winGroup == playerGroup ? Outcome::Won : Outcome::Lost;
  end->player = GameUtil::Player();
  end->opponent = &opponent;
  end->battle = this;
  end->story = story;
  // The callback holds its own reference to the end, so it lives until the log gets round to
  // showing it.
  EventLog::Show([end](GameCallback closed) { end->Open(std::move(closed)); });
}

// --- Between people

std::string BattleInfo::SideName(size_t side) {
  // Uses the leader without asking whether he exists, so it may only be called once both leaders
  // are known, as ApplyResult makes sure.
  return Leader(side)->DisplayName() + (roleIds[side].size() == 1 ? "" : C::Text(3502));
}

void BattleInfo::TellFigures(const std::string& things) {
  EventLog::Figures(things);
  EventLog::Figures(HealthText());
}

std::string BattleInfo::HealthText() { return playerHp ? C::Format(24555, {StringUtil::SignedText(playerHp)}) : ""; }

int64_t BattleInfo::PowerOfSide(size_t side) {
  int64_t sum = 0;
  for (auto& id : roleIds[side])
    if (auto role = RoleSystem::active->GetRole(id)) sum += role->Power();
  return sum;
}

int64_t BattleInfo::FameAtStake(int64_t good, Role* receiver) {
  const int64_t power = PowerOfSide(0);
  // Keeps the division below from a side without power, for instance when none of its roles can be
  // found.
  if (power < 1) return 0;
  // With a good of 200 and a receiver who has 50 of the side's 100 power, the share is 100, of
  // which the constant takes its part. A negative good gives a negative stake.
  const double share = static_cast<double>(good) * receiver->Power() / static_cast<double>(power);
  return TruncateLong(C::GlobalFloat(Constant::BeatenFameShare) * std::trunc(share));
}

// What two of the beaten carried. All whom one looks at count for the name that it makes.
BattleInfo::Things BattleInfo::CollectDrops(Role* receiver, int64_t& good) {
  constexpr int kSearched = 2;
  Things drops;
  int seen = 0;
  // Starts at 1 to take in every side but the first, as there may be more than two.
  for (size_t side = 1; side < roleIds.size(); ++side)
    for (auto& id : roleIds[side]) {
      Ref<Role> beaten = RoleSystem::active->GetRole(id);
      if (!beaten) continue;
      good += beaten->Good();
      // The good is added before this test: of five beaten on one side, three count for it and two
      // drop things. The break leaves only the present side.
      if (++seen > kSearched) break;
      beaten->DropThings(drops, receiver);
    }
  return drops;
}

void BattleInfo::SettleWin(Role* self, Role* enemy) {
  const std::string winner = SideName(0), loser = SideName(1);
  // The player takes the spoils himself. If another member of his place leads, they go to the role
  // that stands for the place. For anyone else there is no receiver, and the fight is only
  // reported.
  Ref<Role> receiver = self->IsPlayer ? self : nullptr;
  if (auto place = receiver || !self->InPlayerClass() ? nullptr : self->ClassPlace()) receiver = place->PlaceRole();
  if (!receiver) {
    EventLog::Log(News(enemy->InPlayerClass(), EventLog::LogType::Bad), C::Format(win, {loser, "", "", winner}),
                  C::Text(title));
    EventLog::Figures(HealthText());
    return TellPlayer(*self, *enemy);
  }

  int64_t good = 0;
  const Things drops = CollectDrops(receiver.Get(), good);
  auto money = std::find_if(drops.begin(), drops.end(), [](auto& thing) { return thing->tid == Counter::Money; });
  if (self->IsPlayer && money != drops.end()) {
    // With a talent of 0.2 and a rate of 0.1, 100 coins become 130. This is done before the drops
    // are listed, so that the text, the loot and the handing over agree on the count.
    const float more = self->GetTalentValue(TalentKind::AddMoney) + self->RmRate();
    (*money)->SetCount(GameUtil::CapToInt(TruncateLong((*money)->count * (1.0 + more)), false));
  }
  TellLine("lime", C::Format(win, {loser, "", "", winner}), title);
  constexpr int kTakenHome = 24533, kBroughtThePlace = 24600;
  std::string gains;
  if (!drops.empty())
    gains = self->IsPlayer ? C::Format(kTakenHome, {Listed(drops)})
                           : C::Format(kBroughtThePlace, {winner, self->ClassPlace()->DisplayName(), Listed(drops)});
  TellFigures(gains);
  // Filled before TellPlayer, since the page it may open is given this battle.
  if (self->IsPlayer)
    for (auto& thing : drops) loot.push_back({thing->tid, thing->count});
  TellPlayer(*self, *enemy);
  // Listeners get the drops while they are not yet handed over.
  Common::Emit(Event::BattleInfoDrop, {Make<JsonArray>(std::vector<Value>(drops.begin(), drops.end())), winner, loser});
  for (auto& thing : drops) HandOver(thing, receiver.Get());
  // Beating people of good name lowers the receiver's own good; if their sum is negative, the
  // stake is too, and his good rises.
  receiver->SetGood(ClampToInt(receiver->Good() - FameAtStake(good, receiver.Get())));
}

void BattleInfo::SettleLoss(Role* self, Role* enemy) {
  const std::string loser = SideName(0), winner = SideName(1);
  // Set whenever the receiver isn't the player himself, which is why the branches below may use it
  // without asking again.
  auto place = self->IsPlayer || !self->InPlayerClass() ? nullptr : self->ClassPlace();
  Ref<Role> receiver = self->IsPlayer ? self : place ? place->PlaceRole().Get() : nullptr;
  if (!receiver) {
    EventLog::Log(News(enemy->InPlayerClass(), EventLog::LogType::Good), C::Format(lose, {winner, "", "", loser}),
                  C::Text(title));
    EventLog::Figures(HealthText());
    return TellPlayer(*self, *enemy);
  }

  // What isn't there can't be left behind.
  const int asked = ClampToInt(int64_t{enemy->Money()} * Common::Rand(19, 1) / 100);
  // The amount asked comes from the winner's money, the limit from the loser's: of 150 asked,
  // someone with 100 pays 100, and someone in debt pays 0.
  const int loss = std::clamp(asked, 0, std::max(0, receiver->Money()));
  if (self->IsPlayer)
    self->SpendMoney(loss);
  else
    place->SpendMoney(loss);
  if (self->IsPlayer) paid = loss;
  TellLine("red", C::Format(lose, {winner, "", "", loser}), title);
  constexpr int kLeftBehind = 24534, kPlaceLeftBehind = 24601;
  // A loss of 0 gives an empty text instead of a line about no money.
  TellFigures(loss < 1         ? ""
              : self->IsPlayer ? C::Format(kLeftBehind, {loss})
                               : C::Format(kPlaceLeftBehind, {place->DisplayName(), loss}));
  TellPlayer(*self, *enemy);

  int64_t good = 0;
  for (size_t side = 1; side < roleIds.size(); ++side)
    for (auto& id : roleIds[side])
      if (auto role = RoleSystem::active->GetRole(id)) good += role->Good();
  // The loser's share is measured against his own side, which is side 0 here too. A third of a
  // stake of 10 is 3, as the division drops the rest.
  const int64_t fame = FameAtStake(good, receiver.Get()) / 3;
  // The absolute value makes a defeat cost fame even when the good of the winners is negative.
  receiver->SetFame(ClampToInt(receiver->Fame() - std::abs(fame)));
}

// --- Between places

namespace {
// Nobody goes on living where nothing is left: who won goes home, and who lost finds a roof that isn't the winner's. ""
// for who lives somewhere else.
std::string NewRoof(const std::string& lost, const std::string& winner) {
  auto game = GameUtil::CurGame();
  if (!game || !game->player || game->PlaceId() != lost) return "";
  // His own place is the first choice, unless it is the very one that was lost; otherwise one of
  // the remaining places is drawn.
  if (const std::string own = game->player->ClassId(); !own.empty() && own != lost) return own;
  Ids roofs = PlaceSystem::active->PlaceIds();
  std::erase_if(roofs, [&](auto& id) { return id == lost || id == winner; });
  return Common::OneOf(roofs);
}
}  // namespace

void BattleInfo::SettlePlaces(Role* self, Role* enemy) {
  // Held by reference, as the loser's place is removed before this ends.
  Ref<Place> attacker = self->ClassPlace(), defender = enemy->ClassPlace();
  if (!attacker || !defender) return;
  const bool ours = self->InPlayerClass(), theirs = enemy->InPlayerClass();
  const std::string from = attacker->DisplayName(), against = defender->DisplayName();
  // The attack failed, which includes a draw: nobody's place falls, and the side that the player
  // belongs to loses people.
  if (winGroup != 0) {
    const std::string failed = C::Format(3788, {from, against});
    if (ours) {
      const std::string people = PeopleText(LosePeople(attacker.Get(), 0.3f, 0.5f));
      TellLine("red", failed, title);
      TellFigures(people);
      return ShowEnd(*defender->PlaceRole(), people.empty() ? failed : failed + "\n" + people);
    }
    // The defenders lose fewer people than failed attackers do. The sign of playerHp is turned, so
    // a change of -30 is passed on as 30 lost.
    if (theirs)
      return RelationSystem::active->TellRaid(from, against, LosePeople(defender.Get(), 0.05f, 0.15f),
                                              ClampToInt(-playerHp));
    return EventLog::News(failed);
  }
  lostPlace = defender->tid;
  // Chosen before either branch removes the place, because it asks whether the player lives there
  // now.
  const std::string roof = NewRoof(lostPlace, attacker->tid);
  if (ours) {
    Plunder(attacker.Get(), defender.Get());
  } else {
    std::string after = roof.empty() ? "" : C::Format(24584, {Place::GetPlaceName(roof)});
    if (playerHp != 0) after += (after.empty() ? "" : "\n") + HealthText();
    // A moment of its own if the player's place fell or he has to move; otherwise the fall of a
    // place is plain news.
    if (theirs || !roof.empty())
      EventLog::Moment("拆", C::Format(24532, {from, against}), after);
    else
      EventLog::News(C::Format(24531, {from, against}));
    PlaceSystem::active->RemovePlace(lostPlace, attacker->tid);
  }
  // Moves him only after the removal; an empty roof means that he stays where he is.
  if (!roof.empty()) GameUtil::CurGame()->SetPlace(roof);
}

// All that can be carried, for the player's place.
void BattleInfo::Plunder(Place* winner, Place* loser) {
  // A local list of things, apart from the battle's own loot, which isn't filled here.
  Things loot;
  int money = 0;
  if (auto held = loser->PlaceRole())
    for (auto& thing : held->GetThingsExcept(ThingType::Building | ThingType::Talent)) {
      if (thing->count < 1) continue;
      if (thing->tid == Counter::Money) money = thing->count;
      auto known = std::find_if(loot.begin(), loot.end(), [&](auto& taken) { return taken->tid == thing->tid; });
      // Things of one kind are put together: 3 and then 4 of the same tid make one entry of 7. The
      // first of a kind is made anew from its tid, and one that can't be made is left out.
      if (known != loot.end()) {
        (*known)->SetCount(GameUtil::AddClamp((*known)->count, thing->count));
      } else if (Ref<Thing> taken = ThingFactory::Create(thing->tid)) {
        taken->SetCount(thing->count);
        loot.push_back(taken);
      }
    }
  // Even a victory costs the attackers people, though a smaller share than a failed raid.
  const int lost = LosePeople(winner, 0.1f, 0.3f);
  auto leader = winner->GetMember(GameUtil::PlayerId);
  const bool led = leader && leader->IsLeader();
  const int base = Place::GoodsBasePrice();
  // Only a player who leads the place earns merit. With a constant of 2, 5000 coins and a base
  // price of 100 it comes to 100; a base of 0 would divide by zero and gives none.
  const int merit =
      led && base > 0
          ? Truncate(C::GlobalFloat(Constant::LootMerit) * static_cast<float>(money) / static_cast<float>(base))
          : 0;
  std::string gains = C::Format(3787, {Listed(loot)});
  if (lost > 0) gains += "\n" + PeopleText(lost);
  if (merit > 0) gains += "\n" + C::Format(4029, {GameUtil::BigNumText(merit, 1, true)});
  if (playerHp != 0) gains += "\n" + HealthText();
  EventLog::Moment("胜", C::Format(24531, {winner->DisplayName(), loser->DisplayName()}), gains);

  // Worked out while the loser still exists, as the next line removes it.
  const int64_t good = TruncateLong(C::GlobalFloat(Constant::BeatenFameShare) * static_cast<double>(loser->Good()));
  PlaceSystem::active->RemovePlace(loser->tid, winner->tid);
  // The loot goes to the store after the removal, which can be done because the list holds new
  // things and not the loser's own.
  if (auto store = winner->PlaceRole())
    for (auto& thing : loot) HandOver(thing, store.Get());
  // Without the player in the lead, the place keeps its good, and neither the count nor the merit
  // changes.
  if (!led) return;
  GameSmall::AddStat("killClass");
  if (merit > 0) leader->AddContri(merit);
  winner->SetGood(ClampToInt(winner->Good() - good));
}
