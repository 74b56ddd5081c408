// The kinds of BattleState. A new one is a class here and a line in BattleState::Make.
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/SkillEffect.h"

namespace {
constexpr int kWorks = 3012;

// Changes properties, at once and at every interval; all of it is undone at the end.
class Weakened : public BattleState {
  void ApplyBattleEffect() override { ApplyEffects(C::Words(StartEffect(), ' '), true, kWorks); }
  void RemoveBattleEffect() override { Undo(); }
  void Tick() override { ApplyEffects(C::Words(Effect(), ' '), true, kWorks); }

 protected:
  // A clause is written only for the part that has effects, so a state without a start effect
  // speaks of its interval alone.
  std::string EffectDesc() override {
    std::vector<std::string> lines;
    if (auto start = EffectTexts(StartEffect()); !start.empty()) lines.push_back(C::Format(3985, {C::List(start)}));
    if (auto ticks = EffectTexts(Effect()); !ticks.empty())
      lines.push_back(C::Format(3984, {TickInterval(), C::List(ticks)}));
    return C::Clauses(lines);
  }
};

// Property changes work here as in Weakened, so one state can stun and weaken together.
class Stunned : public Weakened {
  bool AllowsAction() override { return false; }
  std::string EffectDesc() override {
    const std::string props = Weakened::EffectDesc();
    return props.empty() ? C::Text(3986) : C::Clauses({C::Text(3986), props});
  }
};

// Forbids kinds of actions.
class Silenced : public BattleState {
  void ApplyBattleEffect() override { Forbid(true); }
  void RemoveBattleEffect() override { Forbid(false); }
  void Forbid(bool on) {
    // Read from the column both times, so the kinds released at the end are the same that were
    // forbidden at the beginning.
    for (auto& kind : Split(Effect().ToStr(), ";")) owner->SetActionForbid(on, Value(kind).ToInt());
  }
};

// Keeps things off: those listed at its beginning, and those whose kind lies between two.
class Closed : public BattleState {
  void OnOwnerSet() override {
    Ref<Closed> keep(this);
    // Listening starts before the base class does its work, so things that arrive meanwhile are
    // already kept off. Purge then clears out what the role had before. The owner is checked
    // again, since the state may have lost him in between.
    if (owner) Common::On(Event::RoleAddThing, {this, &Closed::OnRoleAddThing});
    BattleState::OnOwnerSet();
    if (owner) Purge();
  }
  void OnDispose() override {
    BattleState::OnDispose();
    Common::Off(Event::RoleAddThing, {this, &Closed::OnRoleAddThing});
  }
  void OnRoleAddThing(Ref<Role> role, const std::string& thing, int count) {
    if (!role || role != owner || !IsForbiddenThing(thing)) return;
    role->addCancelled = true;
    Common::Emit(Event::RoleStateDontAdd, {this, thing, count});
  }
  bool IsForbiddenThing(const std::string& id) {
    if (Contains(C::Words(StartEffect()), id)) return true;
    // Without a range only the listed ids count. Roles are never judged by their kind.
    if (!C::IsSet(Effect().ToStr()) || Thing::GetTypeOfId(id) == ThingType::Role) return false;
    const auto range = C::Fields(Effect(), ';');
    // At this point there may be only an id and no thing, so the kind is read from a sample.
    const int code = ThingFactory::Sample(id)->KindCode();
    // Both ends belong to the range: "40;45" forbids 40 to 45. A single "40" serves as its own
    // upper end and forbids just that kind.
    return code >= range.Int(0) && code <= range.Int(1, range.Int(0));
  }
  void Purge() {
    // Held in a Ref of its own, because removing things may take this state away and clear `owner`
    // in the middle of the loop.
    Ref<Role> role = owner;
    for (auto& thing : role->GetThings()) {
      if (!IsForbiddenThing(thing->tid)) continue;
      const int count = thing->count;
      role->RemoveThing(thing->tid, count);
      Common::Emit(Event::RoleStateDontAdd, {this, thing->tid, count});
    }
  }
};

// Brings effects of skills of its own.
class Haunted : public BattleState {
  void Tick() override {
    // Everything hangs on the effect that laid this state on. Without it, or outside a battle, a
    // tick does nothing.
    auto type = As<SkillEffectType>(source);
    if (!type || !type->skillEffect || !BattleSystem::active) return;
    Ref<Role> from = type->skillEffect->owner ? type->skillEffect->owner->owner : nullptr, to = owner;
    // Unlike in the other states, both columns work at every tick: "param3" holds effect types
    // that count as part of the original skill effect, "param6" whole skill effects. They strike
    // the owner in the name of the role behind the original skill.
    auto types = SkillEffectType::ParseList(Effect().ToStr(), type->skillEffect.Get());
    auto effects = SkillEffect::ParseList(StartEffect().ToStr(), this);
    if (!types.empty()) BattleSystem::active->TakeSkillEffectTypesRole(from.Get(), to.Get(), types);
    if (!effects.empty()) BattleSystem::active->TakeSkillEffectsRole(from.Get(), to.Get(), effects);
  }
  std::string EffectDesc() override {
    const std::string effect = Effect().ToStr();
    if (!C::IsSet(effect)) return "";
    auto type = As<SkillEffectType>(source);
    std::vector<std::string> texts;
    for (auto& one : SkillEffectType::ParseList(effect, type ? type->skillEffect.Get() : nullptr))
      texts.push_back(one->Kind() == SkillEffectType::EffectKind::AddBuffer  // perhaps this one again
                          ? Thing::GetShowName(one->Param0())
                          : one->GetDesc());
    return C::Format(3984, {TickInterval(), C::List(texts)});
  }
};

// Lets kinds of effects, and states by id, pass by.
class Immune : public BattleState {
  // "param3" holds the kinds and "param6" the states by id. What is retained here must be released
  // below from the same two lists.
  void ApplyBattleEffect() override {
    if (auto kinds = C::Words(Effect()); !kinds.empty()) owner->RetainKeyForbids(kinds);
    if (auto states = C::Words(StartEffect()); !states.empty()) owner->RetainForbids(states);
  }
  void RemoveBattleEffect() override {
    if (auto kinds = C::Words(Effect()); !kinds.empty()) owner->ReleaseActionForbids(kinds);
    if (auto states = C::Words(StartEffect()); !states.empty()) owner->ReleaseThingForbids(states);
  }
};

// The next blow is stronger by so many percent, or it meets for certain; then it ends.
class Focused : public BattleState {
  bool Strikes() { return C::IsSet(Effect().ToStr()); }
  bool Hits() { return C::IsSet(StartEffect().ToStr()); }
  void ApplyBattleEffect() override {
    if (Strikes()) {
      // 150 in the column makes the ratio 1.5; the end sets it back to 1.
      owner->damageRatio = Effect().ToFloat() / 100;
      Common::On(Event::MustCrit, {this, &Focused::OnBlow});
    }
    if (Hits()) {
      // Only a value of 1 makes the blow certain to meet.
      owner->mustHit = StartEffect().ToInt() == 1;
      Common::On(Event::MustHit, {this, &Focused::OnBlow});
    }
  }
  void RemoveBattleEffect() override {
    if (Strikes()) owner->damageRatio = 1;
    if (Hits()) owner->mustHit = false;
    Common::Off(Event::MustCrit, {this, &Focused::OnBlow});
    Common::Off(Event::MustHit, {this, &Focused::OnBlow});
  }
  void OnBlow(Ref<Role> attacker) {
    // The event reports the blows of every fighter, and only one by the owner ends the state.
    // Ending leads through OnEnd to RemoveBattleEffect, which takes both listeners off.
    if (attacker && attacker == owner) End();
  }
  std::string EffectDesc() override {
    return Strikes() ? C::Format(4525, {StringUtil::PercentText(Effect().ToFloat() / 100, 0, false)}) : C::Text(4526);
  }
};
}  // namespace

// An effect without a class gets the plain BattleState, which changes nothing but still runs its
// time. The leading `::` is needed because plain Make would mean this method itself.
Ref<BattleState> BattleState::Make(BattleEffect effect) {
  switch (effect) {
    case BattleEffect::Prop: return ::Make<Weakened>();
    case BattleEffect::Stun: return ::Make<Stunned>();
    case BattleEffect::Silent: return ::Make<Silenced>();
    case BattleEffect::DontAddThing: return ::Make<Closed>();
    case BattleEffect::SkillEffect: return ::Make<Haunted>();
    case BattleEffect::Immune: return ::Make<Immune>();
    case BattleEffect::NextMust: return ::Make<Focused>();
    default: return ::Make<BattleState>();
  }
}
