#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Talent.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Common/GameBase.h"

namespace {
constexpr std::array<Name, 18> boosts{"atk_p",     "def_p",   "hit_p", "evd_p",    "blk_p",   "crit_p",
                                      "critdef_p", "asp_p",   "iq_p",  "fpuse_p",  "fpmax_p", "fplimit_p",
                                      "fpatk_p",   "fpout_p", "air_p", "fpmake_p", "iq_fo_p", "iq_dao_p"};
int Sum(int a, int64_t b) { return ClampToInt(std::clamp<int64_t>(b, kMinInt, kMaxInt) + a); }

void EndLife(const char* reason) {
  if (GameBase::active) GameBase::active->GameOver(reason);
}
}  // namespace

// Reading.

int Role::GetPropValue(const Name& key, int def) {
  using Reader = int (*)(Role&);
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
  if (IsPlayer)
    if (auto pet = TeamPet()) sum += pet->GetInt("p_" + std::string(key.text));
  if (int boost = fight >= 0 ? PropValue(boosts[fight]) : 0; boost > 0) sum = ClampToInt(sum) * (boost + 1000LL) / 1000;
  return GameUtil::CapToInt(sum, false);
}

int Role::PassProp(const Name& key) {
  int64_t sum = 0;
  for (auto [id, pass] : passes.Each()) sum += pass->GetInt(key);
  return ClampToInt(sum);
}

int Role::ThingsPropValue(const Name& key) {
  int64_t sum = 0;
  bool isClass = IsClass();
  for (auto [id, thing] : things.Each()) {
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
  return std::clamp(Truncate(RoundEven(percent)), -40, 20);
}

// Power.

int Role::CalcPower() {
  if (!powerDirty) return power;
  powerDirty = false;
  power = WeighPower();
  SetHpMax(CalcHpMax());
  return power;
}

int Role::WeighPower() {
  double weight = Thing::CalcPower() + static_cast<double>(C::Global("fp")) * fp;
  int capped = GameUtil::CapToInt(TruncateLong(weight), true);
  return capped < 0 ? 1 : capped;
}

void Role::SetPowerDirty(bool on) {
  if (!on) {
    powerDirty = false;
    return;
  }
  Touch();  // what feeds the power is always something that is saved
  for (Ref<Role> role = this; role && !role->powerDirty;) {
    role->powerDirty = true;
    Common::Emit(Event::RoleSetPower, {role});
    bool follows = !role->leaderId.empty() && RoleSystem::active;
    role = follows ? RoleSystem::active->GetRoleCreated(role->leaderId) : nullptr;
  }
}

int Role::InitPower() {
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
  int64_t percent = RollOfYear("form", 61, -40);
  for (const Name& key : BaseKeys) SetPropDeviation(key, GameUtil::CapToInt(percent * PropValue(key) / 100, false));
  SetPowerDirty(true);
}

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
  AddProp(PropSource::CheckFeel, 0, "p", 100, true);
  SetPropRatio(propRatio * 2);
}

int Role::PropRatioLevel() { return propRatio == 1 ? 0 : Truncate(RoundEven(std::log2(propRatio))); }

int Role::AddPowerPoints(int64_t amount, PropSource source, int sourceId) {
  int before = Power();
  constexpr int shares = BasePropCount - 1;
  auto give = [&](const Name& weighedAs, const std::string& key) {
    double weight = C::Global(weighedAs);
    if (weight == 0) return;  // it counts nothing, so no amount of it would do
    double points = std::trunc(static_cast<double>(amount) / weight / shares);
    if (int boost = GetInt(key + "_p"); boost && boost != -1000)
      points = std::trunc(points / ((boost + 1000) / 1000.0));
    AddProp(source, sourceId, key, GameUtil::CapToInt(TruncateLong(points), true), false);
  };
  for (const Name& key : BaseKeys)
    if (key.text != "asp" && key.text != "iq") give(key, std::string(key.text));
  int breath = FpMax();
  give("fp", "fpmax");
  SetFp(Sum(fp, static_cast<int64_t>(FpMax()) - breath));
  SetPowerDirty(true);
  return ClampToInt(static_cast<int64_t>(Power()) - before);
}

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
  if (source != PropSource::Event) of = key == "hp" || key == "sp" ? "hpmax" : key == "fp" ? "fpmax" : key;
  int64_t whole = GetInt(of);
  percent = ClampToInt(percent);
  int boost = GetInt(key + "_p");
  if (!boost || boost == -1000) return whole * percent / 100;
  // Of what the role has without the boost.
  float plain = static_cast<float>(whole) / (static_cast<float>(boost + 1000) / 1000);
  return TruncateLong(plain * static_cast<float>(percent) / 100);
}

