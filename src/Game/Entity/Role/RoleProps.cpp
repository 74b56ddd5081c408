/*
 * Reads, sums and changes a role's properties by key, and keeps its power up to date. GetInt is
 * PropValue plus the personal deviation; PropValue starts from GetPropValue and adds what element,
 * passes, things, skills, title and pet give. AddProp goes the other way and hands a key to its
 * setter, or to SetProp if it has none. Changes only mark the power as dirty; CalcPower weighs it
 * again when asked, and outside a battle lets hpMax grow with it.
 */
#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Talent.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// PropValue looks a key up in FightKeys and uses the index here, so both lists must keep the same
// order and length.
constexpr std::array<Name, 18> boosts{"atk_p",     "def_p",   "hit_p", "evd_p",    "blk_p",   "crit_p",
                                      "critdef_p", "asp_p",   "iq_p",  "fpuse_p",  "fpmax_p", "fplimit_p",
                                      "fpatk_p",   "fpout_p", "air_p", "fpmake_p", "iq_fo_p", "iq_dao_p"};
// The change is cut to the int range first, so adding a can't overflow 64 bits.
int Sum(int a, int64_t b) { return ClampToInt(std::clamp<int64_t>(b, kMinInt, kMaxInt) + a); }
}  // namespace

// Reading.

int Role::GetPropValue(const Name& key, int def) {
  using Reader = int (*)(Role&);
  // Built on the first call and kept for the whole run. The lambdas capture nothing, which lets
  // them be plain function pointers that get the role as an argument.
  static const auto& readers = *[] {
    auto* all = new OrderedMap<Reader>;
    auto add = [all](std::initializer_list<Name> names, Reader reader) {
      for (const Name& name : names) (*all)[name] = reader;
    };
    add({"hp", "health", "h"}, [](Role& r) { return r.hp; });
    add({"hpmax"}, [](Role& r) { return r.hpMax; });
    add({"sp"}, [](Role& r) { return r.sp; });
    add({"fp"}, [](Role& r) { return r.fp; });
    add({"fpp"}, [](Role& r) { return r.fpPos; });
    add({"fpn"}, [](Role& r) { return r.fpNeg; });
    add({"fit"}, [](Role& r) { return r.HpPercent(); });
    add({"lv"}, [](Role& r) { return r.level; });
    add({"maxlv"}, [](Role& r) { return r.MaxLv(); });
    add({"exp"}, [](Role& r) { return r.Exp(); });
    add({"star"}, [](Role& r) { return r.star; });
    add({"age", "a"}, [](Role& r) { return r.age; });
    add({"life", "l"}, [](Role& r) { return r.life; });
    add({"good", "g"}, [](Role& r) { return r.good; });
    add({"fame"}, [](Role& r) { return r.Fame(); });
    add({"money", "m"}, [](Role& r) { return r.Money(); });
    // Reading this can change the role: Mind rolls the year's value if there is none yet.
    // initPower below is likewise fixed by its first reading.
    add({"mind"}, [](Role& r) { return ClampToInt(r.Mind()); });
    add({"sex"}, [](Role& r) { return static_cast<int>(r.Sex()); });
    add({"initPower", "i"}, [](Role& r) { return r.InitPower(); });
    add({"p", "power"}, [](Role& r) { return r.Power(); });
    add({"quality"}, [](Role& r) { return r.Quality(); });
    add({"contri"}, [](Role& r) {
      auto member = r.Membership();
      return member ? member->Contri() : 0;
    });
    add({"soul"}, [](Role&) { return InheritSystem::active ? InheritSystem::active->SoulValue() : 0; });
    return all;
  }();
  auto* reader = readers.Find(key);
  return reader ? (*reader)(*this) : Thing::GetPropValue(key, def);
}

int Role::GetInt(const Name& key) {
  int value = PropValue(key);
  const int* deviation = propDeviation.Find(key);
  return deviation ? GameUtil::CapToInt(static_cast<int64_t>(value) + *deviation, false) : value;
}

