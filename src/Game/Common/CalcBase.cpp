/*
 * Turns formula texts into calculators and works out their values. Parse takes the entries from
 * Read, which keeps them by text, and makes new calculators on each call, so setting MaxLevel or
 * Step on one leaves others alone. Kind 4 also needs the ratio tables, which read as 0 until
 * CalcUtility::Init fills them.
 */
#include "Game/Common/CalcBase.h"

#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"

void Calc1::Init(std::vector<float> params) {
  CalcBase::Init(std::move(params));
  if (!Params.empty()) a = Params[0];
  if (Params.size() == 2) b = Params[1];
}

void Calc2::Init(std::vector<float> params) {
  CalcBase::Init(std::move(params));
  if (!Params.empty()) a = Params[0];
  if (Params.size() == 2) b = Params[1];
  if (Params.size() != 3) return;
  // Both are divisors below; if either is zero, b stays as it was, 0 at first. Formulas read from
  // text have exactly two parameters and return above.
  if (a == 0 || Params[1] == 0) return Log::Error("a or x1 cant be zero.");
  b = Params[2] / (a * Params[1]) - Params[1];
}

float Calc2::Calc(float x) {
  if (MaxLevel > 0) x = std::min(x, MaxLevel);
  return x * (b + a * x);
}

// Set MaxLevel before this, as stepLength is not worked out again. Parameters 100 and 0 give ten
// automatic steps, scale 1/512 and, with the default MaxLevel of 40, stepLength 4.
void Calc3::Init(std::vector<float> params) {
  CalcBase::Init(std::move(params));
  if (!Params.empty()) topValue = Params[0];
  if (Params.size() < 2) return;
  steps = Params[1];
  if (steps <= 0) {
    steps = 10;
    autoStep = true;
  }
  scale = 1 / std::exp2(steps - 1);
  if (MaxLevel == 0) MaxLevel = 40;
  stepLength = std::max(1.0f, static_cast<float>(RoundEven(MaxLevel / steps)));
}

// The base doubles with each step and grows by half over a step's length. With those ten steps of
// 4 up to 100, x = 21 is 1 into step 5: 100 / 512 × 16 × 1.125 = 3.515625.
float Calc3::Calc(float x) {
  if (stepLength == 0) return 0;  // without parameters
  if (autoStep) Step = static_cast<float>(RoundEven(x / stepLength));
  // Otherwise step 0 would still give half the value of step 1.
  if (x <= 0 && Step <= 0) return 0;
  // Rounding can pick a step that starts past x: 23 / 4 gives step 6, which starts at 24.
  float into = std::max(0.0f, x - stepLength * Step);
  return scale * topValue * std::exp2(Step - 1) * (into * stepGrowth / stepLength + 1);
}

float Calc3::StepValue(int x, int k, float topValue, int n, int max) {
  if (n < 0) return 0;
  if (n == 0) {
    n = 10;
    // Whole division: x = 23 and max = 40 give step 5, 3 levels into it. A max below 10 makes the
    // length 0, hence the checks.
    k = max / n ? x / (max / n) : 0;
  }
  int length = max / n;
  float into = static_cast<float>(std::max(0, x - length * k));
  float growth = length ? stepGrowth * into / static_cast<float>(length) : 0;
  return static_cast<float>(std::exp2(k - 1)) * topValue / static_cast<float>(std::exp2(n - 1)) * (growth + 1);
}

float Calc4::Calc(float value, int quality, float level, int star) {
  return factor * value * CalcUtility::QualityRatio(quality) *
         (CalcUtility::LevelRatio(Truncate(level), useOut) * levelWeight +
          CalcUtility::StarRatio(star, useOut) * starWeight);
}

