/*
 * Takes a role through its fights, from the appointment to the single blow. AppointFight checks
 * and stores an appointment, FightAppointment marks it as fought, and Fight hands both roles to
 * the battle system. In battle, Hit passes damage on to TakeDamage, while CanAct and CanTakeEffect
 * say what states and forbids still allow. EndBattle then clears those forbids and the active
 * states. Adding or removing an appointment marks the role for saving and emits RoleSetAppoint.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/DamageCalc.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

// A pet may fight at any age. Other roles must be at least 18 and also count as adult in their
// config row.
bool Role::MayFight() {
  if (IsPlayer) return IsAdult();
  return IsPet() || (age >= 18 && ConfigRowUtil::IsAdult(ConfigRow()));
}

// Appointed fights.

std::string Role::AppointFight(const std::string& opponentId, int round, Role* opponent) {
  // A caller who has the opponent at hand passes it and saves the lookup. The result is the reason
  // for a refusal, and an empty text means the appointment was made.
  if (!opponent) opponent = RoleSystem::active->GetRole(opponentId);
  if (!opponent) return C::Text(3821);
  if (!MayFight() || !opponent->MayFight()) return C::Text(24000);
  if (Mind() < FightAppoint::NeedPower(opponent, round)) return C::Text(2010);
  // Only the same opponent in the same round is a duplicate; a second appointment with him for
  // another round is allowed.
  if (FindFightAppoint(opponentId, round)) return C::Text(2011);
  auto appoint = Make<FightAppoint>(opponentId, round, opponent, GameUtil::CurGame()->round);
  appoints.push_back(appoint);
  needSave = true;
  EmitAppoint(appoint.Get());
  return "";
}

std::string Role::AppointFight(Role* opponent, int round) { return AppointFight(opponent->id, round, opponent); }

Found<FightAppoint> Role::FindFightAppoint(const std::string& opponentId, int round) {
  for (auto& appoint : appoints)
    if (appoint->tid == opponentId && appoint->round == round) return appoint.Get();
  return nullptr;
}

std::vector<Ref<FightAppoint>> Role::GetFightAppoints(int round) {
  // Works on a copy, so a caller can go through the result while fights add or remove
  // appointments. The appointments themselves are shared, not copied.
  auto list = appoints;
  std::erase_if(list, [round](auto& appoint) { return appoint->round != round; });
  return list;
}

std::vector<Ref<FightAppoint>> Role::GetFightAppointsExcept(int round) {
  auto list = appoints;
  std::erase_if(list, [round](auto& appoint) { return appoint->round == round; });
  return list;
}

std::vector<Ref<FightAppoint>> Role::FightsToCome() {
  auto fights = appoints;
  // Leaves out what has been fought and whatever no longer has an opponent.
  std::erase_if(fights, [](auto& fight) { return fight->fighted || !fight->Opponent(); });
  // Appointments for any round come first, and each group keeps its order: round 5, any, round 3
  // becomes any, 5, 3.
  std::ranges::stable_partition(fights, [](auto& fight) { return fight->round == FightAppoint::AnyRound; });
  return fights;
}

void Role::RemoveFightAppoint(const std::string& opponentId, int round) {
  const std::string id = opponentId;  // it may be that of an appointment
  // If nothing matched, the role is neither marked for saving nor is an event sent.
  if (!std::erase_if(appoints, [&](auto& appoint) { return appoint->tid == id && appoint->round == round; })) return;
  needSave = true;
  // Null tells the listeners that an appointment went away, where AppointFight sends the new one.
  EmitAppoint(nullptr);
}

// Beginning with the last, who is the weakest or the least known: so the effort is enough for more of them.
void Role::AppointFights(const std::vector<Ref<Role>>& opponents) {
  std::vector<std::string> names;
  // The index is tested before it is lowered, so three opponents are visited as 2, 1, 0 and an
  // empty list not at all.
  for (size_t i = opponents.size(); i--;)
    if (AppointFight(opponents[i].Get(), FightAppoint::AnyRound).empty()) names.push_back(opponents[i]->DisplayName());
  if (!names.empty()) EventLog::Tell(EventLog::LogType::Log, C::Format(2003, {C::List(names)}), C::Text(2004));
}

// A fight may end another one that was due, or its opponent. Nobody hits a man who lies on the ground: whoever is left
// then waits until the player comes again.
void Role::FightDueAppointments() {
  OnOnePage("the appointed fights", [this] {
    auto due = [this] {
      auto appoints = GetFightAppoints(FightAppoint::AnyRound);
      std::erase_if(appoints, [](auto& appoint) { return !appoint->IsDue(); });
      return appoints;
    };
    constexpr int kTheyWait = 24594;
    auto left = due();
    // The list is fetched anew after each fight, because a fight can change what is due. The count
    // from the start bounds the loop: with three due at first, there are at most three fights.
    for (size_t n = left.size(); n > 0 && !left.empty(); --n, left = due()) {
      const int outcome = FightAppointment(left[0].Get(), nullptr, 0, 2006, 2008, 2007);
      // EndBattle lifts a player's sp from 0 to 1, so a test for 0 alone would miss that he is
      // down.
      if (outcome != 0 && sp <= 1 && !due().empty()) return EventLog::News(C::Text(kTheyWait));
    }
  });
}

void Role::EmitAppoint(FightAppoint* appoint) { Common::Emit(Event::RoleSetAppoint, {appoint, this}); }

int Role::FightAppointment(FightAppoint* appoint, GameCallback callback, int type, int win, int lose, int title) {
  // The removal below may drop the last other reference, and appoint is still read until then.
  Ref<FightAppoint> keep(appoint);
  Ref<Role> opponent = appoint->Opponent();
  // Marked before the fight begins, so FightsToCome no longer offers it while the battle runs.
  appoint->fighted = needSave = true;
  if (opponent) opponent->SetFought(true);
  lastOpponent = opponent.Get();
  // Only an appointment for any round is removed. One for a fixed round stays in the list, marked
  // as fought.
  if (appoint->round == FightAppoint::AnyRound) RemoveFightAppoint(appoint->tid, FightAppoint::AnyRound);
  return Fight(opponent.Get(), std::move(callback), type, win, lose, title);
}

void Role::SetFought(bool value) {
  if (value == fought) return;
  fought = value;
  SetChanged(true);
}

// A fight now.

int Role::Fight(Role* opponent, GameCallback callback, int type, int win, int lose, int title) {
  // Remains the result if there is no opponent, or if begin is cut short before it assigns the
  // winner.
  int winner = BattleSystem::Undecided;
  if (!opponent) return winner;
  // Captures the arguments and winner by reference, so it must have run before Fight returns and
  // must not be stored for later.
  auto begin = [&] {
    const BattleInfo::Params params{{"win", win}, {"lose", lose}, {"title", title}, {"type", type}};
    winner =
        BattleSystem::active->StartBattle(callback, Make<BattleInfo>(params, std::vector<Ref<Role>>{this, opponent}));
  };
  if (callback)
    Guarded(begin, "a fight");
  else
    OnOnePage("a fight", begin);
  return winner;
}

int Role::Fight(const std::string& opponentId, GameCallback callback, int type, int win, int lose, int title) {
  return Fight(RoleSystem::active->GetRole(opponentId), std::move(callback), type, win, lose, title);
}

void Role::EndBattle() {
  // Only the player is lifted to at least 1 in both values and reported; any other role may stay
  // at 0. The battle state is cleared for everybody.
  if (IsPlayer) {
    hp = std::max(hp, 1);
    sp = std::max(sp, 1);
    Touch();
    Common::Emit(Event::RoleSetHp, {this});
    Common::Emit(Event::RoleSetFp, {this});
  }
  ClearBattleState();
}

void Role::ClearBattleState() {
  for (auto& state : GetActiveStates()) state->End();
  kindForbids.clear();
  keyForbids.Clear();
  stateForbids.Clear();
  damageRatio = 1;
  mustHit = false;
}

// Blows.

void Role::Hit(Role* target, int damage) {
  target->TakeDamage(damage);
  Common::Emit(Event::RoleHit, {this, target, damage});
}

void Role::Hit(Role* target, const DamageData& damage) {
  const DamageData dealt = damage;  // the next calculation uses the record again
  Hit(target, dealt.damage);
  // Comes after the blow has landed. The drained amount is added in full to both hp and sp, and
  // the saturating sum keeps a huge drain from overflowing.
  if (dealt.drain > 0) {
    SetHp(Common::SaturatingAdd(hp, dealt.drain));
    SetSp(Common::SaturatingAdd(sp, dealt.drain));
  }
  if (dealt.drainFp > 0) SetFp(Common::SaturatingAdd(fp, dealt.drainFp));
}

void Role::TakeDamage(int damage) {
  // Even a blow of 0 or less costs 1 sp. The full damage goes to sp and a third of it to hp: with
  // sp 10, hp 20 and damage 15, sp falls to 0 and hp to 15. Damage below 3 leaves hp alone.
  damage = std::max(damage, 1);
  const int left = std::max(sp - damage, 0), wound = damage / 3;
  // Asked before either value changes, so a refusal leaves the role exactly as it was.
  if (!AllowsSp(left, wound)) return;
  sp = left;
  hp = std::max(hp - wound, 0);
  Touch();
}

void Role::AttackWithThing(Role* target, Thing* thing) {
  const std::string title = C::Text(3224);
  // Both are used until the end of the page, and what happens on it may let go of other references
  // to them.
  Ref<Role> keepTarget(target);
  Ref<Thing> keepThing(thing);
  auto offend = [&](int amount) {
    // The same amount that was told is taken from the target's feeling. The attacker also loses a
    // share of the target's good name: with 200 and a share of 0.25, that is 50.
    RelationSystem::AddFeel(target->tid, tid, -amount);
    const float share = C::GlobalFloat(Constant::AmbushFameLoss);
    SetGood(ClampToInt(good - TruncateLong(static_cast<float>(target->Good()) * share)));
  };
  auto tell = [&](int amount) {
    EventLog::Tell(EventLog::LogType::Good, C::Format(3227, {thing->DisplayName(), target->DisplayName()}), title);
    EventLog::Figures(C::Format(24592, {target->DisplayName(), -amount}));
  };
  OnOnePage("an attack", [&] {
    Ref<Object> result;
    if (auto* special = dynamic_cast<SkillSpecial*>(thing)) {
      if (special->CanUse()) {
        const int amount = Common::Rand(300, 1000);
        // Told and resented before the hit is checked, so a miss costs the feeling too.
        tell(amount);
        offend(amount);
        special->Use(this);
        // Must follow Use, so that any cooldown set there is wiped out and the skill is ready
        // again.
        special->Cooldown = 0;
        if (special->CheckHit(target)) result = special->UseOn(target);
      } else {
        return EventLog::Refuse(C::Format(4371, {thing->DisplayName()}));
      }
    } else if (auto* weapon = dynamic_cast<Equipment*>(thing)) {
      // The upper bound grows with quality: quality 3 gives a range from 200 to 550.
      const int amount = Common::Rand(200, weapon->Quality() * 100 + 250);
      tell(amount);
      result = ThrowHideWeapon(target, weapon, nullptr);
      offend(amount);
    }
    // A miss and a thing that is neither a special skill nor equipment both end without a result,
    // and so without the RoleAttack event.
    if (result)
      Common::Emit(Event::RoleAttack, {this, target, thing, result});
    else
      EventLog::Tell(EventLog::LogType::Bad, C::Text(3232), title);
  });
}

// A technique for it decides how well a thrown weapon flies; without one, the weapon itself.
Ref<RoleState> Role::ThrowHideWeapon(Role* enemy, Equipment* weapon, SkillSpecial* skill) {
  if (!weapon) weapon = GetEquipment(Equipment::HideWeapon);
  if (!weapon) return nullptr;
  // A skill that is passed in skips the hit check altogether; only the choice made here is tested.
  if (!skill) {
    Ref<SkillSpecial> best;
    // The technique with the highest hit value is taken, and on a tie the first one found.
    for (auto& special : ThingsOf<SkillSpecial>())
      if (special->Param4() == SpecialKind::HideWeapon && (!best || special->HideWeaponHit() > best->HideWeaponHit()))
        best = special;
    // The roll on the weapon alone is negated: when it succeeds, the throw misses.
    const bool meets =
        best ? best->CheckHideWeaponHit(enemy) : !DamageCalc::RollByRatio(weapon->Param6(), enemy->Evd());
    if (!meets) return nullptr;
  }
  return weapon->Throw(enemy);
}

Ref<RoleState> Role::AddStateToEnemy(Role* enemy, Skill* skill) {
  Ref<RoleState> state = enemy->AddStateById(SkillSpecial::PointStateId);
  if (!state) return nullptr;
  EventLog::Log(enemy->IsPlayer ? EventLog::LogType::Bad : EventLog::LogType::Good,
                C::Format(3620, {enemy->DisplayName(), state->DisplayName()}), C::Text(3621));
  // The skill shapes the state after it has been added, and only then is the enemy's power marked
  // for recalculation, so it includes both changes.
  if (skill) skill->ApplyToState(enemy, state.Get());
  enemy->SetPowerDirty(true);
  return state;
}

// What a battle asks.

std::string Role::SpecialSkillId() {
  auto skill = As<SkillSpecial>(Ref<Thing>(GetSkill(SkillKind::Special)));
  // A special skill of any other kind counts as none here and gives an empty id.
  return skill && skill->Param4() == SpecialKind::None ? skill->tid : "";
}

bool Role::CanAct() {
  const auto states = GetActiveStates();
  // Without active states this is true, while a single state that forbids action is enough to stop
  // the role.
  return std::all_of(states.begin(), states.end(), [](auto& state) { return state->AllowsAction(); });
}

bool Role::CanTakeEffect(int kind, Role* from, int number, std::string& text) {
  constexpr int attack = 0, healing = 1, harm = 3;
  // The text goes in as the id of the cause and comes back as the reason for a refusal. It is
  // emptied at once, so a refusal without a reason leaves it blank.
  const std::string cause = std::exchange(text, "");
  // Whoever is down can still be healed; anything else is refused without a reason.
  if (IsDown() && kind != healing) return false;
  if (keyForbids.Has(std::to_string(kind))) {
    // With several kinds forbidden the text is a general one. With a single one, only attack and
    // harm are named, and other kinds are refused without a text.
    if (keyForbids.Size() > 1)
      text = C::Text(4521);
    else if (kind == harm || kind == attack)
      text = C::Text(4522) + C::Text(kind == harm ? 4523 : 4524);
    return false;
  }
  if (!stateForbids.Has(cause)) return true;
  text = C::Text(4522) + GetShowName(cause);
  return false;
}

bool Role::IsPlayerControlled() {
  constexpr int family = RoleFeel::Lover | RoleFeel::Relative;
  // The relation is a set of flags, and one of lover or relative is enough. Without a relation
  // system only the player himself counts.
  return IsPlayer ||
         (RelationSystem::active && RelationSystem::active->GetSpecialRelation(GameUtil::PlayerId, tid) & family);
}

bool Role::IsAutoBattle() {
  auto account = App::Data();
  // Roles outside the player's control always fight by themselves. For his own the account
  // decides, and without an account they wait for orders.
  return !IsPlayerControlled() || (account && account->AutoBattle());
}
