// Formulas of the tables: how a property or a price follows from level, star and quality.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Object.h"

class CalcBase : public Object {
 public:
  std::string Name;  // what it works out, such as "atk"
  int Kind = 0;      // 1 to 4
  float MaxLevel = 0, Step = 0;
  std::vector<float> Params;

  virtual void Init(std::vector<float> params) { Params = std::move(params); }
  virtual float Calc(float x) { return x; }
};

// A straight line: a × x + b.
class Calc1 : public CalcBase {
 public:
  float a = 0, b = 0;
  void Init(std::vector<float> params) override;
  float Calc(float x) override;
};

// Fast at first, slower later.
class Calc2 : public CalcBase {
 public:
  float a = 0, b = 0;
  void Init(std::vector<float> params) override;
  float Calc(float x) override;
};

// In steps, each twice as high as the one before.
class Calc3 : public CalcBase {
 public:
  float topValue = 0, steps = 0, scale = 0, stepLength = 0;
  bool autoStep = false;
  static constexpr float stepGrowth = 0.5f;
  void Init(std::vector<float> params) override;
  float Calc(float x) override;
  static float StepValue(int x, int k, float topValue, int n, int max);
};

// By the ratio tables of level, star and quality.
class Calc4 : public CalcBase {
 public:
  float factor = 0, levelWeight = 0, starWeight = 0;
  bool useOut = true;
  using CalcBase::Calc;
  float Calc(float value, int quality, float level, int star);
};

namespace CalcUtility {
void Init();  // reads the ratio tables
Ref<CalcBase> Create(const std::string& kind);
// "atk 1.5 0 4;def 2 0 4": name, parameters, kind.
std::vector<Ref<CalcBase>> Parse(const std::string& text);
float Calc(CalcBase* calc, float x, int star, int quality, float value);

float LevelRatio(int level, bool out);
float StarRatio(int star, bool out);
float QualityRatio(int quality);
}  // namespace CalcUtility
