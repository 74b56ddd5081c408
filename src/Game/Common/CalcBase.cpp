#include "Game/Common/CalcBase.h"

#include "Framework/Common/NotBuilt.h"

void Calc1::Init(std::vector<float> params) {
  NotBuilt();
  CalcBase::Init(params);
}

float Calc1::Calc(float x) {
  NotBuilt();
  return CalcBase::Calc(x);
}

void Calc2::Init(std::vector<float> params) {
  NotBuilt();
  CalcBase::Init(params);
}

float Calc2::Calc(float x) {
  NotBuilt();
  return CalcBase::Calc(x);
}

void Calc3::Init(std::vector<float> params) {
  NotBuilt();
  CalcBase::Init(params);
}

float Calc3::Calc(float x) {
  NotBuilt();
  return CalcBase::Calc(x);
}

float Calc3::StepValue(int x, int k, float topValue, int n, int max) {
  NotBuilt();
  return {};
}

float Calc4::Calc(float value, int quality, float level, int star) {
  NotBuilt();
  return {};
}

void CalcUtility::Init() { NotBuilt(); }

Ref<CalcBase> CalcUtility::Create(const std::string& kind) {
  NotBuilt();
  return {};
}

std::vector<Ref<CalcBase>> CalcUtility::Parse(const std::string& text) {
  NotBuilt();
  return {};
}

float CalcUtility::Calc(CalcBase* calc, float x, int star, int quality, float value) {
  NotBuilt();
  return {};
}

float CalcUtility::LevelRatio(int level, bool out) {
  NotBuilt();
  return {};
}

float CalcUtility::StarRatio(int star, bool out) {
  NotBuilt();
  return {};
}

float CalcUtility::QualityRatio(int quality) {
  NotBuilt();
  return {};
}
