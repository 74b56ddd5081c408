/*
 * Turns the effect ids of a thing into effects that fire in a battle, and into the text that
 * describes them. ParseList ties an effect to its owner, and EffectTypes reads its types on first
 * use and ties them back, so GetParam can climb from a type to the thing and on to its bearer.
 * Subscribe and Unsubscribe frame one fight: in between, the listeners count how often the effect
 * fired and how much health has to be given back. StateConfig writes the numbers of a type into a
 * copy of a state's row, from which MakeState builds the state.
 */
#include "Game/System/Battle/SkillEffect.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/ThingFactory.h"

namespace {
constexpr int kOneOfThem = 24026;
}  // namespace

// --- An effect

std::vector<Ref<SkillEffect>> SkillEffect::ParseList(const std::string& text, Thing* owner) {
  std::vector<Ref<SkillEffect>> effects;
  for (auto& id : C::Words(text)) {
    effects.push_back(BaseObject::Create<SkillEffect>(id));
    effects.back()->owner = owner;
  }
  return effects;
}

const std::vector<Ref<SkillEffectType>>& SkillEffect::EffectTypes() {
  // Read once and kept, so a later change of the column goes unseen by this effect. The types
  // point back to this object, and GetParam needs that to find the bearer.
  if (!effectTypes) effectTypes = SkillEffectType::ParseList(Column("trigger_effect").ToStr(), this);
  return *effectTypes;
}

int SkillEffect::TriggerChance() { return BaseChance() + (owner ? owner->GetInt("trigger_chance") : 0); }

// Without a chance of its own, and with nothing added by the owner, the effect is certain. Base 0
// and 20 from the owner is a roll of 20 in 100; base 30 and -40 from the owner is still a roll,
// with -10, and not certain.
bool SkillEffect::RollChance() {
  const int chance = TriggerChance();
  return (chance <= 0 && BaseChance() <= 0) || Common::Chance(chance, 100);
}

void SkillEffect::Subscribe() {
  // Health still set aside would be forgotten here, so Unsubscribe has to come before the next
  // Subscribe. Effects of the kinds Attack and Now get no listener; they merely start counting
  // anew.
  triggerCount = healthAside = 0;
  if (TriggerType() == Trigger::Hit) Common::On(Event::RoleHit, {this, &SkillEffect::OnRoleHit});
  if (TriggerType() == Trigger::Hp) Common::On(Event::RoleSetSpBefore, {this, &SkillEffect::OnSetSp});
}

void SkillEffect::Unsubscribe() {
  if (TriggerType() == Trigger::Hit) Common::Off(Event::RoleHit, {this, &SkillEffect::OnRoleHit});
  if (TriggerType() == Trigger::Hp) Common::Off(Event::RoleSetSpBefore, {this, &SkillEffect::OnSetSp});
  // Taken out and zeroed in one step, so a second Unsubscribe gives nothing back. The amount may
  // be negative, which is why the sum is clamped at both ends.
  const int back = std::exchange(healthAside, 0);
  if (Ref<Role> bearer = back && owner ? owner->owner : nullptr)
    bearer->StoreFight(bearer->Sp(), std::clamp(bearer->Hp() + back, 0, bearer->HpMax()), bearer->Fp());
}

void SkillEffect::Fire(Role* role, bool on) {
  if (!on || !MayFire()) return;
  // Counted before the event goes out, so a listener that leads back here already meets the new
  // count and can't pass the limit of trigger_times.
  ++triggerCount;
  Common::Emit(eTrigger, {this, role});
}

// The owner is a thing and its owner the role. A null role matches nobody, and OnSetSp relies on
// that.
bool SkillEffect::IsHeldBy(const Role* role) { return owner && owner->owner && owner->owner == role; }

void SkillEffect::OnRoleHit(Ref<Role>, Ref<Role> target) {
  // The event tells of hits on anybody, so whoever isn't the bearer is sorted out here.
  if (IsHeldBy(target.Get())) Fire(target.Get(), true);
}