// Life.

void Role::SetHp(int value) {
  value = std::max(std::min(value, hpMax), 0);
  if (value == hp) return;
  hp = value;
  Touch();
  if (!BattleSystem::DuringBattle()) {
    Common::Emit(Event::RoleSetHp, {this});
    if (hp < 1 && IsPlayer) EndLife("hp");
  }
  if (sp > hp) SetSp(hp);
}

void Role::SetHpMax(int value) {
  if (value <= hpMax) return;
  int gain = value - hpMax;
  hpMax = value;
  Common::Emit(Event::RoleSetHpMax, {this});
  SetHp(hp + gain);
  SetSp(Sum(sp, gain));
}

int Role::CalcHpMax() {
  int64_t byBreath = TruncateLong(C::GlobalFloat(Constant::HealthPerBreath) * static_cast<float>(FpMax()));
  int64_t byPower = TruncateLong(C::GlobalFloat(Constant::HealthPerPower) * static_cast<float>(Power()));
  return static_cast<int>(std::clamp<int64_t>(byBreath + byPower, 0, HpMaxCap));
}

int Role::HpPercent() { return hpMax ? static_cast<int>(hp * 100LL / hpMax) : 0; }
int Role::SpPercent() { return hpMax ? static_cast<int>(sp * 100LL / hpMax) : 0; }
float Role::HpRate() { return hpMax ? static_cast<float>(hp) / static_cast<float>(hpMax) : 0; }

// In a battle, states may refuse a change. Their answer can set the sp of others, so the record is put back as it was.
bool Role::AllowsSp(int value) {
  if (!BattleSystem::DuringBattle() || !BattleSystem::active) return true;
  auto& shared = BattleSystem::active->eventParam;
  if (!shared) shared = Make<JsonObject>();
  Ref<JsonObject> record = shared;
  Value outer = record->Get("v");
  record->Set("v", value);
  Common::Emit(Event::RoleSetSpBefore, {this, record});
  const bool allowed = record->Get("v") == Value(value);
  record->Set("v", outer);
  return allowed;
}

void Role::SetSp(int value) {
  value = std::min(value, hp);
  if (value == sp || !AllowsSp(value)) return;
  sp = value;
  Touch();
  Common::Emit(Event::RoleSetSp, {this});
}

void Role::SetAge(int value) {
  value = std::max(value, 0);
  if (value == age) return;
  age = value;
  needSave = true;
  SetHpMax(CalcHpMax());
  Common::Emit(Event::RoleSetAge, {this});
  if (IsPlayer && age >= life) EndLife("age");
}

void Role::SetLife(int value) {
  if (value == life) return;
  life = value;
  needSave = true;
  Common::Emit(Event::RoleSetAge, {this});
  if (IsPlayer && age >= life) EndLife("age");
}

void Role::SetGood(int value) {
  value = std::max(value, -kMaxInt);  // so that fame can be as great
  if (value == good) return;
  good = value;
  needSave = true;
  Common::Emit(Event::RoleSetGood, {this});
}

void Role::SetFame(int value) {
  value = std::max(value, 0);
  if (value != Fame()) SetGood(good < 0 ? -value : value);
}

// Levels and stars.

void Role::SetLv(int value) {
  if (value == level) return;
  level = value;
  SetPowerDirty(true);
  Common::Emit(Event::RoleSetLv, {this, level});
}

void Role::SetStar(int value) {
  if (value == star) return;
  star = value;
  SetPowerDirty(true);
  Common::Emit(Event::RoleSetStar, {this, star});
  SDKSystem::Stat(StatKind::Event, {"star" + std::to_string(star)});
}

