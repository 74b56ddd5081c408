/*
 * Fills the references in texts, such as "{r.name}", with values of the running game, and writes
 * values back under the same names. A template goes through Fill, which finds the references, to
 * Evaluate, which runs a script or splits the name at its point; Find then turns the first half
 * into a Subject, and Get asks that for the field. SetValue takes the same way through Find, but
 * hands names that Find doesn't know to Operate, which reckons with the story's variables. These
 * belong to the story that is active at that moment.
 */
#include "Game/Common/StringUtil.h"

#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/GoodEnglish.h"
#include "Framework/System/Script/ScriptSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/IEventVar.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
std::string Variable(const std::string& name) {
  auto* story = GameEventSystem::active.Get();
  return story ? story->GetVarString(name) : "0";
}

// The variables of the story: one by its number, or all by their names.
struct StoryVars : Object, IEventVar {
  std::string name;
  // "v12" sets `name` to "12", and what follows a point is ignored; "v.gold" leaves it empty, and
  // the key is "gold".
  const std::string& Key(const std::string& field) const { return name.empty() ? field : name; }
  std::string GetVar(const std::string& field) override { return Variable(Key(field)); }
  void SetVar(const std::string& field, const std::string& value) override {
    GameEventSystem::active->SetVar(Key(field), value);
  }
};

// What the part before the point stands for.
struct Subject {
  // Unknown is a name that Find has no kind for. Missing is a known kind with nobody behind it: it
  // reads as empty text, and no mistake is told.
  enum Kind { Unknown, Missing, Text, Object };
  Subject(Kind k = Unknown) : kind(k) {}
  Subject(std::string plain) : kind(Text), text(std::move(plain)) {}
  template <class T>
  Subject(Found<T> found) : kind(found ? Object : Missing), object(found), vars(found) {}

  std::string Get(const std::string& field) { return vars ? vars->GetVar(field) : text; }

  Kind kind;
  std::string text;
  Ref<::Object> object;
  IEventVar* vars = nullptr;
};

int WeightedVariable(int count) {
  std::vector<int> weights;
  for (int i = 1; i <= count; ++i) weights.push_back(Value(Variable(std::to_string(i))).ToInt());
  return count < 2 ? 0 : Common::WeightedIndex(weights);
}

// "r" and "100020"; an id is taken whole, as a mod may have given it a point of its own.
Subject Find(std::string_view kind, const std::string& id) {
  if (kind == "v") {
    // One object serves the references to variables, and each Find of this kind renames it, so a
    // Subject of it must be used before the next one is sought.
    static auto& vars = *new Ref<StoryVars>(Make<StoryVars>());
    vars->name = id;
    return Found(vars.Get());
  }
  // The bare "v" has to be caught before this. Each "v" in front is one more look-up: with "5" in
  // variable 2 and "100020" in variable 5, "vvr2" is role 100020.
  if (kind.starts_with('v')) return Find(kind.substr(1), Variable(id));  // "vr2" is the role whose id is in variable 2

  // A name that starts with the point asks the current game; a bare number such as "12" stands for
  // itself.
  if (kind.empty() && id.empty()) return GameUtil::CurGame();
  if (kind.empty()) return id;
  if (kind == "r") {
    if (!RoleSystem::active) return Subject::Missing;
    return RoleSystem::active->GetRole(id.empty() ? GameUtil::PlayerId : id);
  }
  if (kind == "t") return Found(ThingFactory::Sample(id).Get());
  if (kind == "s") return C::Text(id);
  const int n = Value(id).ToInt();
  if (kind == "gv") return C::Global(static_cast<Constant>(n));
  if (kind == "d") return std::to_string(n > 0 ? Common::Rand(n) : 0);
  if (kind == "wt") return std::to_string(WeightedVariable(n));
  return Subject::Unknown;
}
Subject Find(std::string_view name) {
  std::string id, kind = StringUtil::SplitAtNumber(std::string(name), id);
  return Find(kind, id);
}

// "r.name" is "r" and "name"; what follows a second point counts nothing.
std::pair<std::string_view, std::string> SplitField(std::string_view expression) {
  size_t point = expression.find('.');
  if (point == expression.npos) return {expression, ""};
  return {expression.substr(0, point),
          std::string(expression.substr(point + 1, expression.find('.', point + 1) - point - 1))};
}

