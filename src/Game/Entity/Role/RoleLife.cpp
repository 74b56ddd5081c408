/*
 * Changes a role's health, age, level, counters, mind and inner energy, and derives the rates that
 * depend on them. A typical setter bounds the value, returns if nothing changed, stores it, marks
 * the role for saving and then emits an event. The setters lean on each other: a change of age or
 * of the energy ceiling goes through CalcHpMax to SetHpMax, which raises hp and sp as well, and
 * experience goes through CheckExp to the level. Listeners run in the midst of this and may refuse
 * a change of sp or an added thing.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Talent.h"
#include "Game/Life/GameBase.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"

namespace {
void EndLife(const char* reason) {
  if (GameBase::active) GameBase::active->GameOver(reason);
}
}  // namespace

// Life.

void Role::SetHp(int value) {
  value = std::max(std::min(value, hpMax), 0);
  if (value == hp) return;
  hp = value;
  Touch();
  // In a battle the value is stored and marked, but neither the event nor the end of the player's
  // life comes from here.
  if (!BattleSystem::DuringBattle()) {
    Common::Emit(Event::RoleSetHp, {this});
    if (hp < 1 && IsPlayer) EndLife("hp");
  }
  // Keeps sp from exceeding hp. In a battle this goes through AllowsSp too, so a listener can hold
  // it up.
  if (sp > hp) SetSp(hp);
}

// It only grows; a lower value is ignored. The gain is handed to hp and sp, so 80 of 100 becomes
// 130 of 150. The order matters: SetHp cuts at hpMax, and SetSp cuts at hp.
void Role::SetHpMax(int value) {
  if (value <= hpMax) return;
  int gain = value - hpMax;
  hpMax = value;
  Common::Emit(Event::RoleSetHpMax, {this});
  SetHp(hp + gain);
  SetSp(Common::SaturatingAdd(sp, gain));
}

int Role::CalcHpMax() {
  int64_t byBreath = TruncateLong(C::GlobalFloat(Constant::HealthPerBreath) * static_cast<float>(FpMax()));
  int64_t byPower = TruncateLong(C::GlobalFloat(Constant::HealthPerPower) * static_cast<float>(Power()));
  return static_cast<int>(std::clamp<int64_t>(byBreath + byPower, 0, HpMaxCap));
}

// The product is taken in 64 bits, as an hp above 21,474,836 times 100 would overflow an int. The
// division cuts off, so 199 of 200 is 99.
int Role::HpPercent() { return hpMax ? static_cast<int>(hp * 100LL / hpMax) : 0; }
int Role::SpPercent() { return hpMax ? static_cast<int>(sp * 100LL / hpMax) : 0; }
float Role::HpRate() { return hpMax ? static_cast<float>(hp) / static_cast<float>(hpMax) : 0; }

// In a battle, states may refuse a change. Their answer can set the sp of others, so the record is put back as it was.
bool Role::AllowsSp(int value, int wound) {
  if (!BattleSystem::DuringBattle() || !BattleSystem::active) return true;
  auto& shared = BattleSystem::active->eventParam;
  if (!shared) shared = Make<JsonObject>();
  Ref<JsonObject> record = shared;
  Value outer = record->Get("v");
  record->Set("v", value);
  record->Set("wound", wound);
  Common::Emit(Event::RoleSetSpBefore, {this, record});
  // A listener refuses by writing another v. Asked for 30, a v of 0 makes SetSp leave sp as it is;
  // the 0 itself is not taken over.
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

// Shares the event of SetAge. A life cut to the present age or below ends the player's at once.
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
  // The sign of good is kept: a fame of 50 on a good of -20 makes it -50. A good of 0 goes to the
  // positive side.
  if (value != Fame()) SetGood(good < 0 ? -value : value);
}

// Levels and stars.

void Role::SetLv(int value) {
  if (value == level) return;
  level = value;
  // Also marks the role for saving, which is why needSave isn't set here.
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
  // A star beyond the most, or without a row, gives 0 for each column. MaxLv is then 0 too, so no
  // level can be gained.
  if (star > MaxStar()) return 0;
  auto row = C::Table("role_star", std::to_string(star));
  return row ? row->Int(column) : 0;
}

int Role::NextLvExp() {
  if (level >= LvLimit()) return 1;
  float need = Calc3::StepValue(level + 2, star, C::GlobalFloat(Constant::ExperienceTop), 10, 40);
  return Truncate(need * GetTalentValue(TalentKind::RoleLevel, true));
}

// SetExp calls this once the counter is stored, and both branches lead back to SetExp. The circle
// ends because SetExpLevelUp returns early when no level is gained, and a count below 1 returns
// here.
void Role::CheckExp(Thing* thing) {
  if (!IsPlayer || !thing || thing->tid != Counter::Experience || thing->count < 1) return;
  if (level < MaxLv()) SetExpLevelUp(0);
  if (level >= MaxLv() && Exp() > 0) SetExp(0);  // nobody saves up for the next star
}

// A value of 0 means all the experience there is. The price is asked anew for each level: with 250
// to spend and prices of 100 and 120, two levels are gained and 30 is left.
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
  // Takes off only what the levels cost. If 250 of 300 were offered and 30 of them are left, 30 +
  // 300 - 250 = 80 remain, which is 300 less the 220 spent.
  SetExp(ClampToInt(int64_t{rest} + Exp() - value));
}

// What is counted as a thing.

Found<Thing> Role::SetCounted(const std::string& id, int value) {
  value = std::clamp(value, GameUtil::MinValue, GameUtil::MaxValue);
  const int64_t before = CountOf(id), gain = value - before;
  if (gain > 0) {
    // Only a gain is announced beforehand, so a loss can't be refused.
    Common::Emit(Event::RoleAddThing, {this, id, gain});
    // Listeners answer through these two fields. Both are reset while being read, even on a
    // refusal, or the answer would also hold for the next gain.
    bool refused = std::exchange(addCancelled, false);
    int allowed = std::exchange(addCountOverride, -1);
    if (refused) return nullptr;
    // The override limits the gain, not the total: going from 100 to 150 with 20 allowed ends at
    // 120. An override above the gain changes nothing.
    if (allowed != -1) value = static_cast<int>(before + std::min<int64_t>(allowed, gain));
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

// Mind.

namespace {
constexpr int kWorstYear = -50, kBestYear = 50;  // percent

// What a year gives beside one's power.
int64_t MindOfYear(Role& who, int luck) {
  // A power of 1000 with a luck of -20 gives 800. For the player, talent and MindRate adding up to
  // 0.5 give half of 800 + 1000 more, so 1700.
  int64_t own = who.Power(), base = own * (100 + luck) / 100;
  if (who.IsPlayer)
    base += TruncateLong(static_cast<double>(who.GetTalentValue(TalentKind::AddMind) + who.MindRate()) *
                         static_cast<double>(base + own));
  return base;
}
}  // namespace

// Not a plain read: while roundAppointValue is -1, the year's value is rolled here, stored and
// announced. Later calls reuse it, but FreePower is counted afresh.
int64_t Role::Mind() {
  if (roundAppointValue == -1)
    SetMindValue(MindOfYear(*this, RollOfYear("effort", kBestYear - kWorstYear + 1, kWorstYear)));
  return std::max<int64_t>(0, FreePower() + roundAppointValue);
}

// The bounds under the worst and the best luck. Nothing is rolled or stored.
std::pair<int64_t, int64_t> Role::NextMind() {
  auto with = [this](int luck) { return std::max<int64_t>(0, FreePower() + MindOfYear(*this, luck)); };
  return {with(kWorstYear), with(kBestYear)};
}

int64_t Role::FreePower() {
  int64_t free = Power();
  // An appoint with negative power counts as 0, or it would add to what is free. The result itself
  // can be negative, which Mind cuts at 0.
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

// The sign is checked, so a negative amount can't turn adding into spending or the other way
// round. MoveMind takes both signs.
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
  // The present energy must not stay above a lowered ceiling. SetFp emits the event itself when it
  // lowers fp, so it is emitted here only in the other case.
  if (value < fp)
    SetFp(value);
  else
    Common::Emit(Event::RoleSetFp, {this});
  SetHpMax(CalcHpMax());
}

void Role::SetFpLimit(int value) {
  if (int change = ClampToInt(static_cast<int64_t>(value) - FpLimit())) AddProp("fplimit", change);
}

// An IqFo of 500,000 makes the factor 1.5, so a limit of 200 becomes 300.
int Role::FpLimitMax() { return Truncate(static_cast<float>(FpLimit()) * (1 + static_cast<float>(IqFo()) / 1000000)); }

// Writes through the reference to the field. No event is emitted and power isn't marked, unlike in
// SetFp.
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

// 2 means that the larger of the two gathered energies is too much, 1 that their ratio strays too
// far from the skill's balance, 0 neither. Excess is tested first, so it shows even without a
// skill. FpMax counts as at least 100, which leaves some room to those with little.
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
  // The larger value of the skill decides. A tie goes to the positive side, and so does having no
  // skill, where FpPosRate gives 0.
  return skill && skill->PosValue < skill->NegValue ? FpNegRate() : FpPosRate();
}

int Role::FpOut() { return FpSkill() ? Truncate(FpOutRate() * static_cast<float>(FpMax())) : 0; }

void Role::RefreshFpHp() {
  Common::Emit(Event::RoleSetFp, {this});
  SetHpMax(CalcHpMax());
}
