/*
 * Works out what one passage of energy gives to its role. Init builds a calculator for each
 * property from the table row, PassPropValue evaluates it at the level plus progress and adds the
 * bonus, and GetPropValue puts the object's own property on top. The setters mark the owner's
 * power, so that it is weighed again.
 */
#include "Game/Entity/Role/RolePass.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"

void RolePass::Init() {
  BaseBattleObject::Init();
  calcs.Clear();
  // Each value grows evenly up to what the row promises for the top level.
  auto add = [this](const std::string& key, const Name& column) {
    auto calc = Make<Calc1>();
    calc->Name = key;
    // A promise of 300 over 10 levels is a slope of 30. With no levels nothing is divided.
    if (int levels = MaxLevel()) calc->a = Column(column).ToFloat() / static_cast<float>(levels);
    calcs[key] = std::move(calc);
  };
  add("fplimit", "fplimit");
  add("air", "air_make");
  // The row names this key itself. If it names one of the two above, it replaces that calculator.
  add(Column("prop").ToStr(), "prop_value");
}

void RolePass::Fields(Record& r) {
  BaseBattleObject::Fields(r);
  r("level", level);
  r("prog", progress);
  r("uc", upCrit, 0);
}

void RolePass::SetLevel(int value) {
  value = std::min(value, MaxLevel());
  if (value == level) return;
  level = value;
  if (owner) owner->SetPowerDirty(true);
  Common::Emit(Event::PassLv, {this, level});
}

void RolePass::SetProgress(float value) {
  if (value == progress) return;
  progress = value;
  // A progress of 2.25 at level 3 leads to level 5 with 0.25 left. At the top the rest is dropped
  // below.
  while (progress >= 1 && level < MaxLevel()) {
    progress -= 1;
    SetLevel(level + 1);
  }
  if (level >= MaxLevel()) progress = 0;
  if (owner) owner->SetPowerDirty(true);
}

void RolePass::SetBonusPercent(int value) {
  value = std::min(value, 100);
  if (value == upCrit) return;
  upCrit = value;
  if (owner) owner->SetPowerDirty(true);
}

float RolePass::PassRate() { return C::GlobalFloat(Constant::PassBonusGain); }

int RolePass::AirPerLevel() {
  int levels = MaxLevel();
  return levels ? AirPass() / levels : 0;
}

float RolePass::AirRate() {
  int levels = MaxLevel();
  return levels ? AirMakeRate() * static_cast<float>(level) / static_cast<float>(levels) : 0;
}

int RolePass::GetPropValue(const Name& key, int def) {
  if (key.text == "lv") return level;
  return ClampToInt(static_cast<int64_t>(GetProp(key, def)) + PassPropValue(key));
}

int RolePass::PassPropValue(const Name& key, float x) {
  auto* calc = calcs.Find(key);
  if (!calc) return 0;
  int value = Truncate((*calc)->Calc(x == -1 ? static_cast<float>(level) + progress : x));
  return upCrit ? Truncate(static_cast<float>(value) * (PassRate() * static_cast<float>(upCrit) + 1)) : value;
}

std::vector<Ref<Calc1>> RolePass::Calculators() {
  std::vector<Ref<Calc1>> list;
  for (auto [key, calc] : calcs.Each()) list.push_back(calc);
  return list;
}
