#include "Game/Common/StringUtil.h"

#include "Framework/Common/NotBuilt.h"

std::string StringUtil::FillTemplate(const std::string& text) {
  NotBuilt();
  return {};
}

std::string StringUtil::FormatText(const std::string& id, const Args& args) {
  NotBuilt();
  return {};
}

std::string StringUtil::EvalValue(const std::string& expression) {
  NotBuilt();
  return {};
}

std::string StringUtil::EvalValueWithObject(const std::string& expression, Ref<Object>& object) {
  NotBuilt();
  return {};
}

Ref<Object> StringUtil::SetValue(const std::string& expression, const std::string& value) {
  NotBuilt();
  return {};
}

bool StringUtil::IsVarOrScript(const std::string& text) {
  NotBuilt();
  return {};
}

std::string StringUtil::ScriptPart(const std::string& text) {
  NotBuilt();
  return {};
}

std::string StringUtil::SplitAtNumber(const std::string& text, std::string& rest) {
  NotBuilt();
  return {};
}

std::string StringUtil::PercentText(float ratio, int decimals, bool plus) {
  NotBuilt();
  return {};
}

std::string StringUtil::SignedText(int64_t value) {
  NotBuilt();
  return {};
}

void StringUtil::StringArray::Add(const std::string& text, const std::string& value, const std::string& separator) {
  NotBuilt();
}

std::string StringUtil::StringArray::JoinAndClear(const std::string& separator) {
  NotBuilt();
  return {};
}

void StringUtil::AddPart(const std::string& text, const std::string& value, const std::string& separator) {
  NotBuilt();
}

std::string StringUtil::JoinParts(const std::string& separator) {
  NotBuilt();
  return {};
}

std::string StringUtil::JoinPartsKeep(const std::string& separator) {
  NotBuilt();
  return {};
}

void StringUtil::ClearParts() { NotBuilt(); }