int Role::PropValue(const Name& key) {
  int64_t sum = GetPropValue(key, 0);
  const int fight = IndexOf(FightKeys, key);  // only those have a boost or come from the element
  if (auto element = fight >= 0 ? ElementConfig() : nullptr)
    if (int value = element->Value(key, static_cast<float>(level), star))
      sum += TruncateLong(static_cast<float>(value) * FiveElementsTalentValue());
  sum += PassProp(key);
  sum += ThingsPropValue(key);
  sum += SkillPoolsPropValue(key);
  if (title > 0)
    if (auto worn = As<::Title>(CurrentTitleData()); worn && worn->EffectType() == TitleEffectType::Prop)
      if (worn->EffectProp == key.text) sum += worn->EffectValue;
  // The pet's share stands under the same key with "p_" in front, such as "p_atk" for "atk".
  if (IsPlayer)
    if (auto pet = TeamPet()) sum += pet->GetInt("p_" + std::string(key.text));
  // Boosts are in thousandths: 200 with a boost of 250 becomes 250. The boost is collected by this
  // same method, so things and passes can give it as well. A boost key must not stand in FightKeys
  // itself, or a boost would look for its own boost. Negative boosts are ignored here.
  if (int boost = fight >= 0 ? PropValue(boosts[fight]) : 0; boost > 0) sum = ClampToInt(sum) * (boost + 1000LL) / 1000;
  return GameUtil::CapToInt(sum, false);
}

int Role::PassProp(const Name& key) {
  int64_t sum = 0;
  for (auto& [id, pass] : passes.Each()) sum += pass->GetInt(key);
  return ClampToInt(sum);
}

int Role::ThingsPropValue(const Name& key) {
  int64_t sum = 0;
  bool isClass = IsClass();
  for (auto& [id, thing] : things.Each()) {
    // Counters such as money are the most frequent things, and hardly ever have a property.
    if (!thing->eq || (thing->type == ThingType::Special && !thing->DiffersFromConfig())) continue;
    int64_t value = thing->GetInt(key);
    // A sect shares what it owns among its people.
    if (isClass && thing->type != ThingType::Skill) value = count < 1 ? 0 : value * thing->count / count;
    sum += value;
  }
  return ClampToInt(sum);
}

void Role::SetProp(const Name& key, int value) {
  Thing::SetProp(key, value);
  Touch();
}

void Role::Touch() {
  needSave = true;
  rested = false;
}

int Role::GetPropDeviation(const Name& key, int def) {
  const int* deviation = propDeviation.Find(key);
  return deviation ? *deviation : def;
}

int Role::AtkPercent() {
  int atk = PropValue("atk");
  if (!atk) return 0;
  float percent = static_cast<float>(GetPropDeviation("atk")) * 100 / static_cast<float>(atk);
  // A deviation of 30 on an atk of 200 is 15. The bounds are those of the roll in
  // RollPropDeviation.
  return std::clamp(Truncate(RoundEven(percent)), -40, 20);
}

// Power.

int Role::CalcPower() {
  if (!powerDirty) return power;
  // Cleared before the work, because CalcHpMax below asks for Power again, and a mark still set
  // could lead back into the weighing.
  powerDirty = false;
  power = WeighPower();
  if (!BattleSystem::DuringBattle()) SetHpMax(CalcHpMax());  // health stays, what a battle adds doesn't
  return power;
}

// Whoever is made stronger for a battle has more breath in it than he can hold. That is no strength of his own.
int Role::WeighPower() {
  double weight = Thing::CalcPower() + static_cast<double>(C::Global("fp")) * std::min(fp, FpMax());
  int capped = GameUtil::CapToInt(TruncateLong(weight), true);
  return capped < 0 ? 1 : capped;
}

void Role::SetPowerDirty(bool on) {
  if (!on) {
    powerDirty = false;
    return;
  }
  Touch();  // what feeds the power is always something that is saved
  // Goes up the chain of leaders, since a follower's change may count for them. A role already
  // marked stops the walk, which is also what ends a circle of leaders. The mark is set before the
  // event, so a listener who asks for the power gets it weighed anew.
  for (Ref<Role> role = this; role && !role->powerDirty;) {
    role->powerDirty = true;
    Common::Emit(Event::RoleSetPower, {role});
    bool follows = !role->leaderId.empty() && RoleSystem::active;
    role = follows ? RoleSystem::active->GetRoleCreated(role->leaderId) : nullptr;
  }
}

int Role::InitPower() {
  // -1 means not taken yet; the power at the first question is kept from then on.
  if (initPower == -1) {
    initPower = Power();
    needSave = true;
  }
  return initPower;
}