// The blow that would take the bearer past the mark costs health alone, and after the fight only what it wounded.
void SkillEffect::OnSetSp(Args& args) {
  auto change = args.size() > 1 ? args[1].To<JsonObject>() : nullptr;
  Ref<Role> role = change ? args[0].To<Role>() : nullptr;
  // Without a change object the role is null as well, and so this line also keeps the next one
  // from reading through a null pointer.
  if (!IsHeldBy(role.Get()) || !MayFire()) return;
  const int left = change->Int("v");
  const float whole = static_cast<float>(role->HpMax()), mark = Column("trigger_param").ToFloat();
  if (whole <= 0) return;
  const float now = static_cast<float>(role->Hp()) / whole * 100, then = static_cast<float>(left) / whole * 100;
  // The mark has to be crossed downwards in this one change: with a mark of 30 and 200 health at
  // most, going from 80 to 50 (40% to 25%) fires, and going from 50 to 20 doesn't. No share above
  // nothing is below a mark of 0, so the second half lets exactly 0 count too.
  if (!(now >= mark && then < mark) && !(mark == 0 && then <= 0 && now > 0)) return;
  const int health = std::max(left, 0);
  // Has to be worked out before StoreFight changes Hp(). With 80 health, a wound of 10 and 50
  // left, 70 - 50 = 20 is set aside, and Unsubscribe brings the bearer back up by these 20.
  healthAside += std::max(role->Hp() - change->Int("wound"), 0) - health;
  role->StoreFight(role->Sp(), health, role->Fp());
  change->Set("v", -1);
  Fire(role.Get(), true);
}

// The texts stand in the order of the enums, so their values serve as offsets: Enemy and All make
// 3977 and 3971. Whoever reorders Side or Range has to move the texts too. An index above 0 means
// a later effect of the same skill, and -1 an owner that isn't a skill.
std::string SkillEffect::TargetText(Range range, Side side, int index) {
  if (range == Range::Event || (range == Range::Attack && side == Side::Self)) return C::Text(3973);
  if (range == Range::Attack && index > 0) return C::Text(4533);
  return C::Text(3977 + static_cast<int>(side)) + C::Text(3968 + static_cast<int>(range));
}

std::string SkillEffect::GetDesc() {
  std::vector<std::string> parts;
  std::string when;
  if (TriggerType() == Trigger::Hit) when = C::Text(4535);
  if (TriggerType() == Trigger::Hp) when = C::Format(4534, {Column("trigger_param")});
  if (const int times = Column("trigger_times").ToInt(); times >= 1) when += C::Format(4536, {times});
  if (!when.empty()) parts.push_back(when);

  auto* skill = dynamic_cast<Skill*>(owner.Get());
  std::string target = TargetText(TargetType(), TargetGroup(), skill ? skill->IndexOfEffect(this) : -1);
  if (TargetRandom()) target += C::Text(3975);
  if (TargetNum() > 1) target += C::Format(3976, {TargetNum()});
  if (TargetNum() == 1 && TargetType() != Range::Attack && TargetType() != Range::Event) target += C::Text(kOneOfThem);
  parts.push_back(C::Format(3974, {target}));

  // The same test as in RollChance, turned round: what is certain says nothing of a chance.
  if (TriggerChance() > 0 || BaseChance() > 0) parts.push_back(C::Format(3990, {TriggerChance()}));
  for (auto& type : EffectTypes()) parts.push_back(type->GetDesc());
  const std::string what = C::Clauses(parts), name = C::IsSet(Column("name").ToStr()) ? DisplayName() : "";
  return name.empty() ? StringUtil::Headline(what)
                      : C::Format(4537, {name, GameUtil::GradeChar(Column("lv").ToInt()), what});
}

// --- One of its types

std::vector<Ref<SkillEffectType>> SkillEffectType::ParseList(const std::string& text, SkillEffect* effect) {
  std::vector<Ref<SkillEffectType>> types;
  for (auto& id : C::Words(text)) {
    types.push_back(BaseObject::Create<SkillEffectType>(id));
    types.back()->skillEffect = effect;
  }
  return types;
}

namespace {
// Index 0 is the bare column: "value_init", then "value_init1", "value_init2".
std::string Numbered(const char* column, int index) { return column + (index < 1 ? "" : std::to_string(index)); }
}  // namespace

bool SkillEffectType::HasParam(int index) { return !Column(Numbered("value_init", index)).ToStr().empty(); }

std::string SkillEffectType::ParamName(int index) { return Column(Numbered("value_name", index)).ToStr(); }