// A mistake in the tables, told once however often it is met.
void TellUnknown(std::string_view expression, std::string_view from) {
  static auto& told = *new std::set<std::string, std::less<>>;
  if (told.emplace(expression).second) Log::Error("nothing is called \"{0}\": {1}", {expression, from});
}

// A script that fails is told with its stack; the story goes on.
std::string RunScript(const std::string& code, std::string_view from) {
  std::string result;
  Guarded([&] { result = App::Script()->Eval(code).ToStr(); },
          [&] { return std::string(from.empty() ? std::string_view(code) : from); });
  return result;
}

std::string Evaluate(std::string_view expression, std::string_view from) {
  // Tried before the split, since code may hold points and digits of its own.
  if (expression.starts_with(StringUtil::scriptMark)) return RunScript(std::string(expression.substr(1)), from);
  auto [name, field] = SplitField(expression);
  Subject subject = Find(name);
  if (subject.kind == Subject::Unknown) TellUnknown(expression, from);
  return subject.Get(field);
}

// Fills in one pass, so that no value is taken for a reference.
std::string Fill(const std::string& text, const StringUtil::ValueOf& valueOf) {
  std::string filled;
  size_t done = 0;
  std::vector<std::pair<std::string_view, std::string>> values;
  for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
    // An opening brace found first means that this "{" starts no reference, and the scan moves on
    // to the next.
    size_t close = text.find_first_of("{}", open + 1);
    if (close == text.npos) break;
    std::string_view reference(text.data() + open + 1, close - open - 1);
    // "{0}" and "{r}" stay as they are: the first is left for Format, and a name needs at least
    // two characters.
    bool isReference = text[close] == '}' && reference.size() > 1 &&
                       ((reference[0] >= 'a' && reference[0] <= 'z') || reference[0] == StringUtil::scriptMark);
    if (!isReference) continue;

    // Asked at each place, though a repeated reference shows its first value: two "{d6}" read
    // alike, while a script that changes something does so twice.
    std::string value = valueOf(reference);
    // The same reference reads the same in the whole text.
    auto same = std::find_if(values.begin(), values.end(), [&](auto& known) { return known.first == reference; });
    if (same == values.end()) same = values.insert(same, {reference, std::move(value)});
    filled.append(text, done, open - done) += same->second;
    done = close + 1;
  }
  return done ? filled.append(text, done) : text;
}

// For a text that is formatted afterwards the braces of values are doubled.
std::string Fill(const std::string& text, std::string_view from, bool forFormat) {
  return Fill(text, [&](std::string_view reference) {
    const std::string value = Evaluate(reference, from.empty() ? std::string_view(text) : from);
    return forFormat ? Replace(Replace(value, "{", "{{"), "}", "}}") : value;
  });
}

// Operations on the variables of the story: "add5" with the value "3" adds 5 to variable 3.
void Operate(std::string_view operation, const std::string& value, std::string_view from) {
  std::string number, name = StringUtil::SplitAtNumber(std::string(operation), number);
  GameEventSystem& story = *GameEventSystem::active;
  int n = Value(number).ToInt(), v = Value(value).ToInt();
  auto change = [&](auto result) { story.SetVar(value, static_cast<int64_t>(result(story.GetVar(value)))); };

  // Unsigned, so that an overflow wraps round instead of being undefined. A negative n still comes
  // out right: "add-5" on 3 gives -2 after the cast back.
  if (name == "add") return change([&](uint64_t a) { return a + n; });
  if (name == "sub") return change([&](uint64_t a) { return a - n; });
  if (name == "mul") return change([&](uint64_t a) { return a * n; });
  if (name == "div") return change([&](int64_t a) { return n ? Divide(a, n) : 0; });
  // Cut to the range of int first, so that the negation always fits.
  if (name == "neg") return change([&](int64_t a) { return 0 - static_cast<int64_t>(ClampToInt(a)); });
  // "if4" with the value "7" puts variable 2 into variable 4 when that holds 7, and variable 1
  // otherwise.
  if (name == "if") return story.SetVar(number, story.GetVarString(story.GetVar(number) == v ? 2 : 1));
  // "switch4" with the value "2" puts variable 3 into variable 4, so the choices count from 0.
  if (name == "switch") return story.SetVar(number, story.GetVarString(v + 1));
  if (name != "split") return TellUnknown(operation, from);
  int i = 0;
  // "split1" cuts at commas, anything else at semicolons: "a;b" puts "a" into variable 1 and "b"
  // into 2, and later variables keep what they had.
  for (auto& piece : Split(value, n == 1 ? "," : ";")) story.SetVar(++i, piece);
}
}  // namespace

