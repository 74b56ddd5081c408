/*
 * Plays one seat's turn in a battle, from deciding who picks the move to telling what the blow
 * did. Act either spends the turn on an opening special or lets DrawSkills fill seat.trick and
 * seat.next. It then acts at once or leaves the seat in chooser, where Choose takes it up later.
 * Skills branch into their effects or into a state, while plain attacks pass through Accepts and
 * end in AttackRoleOnce. Tell and Say record each step as it happens.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/Bout.h"

// --- Whose choice it is

void Bout::Act(Seat& seat) {
  Role& role = *seat.role();
  if (role.IsDown() || !role.CanAct()) return;
  // The flag is set only once the role is able to act, so a seat that is down or held on its first
  // turn keeps its opening for later. The opening replaces the ordinary turn, even when the
  // special turns out not to be usable.
  if (!std::exchange(seat.opened, true))
    if (const std::string id = OpeningSpecial(seat); !id.empty()) {
      auto skill = As<Skill>(Ref<Thing>(role.FindThingByTid(id)));
      if (!skill) return;
      skill->Cooldown = 0;
      if (skill->CanUse()) UseSkill(seat, skill);
      return;
    }
  DrawSkills(seat);
  // Nothing happens yet for a player who is to choose: the seat stays in chooser until Choose is
  // called. Without a usable skill he isn't asked, and the seat acts by itself.
  if (!unattended && !role.IsAutoBattle() && seat.side == PlayerSide() && HasUsableSkill(seat))
    chooser = &seat;
  else
    ActByItself(seat);
}

// Somebody of a name does so only from the first seat that is taken, others only as their own leader.
std::string Bout::OpeningSpecial(const Seat& seat) {
  Role& role = *seat.role();
  if (role.IsUnique()) {
    // Standing leaves out the fallen, so the right to open passes to the next seat in order when
    // the first one goes down.
    const Seats side = Standing(seat.side);
    if (!side.empty() && side[0] != &seat) return "";
  } else if (role.TeamLeader() != &role) {
    return "";
  }
  return role.SpecialSkillId();
}

namespace {
bool IsReady(const Ref<Skill>& skill) { return skill->AiUsesInBattle() && skill->CanUse(); }

// A pressure point, or something thrown.
SkillSpecial* AsTrick(const Ref<Skill>& skill) {
  auto* special = dynamic_cast<SkillSpecial*>(skill.Get());
  return special && special->IsAttackKind() ? special : nullptr;
}
}  // namespace

// Looks at every skill without rolling for tricks, so it can be true while DrawSkills has left
// both trick and next empty.
bool Bout::HasUsableSkill(const Seat& seat) { return std::any_of(seat.skills.begin(), seat.skills.end(), IsReady); }

// A trick comes as often as its owner wants it to, whatever else is ready.
void Bout::DrawSkills(Seat& seat) {
  // Both are drawn afresh each turn. Rolling stops at the first trick that succeeds, so tricks
  // earlier in the seat's order are favoured; the first other ready skill becomes next, without a
  // roll.
  seat.trick = seat.next = nullptr;
  for (auto& skill : seat.skills) {
    if (!IsReady(skill)) continue;
    if (auto* trick = AsTrick(skill)) {
      if (!seat.trick && Common::Chance(trick->UseRatio(), 1)) seat.trick = skill;
    } else if (!seat.next) {
      seat.next = skill;
    }
  }
}

void Bout::ActByItself(Seat& seat) {
  // A trick doesn't use up the turn; the main skill or a plain attack still follows it.
  if (seat.trick) UseSkill(seat, seat.trick);
  Strike(seat);
}

void Bout::Strike(Seat& seat) {
  if (seat.next && IsReady(seat.next))  // a trick may have taken the breath for it
    UseSkill(seat, seat.next);
  else if (seat.role()->CanUseSkills())
    AttackNearest(seat);
}

// The order of the list is part of the contract, since Choose builds it again and picks from it by
// index.
std::vector<Bout::Choice> Bout::Choices() {
  std::vector<Choice> choices;
  if (!chooser) return choices;
  Role& role = *chooser->role();
  const Ref<Skill>& likely = chooser->trick ? chooser->trick : chooser->next;
  for (auto& skill : chooser->skills) {
    // The share of the cooldown still to run: 3 left of 12 gives 0.25. A skill without a cooldown
    // gives 0, which also avoids dividing by zero.
    const float rest = skill->UseCd();
    choices.push_back({Choice::Kind::Skill, skill->DisplayName(), skill,
                       rest > 0 ? std::clamp(skill->Cooldown / rest, 0.0f, 1.0f) : 0, IsReady(skill), skill == likely});
  }
  if (Ref<Equipment> weapon = role.GetEquipment(Equipment::HideWeapon); weapon && !role.IsSkillForbidden(weapon->tid))
    choices.push_back({Choice::Kind::Weapon, weapon->DisplayName(), weapon});
  choices.push_back({Choice::Kind::Breath, C::Text(3480)});
  if (role.CanUseSkills()) choices.push_back({Choice::Kind::Attack, C::Text(3377), nullptr, 0, true, !likely});
  return choices;
}

// Anything that is not there leaves it to him.
void Bout::Choose(size_t index) {
  if (!chooser || over) return;
  const auto choices = Choices();
  Seat& seat = *chooser;
  // An unusable choice changes nothing; chooser stays set, so another can still be made.
  if (index < choices.size() && !choices[index].usable) return;
  // Cleared only after Choices has run and the seat is taken, because Choices returns an empty
  // list without a chooser.
  chooser = nullptr;
  if (index >= choices.size()) {
    ActByItself(seat);
  } else {
    const Choice& choice = choices[index];
    switch (choice.kind) {
      case Choice::Kind::Skill: {
        Ref<Skill> skill = As<Skill>(choice.thing);
        UseSkill(seat, skill);
        // The same rule as in ActByItself: a chosen trick is followed by the ordinary strike.
        if (AsTrick(skill)) Strike(seat);
        break;
      }
      case Choice::Kind::Weapon: ThrowThing(seat, choice.thing); break;
      case Choice::Kind::Breath: Recover(seat, seat, 1, 0, -1); break;
      case Choice::Kind::Attack: AttackNearest(seat); break;
    }
  }
  EndTurn();
}

// --- Skills

void Bout::UseSkill(Seat& seat, const Ref<Skill>& skill) {
  seat.gauge = 0;
  Moment& turn = Tell(Moment::Kind::Turn, &seat, &seat);
  turn.thing = skill;
  turn.text = skill->DisplayName();
  if (frame) frame->AddSkill(*seat.fighter, skill.Get());
  skill->Use(seat.role());
  // A skill with effects goes wholly through them; the state below is only for skills that have
  // none.
  if (!skill->GetEffects().empty()) return UseSkillEffects(seat, *skill);

  Seats targets;
  if (auto reach = skill->GetUseTarget())
    targets = GetSkillEffectTarget(seat, *reach);
  else if (Seat* enemy = GetEnemyRole(seat))
    targets.push_back(enemy);
  for (Seat* target : targets) {
    Tell(Moment::Kind::Flight, &seat, target).thing = skill;
    TakeSkillState(seat, *target, *skill);
  }
}

// Some work at once. The others go along with the blow, to all whom the first of them reaches.
void Bout::UseSkillEffects(Seat& seat, Skill& skill) {
  // Effects of kind Now work while the list is being read, each on its own targets. Those of kind
  // Attack are held back until all the Now effects are done, and the ranges of all but the first
  // are ignored.
  std::vector<Ref<SkillEffect>> blow;
  for (auto& effect : skill.GetEffects()) {
    if (effect->TriggerType() == SkillEffect::Trigger::Attack) blow.push_back(effect);
    if (effect->TriggerType() != SkillEffect::Trigger::Now) continue;
    for (Seat* target : GetSkillEffectTarget(seat, *effect)) TakeSkillEffect(seat, *target, *effect);
  }
  if (blow.empty()) return;
  for (Seat* target : GetSkillEffectTarget(seat, *blow[0])) {
    const Role* role = target->role();
    // The targets were listed before the first of them was struck, and what one blow sets off may
    // bring down another or remove the striker, so both are tested again each time.
    if (!role || target->role()->IsDown() || !seat.fighter) continue;
    Tell(Moment::Kind::Flight, &seat, target).thing = &skill;
    for (auto& effect : blow) TakeSkillEffect(seat, *target, *effect);
  }
}

void Bout::ThrowThing(Seat& seat, const Ref<Thing>& thing) {
  seat.gauge = 0;
  Moment& turn = Tell(Moment::Kind::Turn, &seat, &seat);
  turn.thing = thing;
  turn.text = thing->DisplayName();
  Seat* enemy = GetEnemyRole(seat);
  auto* weapon = dynamic_cast<Equipment*>(thing.Get());
  if (!enemy || !weapon) return;
  Tell(Moment::Kind::Flight, &seat, enemy).thing = thing;
  if (seat.role()->ThrowHideWeapon(enemy->role(), weapon, nullptr)) {
    enemy->fighter->Changed();
    Tell(Moment::Kind::State, &seat, enemy);
  } else {
    Say(*enemy, BattleTextType::Evd);
  }
}

// --- Plain blows

void Bout::AttackNearest(Seat& seat) {
  Seat* enemy = GetEnemyRole(seat);
  if (!enemy) return;
  Tell(Moment::Kind::Turn, &seat, &seat);
  // An automatic fighter first turns breath into stamina, but only below half: with a maximum of
  // 200 it does so under 100. Breath spent here is no longer there for the blow that follows.
  if (unattended || seat.role()->IsAutoBattle()) Recover(seat, seat, 0.5f, 0, -1);
  Tell(Moment::Kind::Flight, &seat, enemy);
  AttackNormal(seat, *enemy);
}

// TakeSkillEffectType asks Accepts itself and calls AttackRoleOnce directly, so a target is asked
// once either way.
void Bout::AttackNormal(Seat& seat, Seat& target) {
  if (Accepts(seat, target, 0, "")) AttackRoleOnce(seat, target, true);
}

void Bout::AttackRoleOnce(Seat& seat, Seat& target, bool rollOutcome) {
  if (!target.fighter || target.role()->IsDown()) return;
  const Blow blow = seat.fighter->Strike(*target.fighter, rollOutcome);
  if (frame) frame->Add(*seat.fighter, *target.fighter, blow);
  // Counted before the outcome is looked at, so evaded and blocked blows count too. The round is
  // the highest count that any seat has reached.
  round = std::max(round, ++seat.blows);
  if (!blow.Landed())
    return Say(target, blow.outcome == DamageOutcome::Blk ? BattleTextType::Blk : BattleTextType::Evd);

  Tell(Moment::Kind::Hurt, &seat, &target);
  SayNumber(target, blow.critMul > 1 ? BattleTextType::Crit : BattleTextType::Hit, blow.lost);
  if (blow.data.rebound > 0) {
    Tell(Moment::Kind::Hurt, &target, &seat);
    Say(seat, BattleTextType::Hit, C::Text(3995) + ShortNumber(blow.lostBack));
  }
  if (blow.data.drain > 0) Say(seat, BattleTextType::Heal, C::Text(4527) + ShortNumber(blow.data.drain, true));
  if (blow.data.drainFp > 0) Say(seat, BattleTextType::Magic, C::Text(4528) + ShortNumber(blow.data.drainFp, true));
  // Fighter::Strike has already dealt the damage. Effects that were queued meanwhile run only now,
  // after the blow itself has been told.
  RunTriggered();
}

// Health and stamina back: `amount`, or what so much breath is worth, -1 for as much as is missing.
void Bout::Recover(Seat& by, Seat& target, float ratio, int64_t amount, int fpCost) {
  const int whole = target.fighter->HpMax(), sp = target.role()->Sp();
  // Does nothing unless stamina is below this share of the maximum, so a ratio of 1 still stops at
  // full stamina.
  if (static_cast<float>(whole) * ratio <= static_cast<float>(sp)) return;
  if (fpCost != 0) {
    const float factor = C::GlobalFloat(Constant::HealthPerBreath);
    if (factor <= 0) return;
    // With a maximum of 200, stamina 120 and a factor of 2, the missing 80 would take 40 breath.
    // If only 30 is left, 30 is spent and 60 comes back. A cost of 0 skips this and uses the given
    // amount.
    if (fpCost == -1) fpCost = Truncate(static_cast<float>(whole - sp) / factor);
    fpCost = std::min(fpCost, by.role()->Fp());
    amount = Truncate(factor * static_cast<float>(fpCost));
  }
  if (amount <= 0) return;
  target.fighter->Regain(amount);
  by.fighter->SpendFp(fpCost);
  SayNumber(target, BattleTextType::Heal, amount);
}