void Role::SetInitPower(int value) {
  if (value == initPower) return;
  initPower = value;
  needSave = true;
  RollPropDeviation();
}

void Role::RollPropDeviation() {
  // 61 steps from -40 up reach 20.
  int64_t percent = RollOfYear("form", 61, -40);
  // Taken from PropValue, which leaves out the deviation, so a second roll replaces the first and
  // doesn't build on it. -10 percent of 250 is -25.
  for (const Name& key : BaseKeys) SetPropDeviation(key, GameUtil::CapToInt(percent * PropValue(key) / 100, false));
  SetPowerDirty(true);
}

// A zero is removed, not stored, so GetPropDeviation answers with its default for it.
void Role::SetPropDeviation(const Name& key, int value) {
  if (value)
    propDeviation[key] = value;
  else
    propDeviation.Remove(key);
  SetChanged(true);
}

void Role::SetPropRatio(float value) {
  if (value == propRatio) return;
  propRatio = value;
  Common::Emit(Event::RoleSetPropRatio, {this});
  SetPowerDirty(true);
}

void Role::DoublePropRatio() {
  // Must come before the ratio is changed, as the 100 percent are taken of the power at this
  // moment.
  AddProp(PropSource::CheckFeel, 0, "p", 100, true);
  SetPropRatio(propRatio * 2);
}

// Counts the doublings: a ratio of 4 is 2, and 0.5 is -1.
int Role::PropRatioLevel() { return propRatio == 1 ? 0 : Truncate(RoundEven(std::log2(propRatio))); }

int Role::AddPowerPoints(int64_t amount, PropSource source, int sourceId) {
  int before = Power();
  // asp and iq get nothing while energy gets a share, which makes one less than the base
  // properties.
  constexpr int shares = BasePropCount - 1;
  auto give = [&](const Name& weighedAs, const std::string& key) {
    double weight = C::Global(weighedAs);
    if (weight == 0) return;  // it counts nothing, so no amount of it would do
    // The weight says how much power a point is worth. With 6 shares and a weight of 2, an amount
    // of 1200 gives 100 points.
    double points = std::trunc(static_cast<double>(amount) / weight / shares);
    // PropValue will apply the boost to these points, so it is taken out beforehand: with a boost
    // of 250, 100 points become 80, which count as 100 again. At -1000 the divisor would be 0.
    if (int boost = GetInt(key + "_p"); boost && boost != -1000)
      points = std::trunc(points / ((boost + 1000) / 1000.0));
    AddProp(source, sourceId, key, GameUtil::CapToInt(TruncateLong(points), true), false);
  };
  for (const Name& key : BaseKeys)
    if (key.text != "asp" && key.text != "iq") give(key, std::string(key.text));
  int breath = FpMax();
  give("fp", "fpmax");
  // Fills in as much energy as the ceiling has grown, because WeighPower counts the energy present
  // and not the ceiling.
  SetFp(Sum(fp, static_cast<int64_t>(FpMax()) - breath));
  SetPowerDirty(true);
  // The gain is measured, as cutting off and caps can make it differ from the amount.
  return ClampToInt(static_cast<int64_t>(Power()) - before);
}