// One that is not given is the same as the one before it.
int SkillEffectType::GetParam(int index) {
  // If value_init and value_init1 are filled, index 3 goes back to 1, and takes the name from
  // there as well. A cell with "0" counts as given; an empty one doesn't.
  while (!HasParam(index)) {
    if (index < 1) {
      Log::Error("effect_type {0} has no value", {tid});
      return 0;
    }
    --index;
  }
  std::string name = ParamName(index);
  if (name.empty()) name = "eff" + std::to_string(std::max(index, 0));
  int64_t value = Column(Numbered("value_init", index)).ToInt();
  Ref<Thing> bearer = skillEffect ? skillEffect->owner : nullptr;
  if (!bearer) return ClampToInt(value);
  if (BaseBattleObject::Has(BaseBattleObject::EffectKeys, name)) value += bearer->GetInt(name + "_ex");
  // Lying unused, the thing adds its own value; worn by somebody, the value of the wearer is added
  // instead, not both.
  if (!bearer->eq || !bearer->owner) return ClampToInt(value + bearer->GetInt(name));
  // Set just while the wearer is asked, so that whoever works out the value can tell for which
  // thing. It is shared by all types, and a GetParam inside this call would leave it null.
  paramSource = bearer;
  value += bearer->owner->GetInt(name);
  paramSource = nullptr;
  return ClampToInt(value);
}

// --- The state that it lays on

Ref<RoleState> SkillEffectType::MakeState() { return As<RoleState>(ThingFactory::Create(Param0(), StateConfig())); }

Ref<JsonObject> SkillEffectType::StateConfig() {
  auto given = Thing::GetConfigData(Param0());
  if (!given) return nullptr;
  // A copy, because the configured row is shared by all who use that state.
  auto row = given->Copy();
  // "atk;10 def;-5" keeps its signs, and what stands behind a number.
  auto fill = [&](const Name& column, int first) {
    if (!HasParam(first)) return;
    if (ParamName(first) == column.text) return row->Set(column, std::to_string(GetParam(first)));
    auto entries = Split(row->Text(column), " ");
    for (size_t i = 0; i < entries.size(); ++i) {
      auto parts = Split(entries[i], ";");
      if (parts.size() < 2) continue;
      // Entry i takes number first + i: with 30 and 12 as numbers 2 and 3, "atk;10 def;-5" becomes
      // "atk;30 def;-12". The negation is done in 64 bits because the smallest int has no positive
      // counterpart.
      const int value = GetParam(first + static_cast<int>(i));
      parts[1] = std::to_string(::Value(parts[1]).ToInt() > 0 ? value : -int64_t{value});
      entries[i] = Join(";", parts);
    }
    row->Set(column, Join(" ", entries));
  };
  fill("param6", 0);
  fill("param3", 2);
  constexpr int kDuration = 9;
  // Asked for outright, since GetParam would fall back to an earlier number and make a duration of
  // it. 2500 becomes 2.5, and 0 becomes 0.001 instead of nothing; what follows the first ";"
  // stays.
  if (HasParam(kDuration)) {
    auto times = Split(row->Text("param2"), ";");
    const int value = GetParam(kDuration);
    if (times.empty()) times.emplace_back();
    times[0] = NumberText(value == 0 ? 0.001f : static_cast<float>(value) / 1000);
    row->Set("param2", Join(";", times));
  }
  return row;
}

int SkillEffectType::KindDigit(int number) {
  // Padding makes the first digit the hundreds: 100 gives 1, and 601 and 900 both give 6.
  const std::string digits = Common::PadLeft(number, 3);
  return std::min(digits[0] - '0', 6);
}

std::string SkillEffectType::GetDesc() {
  auto rate = [this] { return StringUtil::PercentText(Rate(), 1, false); };
  switch (Kind()) {
    case EffectKind::Attack: return C::Format(3980, {rate(), ""});
    case EffectKind::AtkDamage: return C::Format(3980, {rate(), C::Text(4517)});
    case EffectKind::Damage: return C::Format(3980, {rate() + C::Text(4518 + SubType()), C::Text(4517)});
    case EffectKind::Heal: return C::Format(3982, {rate() + C::Text(4518 + SubType())});
    case EffectKind::AddBuffer: {
      // A state is made just to be described; nobody bears it.
      auto state = MakeState();
      if (!state) return "";
      if (auto laid = As<BattleState>(state)) laid->source = this;
      const std::string what = state->GetDesc();
      return C::Format(3983, {state->DisplayName(), what.empty() ? "" : C::Clauses({"", what})});
    }
    case EffectKind::Special: {
      if (SubType() != static_cast<int>(SpecialKind::AddFp)) return "";
      std::vector<std::string> parts;
      if (HasParam(0)) parts.push_back(C::Format(3992, {FixedText(GetParam(0), 1), GetParam(1)}));
      if (HasParam(2)) parts.push_back(C::Format(3993, {FixedText(GetParam(2), 1)}));
      return C::Format(3991, {C::List(parts)});
    }
    default: return BaseObject::GetDesc();
  }
}