int Role::LvLimit() { return C::GlobalInt(Constant::LevelMost); }
int Role::MaxStar() { return C::GlobalInt(Constant::StarMost); }
int Role::MaxLv() { return StarColumn("max_lv"); }
int Role::MaxSkillStar() { return StarColumn("max_skill_star"); }
int Role::StarPower() { return StarColumn("power"); }

int Role::StarColumn(const Name& column) {
  if (star > MaxStar()) return 0;
  auto row = C::Table("role_star", std::to_string(star));
  return row ? row->Int(column) : 0;
}

int Role::NextLvExp() {
  if (level >= LvLimit()) return 1;
  float need = Calc3::StepValue(level + 2, star, C::GlobalFloat(Constant::ExperienceTop), 10, 40);
  return Truncate(need * GetTalentValue(TalentKind::RoleLevel, true));
}

void Role::CheckExp(Thing* thing) {
  if (!IsPlayer || !thing || thing->tid != Counter::Experience || thing->count < 1) return;
  if (level < MaxLv()) SetExpLevelUp(0);
  if (level >= MaxLv() && Exp() > 0) SetExp(0);  // nobody saves up for the next star
}

void Role::SetExpLevelUp(int value) {
  if (!value) value = Exp();
  const int before = level, cap = MaxLv();
  int rest = value;
  for (int need = NextLvExp(); rest >= need && level < cap; need = NextLvExp()) {
    rest -= need;
    ++level;
  }
  if (level == before) return;
  SetPowerDirty(true);
  auto say = [this](int text) { return C::Format(text, {DisplayName(), level}); };
  if (level == cap && cap < LvLimit())
    GameUtil::LogWarn(say(IsPlayer ? 23062 : 4443));
  else if (IsPlayer && before > 0)  // only the first one is a story
    EventLog::Figures(say(21118));
  else
    EventLog::Log(say(IsPlayer ? 23061 : 3603), C::Text(2026));
  Common::Emit(Event::RoleSetLv, {this, level});
  SetExp(Sum(rest, static_cast<int64_t>(Exp()) - value));
}

// What is counted as a thing.

Found<Thing> Role::SetCounted(const std::string& id, int value) {
  value = std::clamp(value, GameUtil::MinValue, GameUtil::MaxValue);
  int64_t gain = static_cast<int64_t>(value) - CountOf(id);
  if (gain > 0) {
    Common::Emit(Event::RoleAddThing, {this, id, gain});
    bool refused = std::exchange(addCancelled, false);
    int instead = std::exchange(addCountOverride, -1);
    if (refused) return nullptr;
    if (instead != -1) value = instead;
  }
  Ref<Thing> thing = GetThing(id);
  if (!thing) thing = AddOneThing(id);
  if (!thing) return nullptr;
  thing->SetCount(value);
  SetChanged(true);
  Common::Emit(Event::RoleSetThing, {this, thing});
  return thing.Get();
}

void Role::SetMoney(int value) { SetCounted(Counter::Money, value); }
void Role::SetPot(int value) { SetCounted(Counter::Inkling, value); }
void Role::SetExp(int value) {
  if (auto thing = SetCounted(Counter::Experience, value)) CheckExp(thing);
}

void Role::AddMoney(int n) {
  int money = Money(), sum = GameUtil::AddClamp(money, n);
  if (sum != money) SetMoney(sum);
}

void Role::SpendMoney(int n) {
  int money = Money(), rest = GameUtil::SubClamp(money, n);
  if (rest != money) SetMoney(rest);
}

void Role::SpendPot(int n) {
  int pot = Pot(), rest = GameUtil::SubClamp(pot, n);
  if (rest != pot) SetPot(rest);
}

// Mind.

namespace {
constexpr int kWorstYear = -50, kBestYear = 50;  // percent

// What a year gives beside one's power.
int64_t MindOfYear(Role& who, int luck) {
  int64_t own = who.Power(), base = own * (100 + luck) / 100;
  if (who.IsPlayer)
    base += TruncateLong(static_cast<double>(who.GetTalentValue(TalentKind::AddMind) + who.MindRate()) *
                         static_cast<double>(base + own));
  return base;
}
}  // namespace

int64_t Role::Mind() {
  if (roundAppointValue == -1)
    SetMindValue(MindOfYear(*this, RollOfYear("effort", kBestYear - kWorstYear + 1, kWorstYear)));
  return std::max<int64_t>(0, FreePower() + roundAppointValue);
}