// Returns the change that was asked for, after percent is turned into points, even if a setter cut
// it down. Only for power is it the measured gain.
int64_t Role::AddProp(PropSource source, int sourceId, const std::string& key, int64_t amount, bool percent) {
  if (percent) amount = ShareOf(source, key, amount);
  using Adder = void (*)(Role&, int64_t);
  static const auto& adders = *new OrderedMap<Adder>([] {
    OrderedMap<Adder> all;
    all["hp"] = [](Role& r, int64_t n) { r.SetHp(Sum(r.hp, n)); };
    all["health"] = all.Get("hp");
    all["sp"] = [](Role& r, int64_t n) { r.SetSp(Sum(r.sp, n)); };
    all["fp"] = [](Role& r, int64_t n) { r.SetFp(Sum(r.fp, n)); };
    all["fpmax"] = [](Role& r, int64_t n) { r.SetFpMax(Sum(r.FpMax(), n)); };
    all["fplimit"] = [](Role& r, int64_t n) { r.SetFpLimit(Sum(r.FpLimit(), n)); };
    all["fpp"] = [](Role& r, int64_t n) { r.SetFpp(Sum(r.fpPos, n)); };
    all["fpn"] = [](Role& r, int64_t n) { r.SetFpn(Sum(r.fpNeg, n)); };
    all["lv"] = [](Role& r, int64_t n) { r.SetLv(Sum(r.level, n)); };
    all["exp"] = [](Role& r, int64_t n) { r.SetExp(Sum(r.Exp(), n)); };
    all["pot"] = [](Role& r, int64_t n) { r.SetPot(Sum(r.Pot(), n)); };
    all["star"] = [](Role& r, int64_t n) { r.SetStar(Sum(r.star, n)); };
    all["age"] = [](Role& r, int64_t n) { r.SetAge(Sum(r.age, n)); };
    all["life"] = [](Role& r, int64_t n) { r.SetLife(Sum(r.life, n)); };
    all["good"] = [](Role& r, int64_t n) { r.SetGood(Sum(r.good, n)); };
    all["fame"] = [](Role& r, int64_t n) { r.SetFame(Sum(r.Fame(), n)); };
    all["sex"] = [](Role& r, int64_t n) { r.SetSex(ClampToInt(n)); };  // not a change but the new one
    // The sign is turned in 64 bits, where the lowest int has a positive counterpart.
    all["money"] = [](Role& r, int64_t n) { n > 0 ? r.AddMoney(ClampToInt(n)) : r.SpendMoney(ClampToInt(-n)); };
    all["mind"] = [](Role& r, int64_t n) { r.MoveMind(n); };
    all["initPower"] = [](Role& r, int64_t n) { r.SetInitPower(Sum(r.InitPower(), n)); };
    all["contri"] = [](Role& r, int64_t n) {
      if (auto member = r.Membership()) member->SetContri(Sum(member->Contri(), n));
    };
    all["soul"] = [](Role&, int64_t n) {
      if (auto souls = InheritSystem::active.Get()) souls->SetSoulValue(Sum(souls->SoulValue(), n));
    };
    return all;
  }());
  if (auto* add = adders.Find(key))
    (*add)(*this, amount);
  else if (key == "p" || key == "power")
    amount = AddPowerPoints(amount, source, sourceId);
  else
    SetProp(key, GameUtil::CapToInt(static_cast<int64_t>(GetProp(key)) + ClampToInt(amount), true));
  if (amount && Has(BaseKeys, key)) SetPowerDirty(true);
  return amount;
}

int64_t Role::ShareOf(PropSource source, const std::string& key, int64_t percent) {
  std::string of = key;
  // Outside of events a percentage of hp, sp or fp refers to the maximum. With an hp of 40 out of
  // 200, 10 percent is 20, but 4 for an event.
  if (source != PropSource::Event) of = key == "hp" || key == "sp" ? "hpmax" : key == "fp" ? "fpmax" : key;
  int64_t whole = GetInt(of);
  percent = ClampToInt(percent);
  int boost = GetInt(key + "_p");
  if (!boost || boost == -1000) return whole * percent / 100;
  // Of what the role has without the boost.
  float plain = static_cast<float>(whole) / (static_cast<float>(boost + 1000) / 1000);
  // 300 with a boost of 500 is 200 without it, and 10 percent of that is 20. Boosted again it
  // makes 30, the 10 percent of 300 that were meant.
  return TruncateLong(plain * static_cast<float>(percent) / 100);
}

// Other rates, and the element.

float Role::IqFactor() { return std::max(0.1f, 1 - static_cast<float>(Iq()) * 0.000001f); }
// As Iq goes from 0 to 900,000, IqFactor falls from 1 to its floor of 0.1, and this rises from 1
// to 1.45.
float Role::IqFactor2() { return 1.5f - 0.5f * IqFactor(); }

int Role::Element() {
  auto talent = GetTalent(TalentKind::FiveElements);
  return talent ? talent->Element() : 0;
}

Found<FiveElementsConfig> Role::ElementConfig() {
  if (!FiveElementsSystem::active) return nullptr;
  return FiveElementsSystem::active->GetConfig(Element());
}

std::string Role::MainProp() {
  auto config = ElementConfig();
  return config ? config->MainProp() : "";
}

float Role::MainPropFactor() { return C::GlobalFloat(Constant::PartnerPropertyShare); }
