/*
 * Works out whom a skill effect reaches and what it does to them. GetSkillEffectTarget picks the
 * seats, TakeSkillEffect rolls the chance once, and TakeSkillEffectType sends each type on to
 * damage, healing, states or a drain of breath. The On handlers take roles, look up their seats
 * and do nothing for a role without one. Effects that set themselves off are queued by
 * OnSkillEffectTrigger and worked off by RunTriggered, with fired and running keeping that from
 * repeating or nesting.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/Bout.h"

namespace {
// Not every effect has one.
std::string NameOf(BaseObject& effect) { return C::IsSet(effect.Column("name").ToStr()) ? effect.DisplayName() : ""; }
}  // namespace

// --- Whom it reaches

Bout::Seats Bout::Standing(int side) {
  // Keeps the order of seats, on which the choice of the first seat, ties for the nearest and the
  // cut to a number of targets all depend.
  Seats standing;
  for (Seat& seat : seats)
    if (seat.side == side && seat.fighter && !seat.role()->IsDown()) standing.push_back(&seat);
  return standing;
}

// The nearest; the front row covers the back one.
Bout::Seat* Bout::GetEnemyRole(const Seat& of) {
  // Squared distance, with 9 added for the back row. A back seat two rows off in the same column
  // counts 4 + 9 = 13, so a front one three columns and one row away, 9 + 1 = 10, is still nearer.
  auto distance = [&](const Seat* seat) {
    const int x = seat->Column() - of.Column(), y = seat->Row() - of.Row();
    return x * x + y * y + (seat->InBack() ? 9 : 0);
  };
  const Seats enemies = Standing(1 - of.side);
  // Between equals the one that comes first in seats is taken. The null for an empty side has to
  // be handled by the callers.
  auto nearest =
      std::min_element(enemies.begin(), enemies.end(), [&](auto* a, auto* b) { return distance(a) < distance(b); });
  return nearest == enemies.end() ? nullptr : *nearest;
}

Bout::Seats Bout::GetSkillEffectTarget(Seat& of, SkillEffect& effect) {
  using Range = SkillEffect::Range;
  const bool own = effect.TargetGroup() == SkillEffect::Side::Self;
  // Row and column are measured from this seat: the caster for its own side, otherwise the nearest
  // enemy. If there is no enemy, the lambdas below reject everybody.
  Seat* first = own ? &of : GetEnemyRole(of);
  Seats targets = Standing(own ? of.side : 1 - of.side);
  const Range range = effect.TargetType();
  auto keep = [&](auto accepts) { std::erase_if(targets, [&](Seat* seat) { return !accepts(*seat); }); };
  switch (range) {
    case Range::Attack: targets = first ? Seats{first} : Seats(); break;
    case Range::Horizontal: keep([&](Seat& seat) { return first && seat.Row() == first->Row(); }); break;
    case Range::Vertical: keep([&](Seat& seat) { return first && seat.Column() == first->Column(); }); break;
    case Range::All: break;
    // Falls back to the whole side when nobody stands in the back row.
    case Range::Back:
      if (std::any_of(targets.begin(), targets.end(), [](Seat* seat) { return seat->InBack(); }))
        keep([](Seat& seat) { return seat.InBack(); });
      break;
    // Event ends here as well, with no targets; RunTriggered puts in the role that the event was
    // about.
    default: return {};
  }
  // A number below 1 means no limit. Otherwise the surplus is cut off in seat order, or drawn by
  // lot if the effect asks for it.
  const int most = effect.TargetNum(), count = static_cast<int>(targets.size());
  if (most < 1 || count <= most) return targets;
  if (!effect.TargetRandom()) return {targets.begin(), targets.begin() + most};
  Seats drawn;
  for (int i : Common::DrawIndices(count, most)) drawn.push_back(targets[static_cast<size_t>(i)]);
  return drawn;
}

// Deals with a refusal completely, by emitting the event and showing the reason over the target,
// so callers only have to stop.
bool Bout::Accepts(Seat& from, Seat& target, int kind, const std::string& cause) {
  std::string reason = cause;
  if (target.role()->CanTakeEffect(kind, from.role(), 0, reason)) return true;
  Common::Emit(BattleSystem::EVENT_CANT_TAKE_EFF, {from.role(), target.role(), reason});
  Say(target, BattleTextType::Magic, reason);
  return false;
}

// --- What it does there

void Bout::TakeSkillEffect(Seat& from, Seat& target, SkillEffect& effect) {
  // One roll stands for all types of the effect; they aren't rolled for separately.
  if (!effect.RollChance()) return;
  // The fighters are tested before each type, because an earlier one may have removed either of
  // them.
  for (auto& type : effect.EffectTypes())
    if (from.fighter && target.fighter) TakeSkillEffectType(from, target, *type);
}

void Bout::TakeSkillEffectType(Seat& from, Seat& target, SkillEffectType& type) {
  using Kind = SkillEffectType::EffectKind;
  auto bearer = type.skillEffect ? type.skillEffect->owner.Get() : nullptr;
  if (!Accepts(from, target, type.BigType(), bearer ? bearer->tid : "")) return;
  // Rounded down: a rate of 0.25 of 130 is 32.5 and gives 32.
  auto share = [&](int of) { return TruncateLong(std::floor(type.Rate() * static_cast<float>(of))); };
  // Only Damage and Heal ask for this. An unknown subtype gives 0, which makes Recover do nothing.
  auto basis = [&] {
    switch (type.SubType()) {
      case 0: return from.role()->Atk();
      case 1: return target.role()->Sp();
      case 2: return target.fighter->HpMax();
      default: return 0;
    }
  };
  switch (type.Kind()) {
    // Only with "1" can the blow be evaded or blocked; otherwise it goes in as a hit.
    case Kind::Attack: return AttackRoleOnce(from, target, type.Param0() == "1");
    case Kind::AtkDamage: return Damage(from, target, share(from.role()->Atk()));
    case Kind::Damage: return Damage(from, target, share(basis()));
    // The breath cost of 0 makes Recover take the amount as given, at no cost to the caster.
    case Kind::Heal: return Recover(from, target, 1, share(basis()), 0);
    case Kind::AddBuffer: return AddBuffer(target, type);
    case Kind::RemoveThing: return RemoveStates(target, type);
    case Kind::Special:
      if (type.SubType() == static_cast<int>(SkillEffectType::SpecialKind::AddFp)) DrainBreath(from, target, type);
  }
}

// Goes straight to the role without DamageCalc, so defence, critical blows and rebound play no
// part. A negative amount counts as 0, and large ones are cut to fit an int.
void Bout::Damage(Seat& from, Seat& target, int64_t amount) {
  const int damage = GameUtil::CapToInt(std::max<int64_t>(amount, 0), false);
  from.role()->Hit(target.role(), damage);
  SayNumber(target, BattleTextType::Magic, damage);
  RunTriggered();
}

void Bout::AddBuffer(Seat& target, SkillEffectType& type) {
  Ref<SkillEffectType> source(&type);
  // The callback holds its own Ref, so the type stays alive for as long as the callback does.
  auto begin = [source](Args& args) {
    if (auto state = args[0].To<BattleState>()) state->source = source;
  };
  if (!target.role()->AddState(type.MakeState(), {this, begin})) return;
  target.role()->SetPowerDirty(true);
  target.fighter->Changed();
  Tell(Moment::Kind::State, nullptr, &target);
}

// Those that it names, by id or from one kind to another; all of them when it names none.
void Bout::RemoveStates(Seat& target, SkillEffectType& type) {
  const Ids ids = C::Words(type.Param0());
  const auto kinds = C::Numbers<int>(type.Param1());
  bool any = false;
  for (auto& state : target.role()->GetActiveStates()) {
    const int kind = state->KindCode();
    // Kinds form an inclusive range from the first number to the last: 3 and 5 also cover 4. Ids
    // on the next line add to that range rather than narrowing it.
    const bool meant = kinds.empty() ? ids.empty() : kind >= kinds.front() && kind <= kinds.back();
    if (!meant && !Contains(ids, state->tid)) continue;
    state->End();
    any = true;
  }
  if (!any) return;
  target.fighter->Changed();
  Say(target, BattleTextType::Magic, NameOf(type));
}

// What a skill without effects leaves.
void Bout::TakeSkillState(Seat& from, Seat& target, Skill& skill) {
  if (!skill.CheckHit(target.role())) return Say(target, BattleTextType::Evd);
  // The hit is tested before UseOn, so an evaded skill leaves nothing. If no RoleState comes of
  // it, nothing is told.
  if (!As<RoleState>(skill.UseOn(target.role()))) return;
  target.fighter->Changed();
  Tell(Moment::Kind::State, &from, &target);
}

// Takes breath from somebody; value 0 also stretches what the caster can hold, up to value 1 above its ceiling.
void Bout::DrainBreath(Seat& from, Seat& target, SkillEffectType& type) {
  // The caster is whoever owns the skill behind the effect, found through the type and not through
  // the seat.
  Ref<Role> caster = type.skillEffect && type.skillEffect->owner ? type.skillEffect->owner->owner : nullptr;
  Ref<Role> loser = target.role();
  if (!caster) return;
  const float stretch = type.HasParam(0) ? type.Rate() : 0;
  // There are two hurdles: the roll of hit against evasion, then a comparison of the caster's
  // breath with twice the loser's. The 2LL keeps the doubling from overflowing an int.
  const bool missed = DamageCalc::RollByRatio(caster.Get(), loser.Get()) ||
                      !BattleSystem::active->CompareFp(caster->Fp(), 2LL * loser->Fp(), stretch > 0 ? 0.4f : 0.6f);
  if (missed) return Say(target, BattleTextType::Evd);

  auto move = [&](int64_t amount, const char* gains) {
    // Only what fits under the caster's ceiling moves, and the rest stays with the loser: at 90 of
    // 100, an amount of 25 moves 10.
    const int moved = ClampToInt(std::min<int64_t>(amount, int64_t{caster->FpMax()} - caster->Fp()));
    if (moved < 1) return 0;
    loser->SetFp(loser->Fp() - moved);
    caster->SetFp(caster->Fp() + moved);
    Say(from, BattleTextType::Heal, BaseBattleObject::GetPropName(gains) + " " + ShortNumber(moved, true));
    Say(target, BattleTextType::Hit, BaseBattleObject::GetPropName("fp") + " " + ShortNumber(-moved));
    return moved;
  };
  if (stretch > 0) {
    // A stretch of 0.25 against 400 breath asks for 100. With a limit of 1000, value 1 at 50 and a
    // ceiling now at 1020, there is room for 30, so 30 it is.
    const int64_t room = int64_t{type.GetParam(1)} + caster->FpLimit() - caster->FpMax();
    const int64_t more = std::min(TruncateLong(stretch * static_cast<float>(loser->Fp())), room);
    if (more >= 1) {
      // The ceiling has to rise first, or move might find no room under it.
      caster->SetFpMax(ClampToInt(caster->FpMax() + more));
      if (int moved = move(more, "fpmax")) Common::Emit(Event::RoleFpAdd, {caster->id, loser->id, moved, caster});
    }
  }
  // Value 2 is a percentage of what the loser has left after the first move: 25 of 480 takes 120,
  // if the caster can hold it.
  if (type.HasParam(2))
    move(TruncateLong(static_cast<float>(type.GetParam(2)) / 100 * static_cast<float>(loser->Fp())), "fp");
  from.fighter->Changed();
}

// --- What sets itself off

void Bout::OnSkillEffectTrigger(Ref<SkillEffect> effect, Ref<Role> on) {
  // Each effect goes off once until the queue has run dry, so effects that set each other off
  // can't go round for ever.
  if (!effect || Contains(fired, effect.Get())) return;
  fired.push_back(effect.Get());
  triggered.push_back({effect, on});
}

void Bout::RunTriggered() {
  // The effects run below can strike or damage and so come back here. Such a call returns at once,
  // and the loop already running picks up whatever was added.
  if (running) return;
  running = true;
  while (!triggered.empty()) {
    // Taken out of the queue before it works, because its effects may add to the queue.
    const Triggered next = std::move(triggered.front());
    triggered.pop_front();
    Thing* bearer = next.effect->owner.Get();
    Seat* from = SeatOf(bearer ? bearer->owner.Get() : nullptr);
    if (!from) continue;
    Say(*from, BattleTextType::Magic, NameOf(*next.effect));
    Seats targets = GetSkillEffectTarget(*from, *next.effect);
    if (next.effect->TargetType() == SkillEffect::Range::Event)
      if (Seat* target = SeatOf(next.role.Get())) targets = {target};
    const Ref<Role> holder = from->role();
    const int health = holder->Hp();
    for (Seat* target : targets) TakeSkillEffect(*from, *target, *next.effect);
    // Notes the change of health that the effect itself caused in its holder: from 80 to 95 takes
    // 15 off healthAside, and a loss adds to it.
    if (next.effect->TriggerType() == SkillEffect::Trigger::Hp) next.effect->healthAside -= holder->Hp() - health;
  }
  fired.clear();
  running = false;
}

// States work on, for whoever laid them on.
void Bout::OnTakeSkillEffects(Ref<Role> by, Ref<Role> on, Ref<JsonArray> effects) {
  Seat *from = SeatOf(by.Get()), *to = SeatOf(on.Get());
  if (from && to && effects)
    for (auto& effect : *effects)
      if (from->fighter && to->fighter) TakeSkillEffect(*from, *to, *effect.To<SkillEffect>());
}

// Types come without their effect's roll, so no chance is tested here, but Accepts still is.
void Bout::OnTakeSkillEffectTypes(Ref<Role> by, Ref<Role> on, Ref<JsonArray> types) {
  Seat *from = SeatOf(by.Get()), *to = SeatOf(on.Get());
  if (from && to && types)
    for (auto& type : *types)
      if (from->fighter && to->fighter) TakeSkillEffectType(*from, *to, *type.To<SkillEffectType>());
}

// "Health -120": what a state works. The next blow reckons with it.
void Bout::OnStateProp(Ref<RoleState> state, const std::vector<std::string>& texts) {
  Seat* seat = state ? SeatOf(state->owner.Get()) : nullptr;
  if (!seat) return;
  const std::string health = BaseBattleObject::GetPropName("hp") + " ";
  for (const std::string& text : texts) {
    // Splits at the sign, so the part before it has to match the name with its trailing space.
    // Other properties aren't shown, yet still lead to the refresh below.
    const size_t at = text.find_first_of("+-");
    if (text.substr(0, at) == health)
      Say(*seat, text[at] == '+' ? BattleTextType::Heal : BattleTextType::Hit, text.substr(at));
  }
  seat->fighter->Changed();
  Tell(Moment::Kind::State, nullptr, seat);
}

void Bout::OnStateDontAdd(Ref<RoleState> state, const std::string& refused) {
  if (Seat* seat = state ? SeatOf(state->owner.Get()) : nullptr)
    Say(*seat, BattleTextType::Heal, C::Format(3994, {Thing::GetShowName(refused)}));
}

// Some end with the blow that they are for, while it is being reckoned.
void Bout::OnStateDie(Ref<RoleState> state) {
  // Only told, without calling Changed as OnStateProp does: CalcDamage holds references to the
  // fighter's values while it reckons the blow.
  if (Seat* seat = state ? SeatOf(state->owner.Get()) : nullptr) Tell(Moment::Kind::State, nullptr, seat);
}