namespace {
using Ratios = std::vector<float>;  // by level, star or quality
struct RatioTables {
  Ratios levelIn, levelOut, starIn, starOut, quality;
};
RatioTables& Tables() {
  static auto& tables = *new RatioTables;
  return tables;
}

// What lies beyond the table counts as its end.
float At(const Ratios& ratios, int i) {
  // The empty case comes first because clamp needs an upper bound not below 0.
  return ratios.empty() ? 0 : ratios[std::clamp(i, 0, static_cast<int>(ratios.size()) - 1)];
}

// The index is the row's position, not its id, so rows must come in order from 1 without gaps;
// `first` answers for 0.
Ratios ReadColumn(const Name& table, const Name& column, float first) {
  Ratios ratios{first};
  if (auto rows = C::Table(table))
    for (auto [id, row] : rows->Each()) ratios.push_back(row[column].ToFloat());
  return ratios;
}

struct Formula {
  std::string name, kind;
  std::vector<float> params;
};

// False when a part of it was wrong and counts as nothing.
bool ReadFormula(const std::string& entry, Formula& formula) {
  auto fields = Split(entry, " ");
  formula = {fields[0], fields.size() > 3 ? fields[3] : "4", {0, 0}};
  // The length check matters: as text, "25" also lies between "1" and "4".
  bool sound = formula.kind.size() == 1 && formula.kind >= "1" && formula.kind <= "4";
  for (size_t i = 1; i < 3 && i < fields.size(); ++i) {
    auto number = ParseNumber(fields[i]);
    formula.params[i - 1] = static_cast<float>(number.value_or(0));
    sound = sound && (number || fields[i].empty());
  }
  return sound;
}

// Many things are made from one row, so each text is read once, and what is wrong with it is told once.
const std::vector<Formula>& Read(const std::string& text, std::string_view from) {
  // `from` is not part of the key, so a wrong text used in two places is logged only for the
  // first.
  static auto& known = *new OrderedMap<std::vector<Formula>>;
  if (auto* formulas = known.Find(text)) return *formulas;
  std::vector<Formula> formulas;
  for (const std::string& entry : Split(text, ";")) {
    if (entry.empty()) continue;
    Formula formula;
    if (!ReadFormula(entry, formula)) Log::Error("no formula: \"{0}\" in \"{1}\" {2}", {entry, text, from});
    // An unknown kind drops the entry, so Parse never gets null from Create; a wrong number only
    // becomes 0.
    if (CalcUtility::Create(formula.kind)) formulas.push_back(std::move(formula));
  }
  return known[text] = std::move(formulas);
}
}  // namespace

namespace CalcUtility {
void Init() {
  Tables() = {ReadColumn("level_ratio", "in", 0), ReadColumn("level_ratio", "out", 0),
              ReadColumn("star_ratio", "in", 0), ReadColumn("star_ratio", "out", 0),
              ReadColumn("quality_ratio", "value", 0.02f)};
}

Ref<CalcBase> Create(const std::string& kind) {
  if (kind == "1") return Make<Calc1>();
  if (kind == "2") return Make<Calc2>();
  if (kind == "3") return Make<Calc3>();
  if (kind == "4") return Make<Calc4>();
  return nullptr;
}

std::vector<Ref<CalcBase>> Parse(const std::string& text, std::string_view from) {
  std::vector<Ref<CalcBase>> calcs;
  if (!C::IsSet(text)) return calcs;
  for (const Formula& formula : Read(text, from)) {
    auto calc = Create(formula.kind);
    calc->Name = formula.name;
    calc->Init(formula.params);
    calcs.push_back(std::move(calc));
  }
  return calcs;
}

bool IsFormula(const std::string& text) {
  Formula formula;
  auto sound = [&](const std::string& entry) { return entry.empty() || ReadFormula(entry, formula); };
  return !C::IsSet(text) || std::ranges::all_of(Split(text, ";"), sound);
}

float Calc(CalcBase* calc, float x, int star, int quality, float value) {
  switch (calc->Kind) {
    case 1:
    case 2: return calc->Calc(x);
    // The four-argument Calc is not virtual, hence the cast; x is the level here.
    case 4: return static_cast<Calc4*>(calc)->Calc(value, quality, x, star);
    default: return 0;
  }
}

float LevelRatio(int level, bool out) { return At(out ? Tables().levelOut : Tables().levelIn, level); }
float StarRatio(int star, bool out) { return At(out ? Tables().starOut : Tables().starIn, star); }
float QualityRatio(int quality) { return At(Tables().quality, quality); }
}  // namespace CalcUtility
