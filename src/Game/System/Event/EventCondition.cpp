/*
 * Splits the text of a condition once into key, operator and value, or keeps it whole as a script,
 * and works out the values afresh at each check. A group makes one condition of each piece of its
 * text and joins their results with "and" or "or". An empty text gives a group without conditions,
 * which holds.
 */
#include "Game/System/Event/EventCondition.h"

#include "Game/Common/StringUtil.h"

EventCondition::EventCondition(const std::string& text) {
  if (std::string code = StringUtil::ScriptPart(text); !code.empty()) {
    isScript = true;
    key = code;
    return;
  }
  key = text;
  // The first operator in the list that occurs anywhere wins, so the longer ones must stand before
  // those they contain. "r.n16>=3" gives "r.n16" and "3"; were ">" tried first, the value would be
  // "=3".
  for (size_t i = 0; i < operators.size(); ++i) {
    size_t at = text.find(operators[i]);
    if (at == text.npos) continue;
    op = static_cast<Operator>(i + 1);
    key = text.substr(0, at);
    value = text.substr(at + std::string_view(operators[i]).size());
    return;
  }
}

int64_t EventCondition::Eval(const std::string& text) { return ::Value(StringUtil::EvalValue(text)).ToLong(); }

bool EventCondition::Check() {
  if (isScript) {
    ::Value result = StringUtil::EvalValue(StringUtil::scriptMark + key);
    return result.ToBool() || result.ToLong() != 0;
  }
  const int64_t left = Eval(key);
  if (op == None) return left != 0;
  const int64_t right = RightValue();
  switch (op) {
    case GreaterEqual: return left >= right;
    case LessEqual: return left <= right;
    case NotEqual: return left != right;
    case Greater: return left > right;
    case Less: return left < right;
    case Equal: return left == right;
    case NotContain: return (left & right) == 0;
    case Contain: return (left & right) != 0;
    default: return true;
  }
}

int EventCondition::Value() {
  if (isScript) return ::Value(StringUtil::EvalValue(StringUtil::scriptMark + key)).ToInt();
  return op == None ? static_cast<int>(Eval(key)) : Check();
}

EventConditions::EventConditions(const std::string& text) {
  if (text.empty()) return;
  if (!StringUtil::ScriptPart(text).empty()) {
    items.push_back(Make<EventCondition>(text));
    return;
  }
  // A comma outranks a semicolon: "a,b;c" is split at the comma only, and "b;c" goes whole into
  // one condition.
  const bool any = text.find(',') == text.npos && text.find(';') != text.npos;
  mode = any ? Mode::Or : Mode::And;
  for (const std::string& one : Split(text, any ? ";" : ","))
    if (!one.empty()) items.push_back(Make<EventCondition>(one));
}

bool EventConditions::Check() {
  auto holds = [](const Ref<EventCondition>& c) { return c->Check(); };
  if (mode == Mode::And) return std::all_of(items.begin(), items.end(), holds);
  return std::any_of(items.begin(), items.end(), holds);
}

bool EventConditions::MayCome() {
  // An upper limit shuts the event when it can no longer be met in time: ".y<16" is shut from 15
  // on, since 15 + 1 >= 16. With another operator only keys in "r.t" can shut it.
  const auto shut = [](const Ref<EventCondition>& c) {
    if (c->op != EventCondition::Less) return c->key.starts_with("r.t") && !c->Check();
    const bool year = c->key == ".y" || c->key.ends_with(".age");  // nothing comes before the next one
    return EventCondition::Eval(c->key) + year >= c->RightValue();
  };
  return mode == Mode::Or || std::ranges::none_of(items, shut);
}

bool EventConditions::IsElsewhere(const std::string& taskId) {
  const auto asksForIt = [&](const Ref<EventCondition>& c) { return c->key == ".due" + taskId; };
  const auto elsewhere = [](const Ref<EventCondition>& c) { return c->key.starts_with("v.") && !c->Check(); };
  return mode == Mode::And && std::ranges::any_of(items, asksForIt) && std::ranges::any_of(items, elsewhere);
}
