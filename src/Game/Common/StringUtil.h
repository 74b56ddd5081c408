// Texts with references ({r.name}, {v5}) and the small language of story events that reads and writes variables of
// roles, things, the session and the story.
#pragma once
#include "Engine/Core/Object.h"
#include "Engine/Core/Texts.h"

namespace StringUtil {
constexpr char scriptMark = '$';

// Templates: a reference in braces that begins with a small letter or "$" becomes its value. `from` says in the log
// where a text with a mistake stands.
std::string FillTemplate(const std::string& text, std::string_view from = "");
// With values from elsewhere.
using ValueOf = std::function<std::string(std::string_view reference)>;
std::string FillTemplate(const std::string& text, const ValueOf& valueOf);
// A text by its id, filled and then formatted.
std::string FormatText(const std::string& id, const Args& args = {});

// Expressions: "r.hp" of the player, "r90001.name", "t3001.price" of a thing, "v3" and "v.k" of the story, ".y" of the
// session, "gv182" a constant, "s1001" a text, "d6" a die, "wt3" an index weighted by variables 1 to 3, "vr2.name" of
// the role that variable 2 names, "$..." a script.
std::string EvalValue(const std::string& expression, std::string_view from = "");
// The object as well: none when the expression names a text or nothing.
std::string EvalValueWithObject(const std::string& expression, Ref<Object>& object);
// Writes a value, "r.hp" and "100", or runs an operation on variables of the story: add, sub, mul, div, neg, if,
// switch, split. "add5" and "3" adds 5 to variable 3.
Ref<Object> SetValue(const std::string& expression, const std::string& value, std::string_view from = "");
bool IsExpression(std::string_view text);  // whether it can be read as one; whom it names may still be missing
bool IsVarOrScript(const std::string& text);
std::string ScriptPart(const std::string& text);

// "t3001" is "t" and the rest "3001": at the first digit or "-".
std::string SplitAtNumber(const std::string& text, std::string& rest);

std::string PercentText(float ratio, int decimals, bool plus);  // 0.125 is "12.5%"
std::string SignedText(int64_t value);                          // with "+" from 0 on
std::string Counted(const std::string& name, int64_t count);    // "Duck Egg × 3"
std::string Headline(std::string text);                         // "three stars" at the beginning of a line

// Parts of a text that are joined later.
class StringArray {
 public:
  void Add(const std::string& text, const std::string& value = "", const std::string& separator = "");
  std::string Join(const std::string& separator) { return ::Join(separator, items); }

  std::vector<std::string> items;
};
}  // namespace StringUtil