namespace StringUtil {
std::string FillTemplate(const std::string& text, std::string_view from) {
  return GoodEnglish(Fill(text, from, false));
}
std::string FillTemplate(const std::string& text, const ValueOf& valueOf) { return GoodEnglish(Fill(text, valueOf)); }

std::string FormatText(const std::string& id, const Args& args) {
  std::string text = C::TextOrRaw(id), from = "text " + id;
  // Without args no formatting follows, so the braces of values aren't doubled.
  if (args.empty()) return FillTemplate(text, from);
  try {
    return GoodEnglish(::Format(Fill(text, from, true), args));
  } catch (const FormatError& error) {
    // A text that the player has rewritten gives way to that of the table.
    std::string own = Common::GetText(id, Common::CurrentLanguage(), false);
    if (own == text) Log::Error("{0}: {1}", {from, error.what()});
    return GoodEnglish(FormatLine(Fill(own, from, true), args));
  }
}

std::string EvalValue(const std::string& expression, std::string_view from) { return Evaluate(expression, from); }

// Runs no script and tells no unknown name; `object` becomes null when the subject is a plain
// text, Missing or Unknown.
std::string EvalValueWithObject(const std::string& expression, Ref<Object>& object) {
  auto [name, field] = SplitField(expression);
  Subject subject = Find(name);
  object = subject.object;
  return subject.Get(field);
}

// An Unknown subject is no mistake yet, as "add5" is one too; Operate tells of those it can't
// place either. A Missing one takes no value, and the answer is null.
Ref<Object> SetValue(const std::string& expression, const std::string& value, std::string_view from) {
  auto [name, field] = SplitField(expression);
  Subject subject = Find(name);
  if (subject.vars)
    subject.vars->SetVar(field, value);
  else if (subject.kind == Subject::Text)
    Log::Warning("typeof[{0}] can't be set var", {"String"});
  else if (subject.kind == Subject::Unknown)
    Operate(name, value, from);
  return subject.object;
}

bool IsExpression(std::string_view text) {
  if (text.starts_with(scriptMark)) return true;
  std::string_view kind = text.substr(0, text.find_first_of("0123456789-."));
  while (kind.starts_with('v')) kind.remove_prefix(1);  // what a variable names
  // Has to match the kinds that Find takes. "vr2" is cut to "vr" and then "r", which is known;
  // "village" comes to "illage", which is not; a plain number comes to the empty kind and passes.
  constexpr std::string_view known[] = {"", "r", "t", "s", "gv", "d", "wt"};
  return !text.empty() && std::ranges::find(known, kind) != std::end(known);
}
bool IsVarOrScript(const std::string& text) {  // and not an id of the mod "village"
  return text.starts_with(scriptMark) || (text.starts_with('v') && IsExpression(text));
}
std::string ScriptPart(const std::string& text) { return text.starts_with(scriptMark) ? text.substr(1) : ""; }

// The number starts at the first digit or minus: "add-5" gives "add" and "-5". Without one the
// whole text is returned and `rest` is empty.
std::string SplitAtNumber(const std::string& text, std::string& rest) {
  size_t at = std::min(text.find_first_of("0123456789-"), text.size());
  rest = text.substr(at);
  return text.substr(0, at);
}

std::string PercentText(float ratio, int decimals, bool plus) {
  std::string number = FixedText(ratio * 100, decimals);
  // Zeros are cut only behind a point: 0.5 with one decimal goes from "50.0" through "50." to
  // "50%", but a plain "50" must not shrink to "5".
  if (number.find('.') != number.npos) number.erase(number.find_last_not_of('0') + 1);
  if (number.ends_with('.')) number.pop_back();
  return (plus && ratio >= 0 ? "+" : "") + number + "%";
}
std::string Counted(const std::string& name, int64_t count) { return name + " × " + std::to_string(count); }
std::string Headline(std::string text) {
  if (!text.empty()) text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
  return text;
}

// A minus comes with the number itself; 0 reads "+0".
std::string SignedText(int64_t value) { return (value >= 0 ? "+" : "") + std::to_string(value); }

void StringArray::Add(const std::string& text, const std::string& value, const std::string& separator) {
  items.push_back(value.empty() ? text : text + separator + value);
}
}  // namespace StringUtil
