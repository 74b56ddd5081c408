// Texts with references ({r.name}, {v5}) and the small language of story events that reads and writes variables of
// roles, things, the session and the story.
#pragma once
#include "Engine/Core/Texts.h"
#include "Game/Common/IEventVar.h"

namespace StringUtil {
using ::IEventVar;

constexpr char scriptMark = '$';

// Templates.
std::string FillTemplate(const std::string& text);
std::string FormatText(const std::string& id, const Args& args = {});

// Expressions. SetValue writes a value or runs an operation; it returns the object it found, if any.
std::string EvalValue(const std::string& expression);
std::string EvalValueWithObject(const std::string& expression, Ref<Object>& object);
Ref<Object> SetValue(const std::string& expression, const std::string& value);
bool IsVarOrScript(const std::string& text);
std::string ScriptPart(const std::string& text);

// "t3001" is "t" and the rest "3001": at the first digit or "-".
std::string SplitAtNumber(const std::string& text, std::string& rest);

std::string PercentText(float ratio, int decimals, bool plus);  // 0.125 is "12.5%"
std::string SignedText(int64_t value);                          // with "+" from 0 on

// Parts of a text that are joined later.
class StringArray {
 public:
  void Add(const std::string& text, const std::string& value = "", const std::string& separator = "");
  std::string Join(const std::string& separator) { return ::Join(separator, items); }
  std::string JoinAndClear(const std::string& separator);
  void Clear() { items.clear(); }

  std::vector<std::string> items;
};

// The same on one shared list.
void AddPart(const std::string& text, const std::string& value = "", const std::string& separator = "");
std::string JoinParts(const std::string& separator);
std::string JoinPartsKeep(const std::string& separator);
void ClearParts();
}  // namespace StringUtil
