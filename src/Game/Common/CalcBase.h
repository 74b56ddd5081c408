// Formulas of the tables: how a property or a price follows from level, star and quality.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Object.h"

class CalcBase : public Object {
 public:
  explicit CalcBase(int kind = 0) : Kind(kind) {}

  std::string Name;  // what it works out, such as "atk"
  const int Kind;    // 1 to 4
  float MaxLevel = 0, Step = 0;
  std::vector<float> Params;

  virtual void Init(std::vector<float> params) { Params = std::move(params); }
  virtual float Calc(float x) { return x; }
};

// A straight line: a × x + b.
class Calc1 : public CalcBase {
 public:
  Calc1() : CalcBase(1) {}
  float a = 0, b = 0;
  void Init(std::vector<float> params) override;
  float Calc(float x) override { return a * x + b; }
};

// Ever steeper: x × (a × x + b), up to MaxLevel when there is one.
class Calc2 : public CalcBase {
 public:
  Calc2() : CalcBase(2) {}
  float a = 0, b = 0;
  void Init(std::vector<float> params) override;  // a and b; or a and a point
  float Calc(float x) override;
};

// In steps, each twice as high as the one before, up to topValue.
class Calc3 : public CalcBase {
 public:
  Calc3() : CalcBase(3) {}
  float topValue = 0, steps = 0, scale = 0, stepLength = 0;
  bool autoStep = false;  // the step follows from x
  static constexpr float stepGrowth = 0.5f;
  void Init(std::vector<float> params) override;
  float Calc(float x) override;
  // The same without an object, in whole levels: at x on step k of n, which end at max.
  static float StepValue(int x, int k, float topValue, int n, int max);
};

// By the ratio tables of level, star and quality.
class Calc4 : public CalcBase {
 public:
  Calc4() : CalcBase(4) {}
  float factor = 0, levelWeight = 0, starWeight = 0;
  bool useOut = true;  // the columns for values, not those for prices
  using CalcBase::Calc;
  float Calc(float value, int quality, float level, int star);
};

namespace CalcUtility {
void Init();  // reads the ratio tables
Ref<CalcBase> Create(const std::string& kind);
// "atk 1.5 2 1;def 3": name, two parameters, kind; without a kind it is 4. `from` says in the log where a wrong text
// stands.
std::vector<Ref<CalcBase>> Parse(const std::string& text, std::string_view from = "");
bool IsFormula(const std::string& text);  // or several; none is one as well
float Calc(CalcBase* calc, float x, int star, int quality, float value);

// By their tables, for values or for prices.
float LevelRatio(int level, bool out);
float StarRatio(int star, bool out);
float QualityRatio(int quality);
}  // namespace CalcUtility