std::pair<int64_t, int64_t> Role::NextMind() {
  auto with = [this](int luck) { return std::max<int64_t>(0, FreePower() + MindOfYear(*this, luck)); };
  return {with(kWorstYear), with(kBestYear)};
}

int64_t Role::FreePower() {
  int64_t free = Power();
  for (auto& appoint : appoints) free -= std::max(appoint->Power(), 0);
  return free;
}

void Role::SetMindValue(int64_t value) {
  if (value == roundAppointValue) return;
  roundAppointValue = value;
  needSave = true;
  Common::Emit(Event::RoleSetAppoint, {nullptr, this});
}

void Role::MoveMind(int64_t n) {
  Mind();  // is rolled first
  int64_t value = roundAppointValue + n;
  SetMindValue(value == -1 ? -2 : value);  // -1 would roll it anew
}

void Role::AddMind(int64_t n) {
  if (n > 0) MoveMind(n);
}
void Role::SpendMind(int64_t n) {
  if (n > 0) MoveMind(-n);
}
void Role::SetMind(int64_t value) { MoveMind(value - Mind()); }

// Inner energy.

void Role::SetFp(int value) {
  value = std::max(std::min(value, FpMax()), 0);
  if (value == fp) return;
  fp = value;
  SetPowerDirty(true);
  Common::Emit(Event::RoleSetFp, {this});
}

void Role::SetFpMax(int value) {
  int now = FpMax();
  if (value == now) return;
  AddProp("fpmax", ClampToInt(static_cast<int64_t>(value) - now));
  if (value < fp)
    SetFp(value);
  else
    Common::Emit(Event::RoleSetFp, {this});
  SetHpMax(CalcHpMax());
}

void Role::SetFpLimit(int value) {
  if (int change = ClampToInt(static_cast<int64_t>(value) - FpLimit())) AddProp("fplimit", change);
}

int Role::FpLimitMax() { return Truncate(static_cast<float>(FpLimit()) * (1 + static_cast<float>(IqFo()) / 1000000)); }

void Role::SetSaved(int& field, int value) {
  if (value == field) return;
  field = value;
  needSave = true;
}
void Role::SetFpp(int value) { SetSaved(fpPos, std::max(value, 0)); }
void Role::SetFpn(int value) { SetSaved(fpNeg, std::max(value, 0)); }
void Role::SetFpType(int value) { SetSaved(fpType, value); }
void Role::SetFpAdd(int value) { SetSaved(fpAdd, value); }

float Role::FpRatio() { return fpNeg ? static_cast<float>(fpPos) / static_cast<float>(fpNeg) : 0; }

int Role::FpState() {
  int gathered = std::max(fpPos, fpNeg);
  if (static_cast<float>(gathered) >
      C::GlobalFloat(Constant::BreathGatherMost) * static_cast<float>(std::max(FpMax(), 100)))
    return 2;
  auto skill = FpSkill();
  if (!skill || gathered < 1) return 0;
  return std::abs(FpRatio() - skill->Balance()) > C::GlobalFloat(Constant::BreathImbalance);
}

float Role::FpPosRate() {
  auto skill = FpSkill();
  return skill ? skill->PosRate() + PassBonus(1) : 0;
}

float Role::FpNegRate() {
  auto skill = FpSkill();
  return skill ? skill->NegRate() + PassBonus(-1) : 0;
}

float Role::FpRate() {
  auto skill = FpSkill();
  return skill && skill->PosValue < skill->NegValue ? FpNegRate() : FpPosRate();
}

int Role::FpOut() { return FpSkill() ? Truncate(FpOutRate() * static_cast<float>(FpMax())) : 0; }

void Role::RefreshFpHp() {
  Common::Emit(Event::RoleSetFp, {this});
  SetHpMax(CalcHpMax());
}

// Other rates, and the element.

float Role::IqFactor() { return std::max(0.1f, 1 - static_cast<float>(Iq()) * 0.000001f); }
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

Found<PlaceMember> Role::Membership() {
  if (ClassId().empty()) return nullptr;
  auto place = ClassPlace();
  return place ? place->GetMember(tid) : nullptr;
}
