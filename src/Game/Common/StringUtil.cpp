#include "Game/Common/StringUtil.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/NotBuilt.h"

namespace StringUtil {
std::string FillTemplate(const std::string& text) {
  NotBuilt();
  return text;
}

std::string FormatText(const std::string& id, const Args& args) {
  NotBuilt();
  return {};
}

std::string EvalValue(const std::string& expression) {
  NotBuilt();
  return expression;
}

std::string EvalValueWithObject(const std::string& expression, Ref<Object>& object) {
  NotBuilt();
  return expression;
}

Ref<Object> SetValue(const std::string& expression, const std::string& value) {
  NotBuilt();
  return {};
}

bool IsVarOrScript(const std::string& text) { return text.starts_with('v') || text.starts_with(scriptMark); }
std::string ScriptPart(const std::string& text) { return text.starts_with(scriptMark) ? text.substr(1) : ""; }

std::string SplitAtNumber(const std::string& text, std::string& rest) {
  size_t at = std::min(text.find_first_of("0123456789-"), text.size());
  rest = text.substr(at);
  return text.substr(0, at);
}

std::string PercentText(float ratio, int decimals, bool plus) {
  return (plus && ratio >= 0 ? "+" : "") + FixedText(ratio * 100, decimals) + "%";
}
std::string SignedText(int64_t value) { return (value >= 0 ? "+" : "") + std::to_string(value); }

void StringArray::Add(const std::string& text, const std::string& value, const std::string& separator) {
  items.push_back(value.empty() ? text : text + separator + value);
}
std::string StringArray::JoinAndClear(const std::string& separator) {
  return ::Join(separator, std::exchange(items, {}));
}

namespace {
StringArray& Parts() {
  static auto& parts = *new StringArray;
  return parts;
}
}  // namespace
void AddPart(const std::string& text, const std::string& value, const std::string& separator) {
  Parts().Add(text, value, separator);
}
std::string JoinParts(const std::string& separator) { return Parts().JoinAndClear(separator); }
std::string JoinPartsKeep(const std::string& separator) { return Parts().Join(separator); }
void ClearParts() { Parts().Clear(); }
}  // namespace StringUtil
