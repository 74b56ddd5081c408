/*
 * Holds one remembered event of a life as a key and a value, joins later ones to it and turns it
 * into a line of text. What the two strings mean depends on the type: points of type None keep the
 * question that was asked and the names it spoke of, the others keep numbers, ids or lists.
 * NoteQuestion writes what StoryText reads back, while LineText puts together ValueText and
 * KeyText. The lists of pieces are split from the strings when first needed.
 */
#include "Game/System/Log/LogPoint.h"

#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Event/GameEvent.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Log/LogSystem.h"
#include "Game/System/Relation/RoleFeel.h"

void LogPoint::Fields(Record& r) {
  BaseObject::Fields(r);
  r("k", key, "");
  r("v", value, "");
  // Goes through Set so that lists split from an earlier key or value are dropped.
  if (r.Reading()) Set(std::string(key), std::string(value));
}

void LogPoint::Set(const std::string& k, const std::string& v) {
  key = k;
  value = v;
  keyList.clear();
  valueList.clear();
}

int LogPoint::IntValue() { return ::Value(value).ToInt(); }

// Split once and kept until Set clears it. The reference is good only until the value changes, so
// Merge takes a copy before it adds to the list.
const std::vector<std::string>& LogPoint::ValueList() {
  if (valueList.empty()) valueList = Split(value, ";");
  return valueList;
}

const std::vector<std::string>& LogPoint::KeyList() {
  if (keyList.empty()) keyList = Split(key, ";");
  return keyList;
}

namespace {
// Three are named; an empty fourth says that there were more.
std::string Shortened(std::vector<std::string>& list) {
  // Changes the caller's list as well as the text, so both agree: a, b, c and d become "a;b;c;".
  if (list.size() > 3) list.back().clear();
  return Join(";", list);
}

// The names of the pieces, with ".." when there were more than three.
template <class F>
std::string Names(const std::vector<std::string>& pieces, F nameOf) {
  std::vector<std::string> names;
  size_t number = 0;
  for (const std::string& piece : pieces) {
    if (piece.empty()) continue;
    // The number moves on even if a piece has no name, because SkillMake uses it to find the kind
    // that belongs to the piece.
    if (std::string name = nameOf(piece, number++); !name.empty()) names.push_back(name);
  }
  return C::List(names) + (pieces.size() > 3 ? ".." : "");
}

// What the story asked before it came to this, and what was answered.
struct Asked {
  Ids wordings;
  std::string answer;
};
using Questions = OrderedMap<Asked>;  // by whatever an answer leads to, at once or by steps

// Carries a question on to every event that an answer leads to, step by step. The first answer to
// arrive stays; wordings are collected from all.
void LeadOn(const std::string& event, const Asked& asked, Questions& all) {
  if (!all.Has(event)) all[event].answer = asked.answer;  // of several, the one that fits every life comes first
  Ids& wordings = all[event].wordings;
  const size_t known = wordings.size();
  for (auto& text : asked.wordings)
    if (!Contains(wordings, text)) wordings.push_back(text);
  // Ends the walk when nothing new was added. Events that lead back to each other would otherwise
  // go round forever.
  if (wordings.size() == known) return;
  if (auto row = C::FindRow("event", event))
    for (const std::string& next : GameEvent::Following(*row)) LeadOn(next, asked, all);
}

Questions ReadQuestions() {
  Questions all;
  for (auto& row : C::Rows("event")) {
    if (row->Int("type") != static_cast<int>(GameEvent::Kind::Choice)) continue;
    // Each answer is its text followed by the events it may lead to; of those, only the part
    // before the "-" is the id.
    for (auto& answer : C::Entries(row->Get("param0"), ' '))
      for (size_t i = 1; i < answer.Size(); ++i)
        LeadOn(C::Entry(answer.Text(i), '-').Text(0), {GameEvent::Wordings(*row), answer.Text(0)}, all);
  }
  return all;
}

const Asked* QuestionBefore(const std::string& event) {
  static auto& questions = *new C::FromTable<Questions>("event", ReadQuestions);
  return questions.Get().Find(event);
}

// What "vr1900.name" stands for, as it can be kept.
std::string Kept(std::string_view reference) {
  Ref<Object> object;
  const std::string value = StringUtil::EvalValueWithObject(std::string(reference), object);
  auto* role = dynamic_cast<Role*>(object.Get());
  // A role's name is kept in the form that ParseRoleParam can read back later; anything else is
  // kept as the value it has now.
  return role && reference.ends_with(".name") ? LogSystem::CheckRoleParam(role) : value;
}

constexpr char kStandsFor = '>';  // which no name has

// Of "3;$12" this gives "3" and After gives "$12". Without a ";" this gives the whole text and
// After nothing.
std::string Before(const std::string& text) { return text.substr(0, text.find(';')); }
std::string After(const std::string& text) {
  size_t at = text.find(';');
  return at == text.npos ? "" : text.substr(at + 1);
}
}  // namespace

void LogPoint::SetValueList(std::vector<std::string> list) {
  // The text has to be made before the list is moved away, and Shortened has by then emptied the
  // last piece in the list too.
  value = Shortened(list);
  valueList = std::move(list);
}

void LogPoint::SetKeyList(std::vector<std::string> list) {
  key = Shortened(list);
  keyList = std::move(list);
}

// A question has other words the second time, and the variables that say whom it speaks of end with the life.
void LogPoint::NoteQuestion() {
  // The other types use key and value for their own data, which this would overwrite.
  if (Type() != LogPointType::None) return;
  Ids texts{Column("desc").ToStr()};
  if (const Asked* asked = QuestionBefore(tid)) {
    const std::string& wording = GameEventSystem::active->wording;
    // The wording shown last is taken only if it belongs to this question; otherwise the first one
    // stands in.
    value = Contains(asked->wordings, wording) ? wording : asked->wordings[0];
    texts.insert(texts.end(), {value, asked->answer});
  }
  OrderedMap<std::string> names;
  const auto note = [&](std::string_view reference) { return names[std::string(reference)] = Kept(reference); };
  // The filled text is thrown away. The call is made only for note, which is asked for each
  // reference and collects what it stands for now.
  for (const std::string& text : texts) StringUtil::FillTemplate(C::TextOrRaw(text), note);
  std::vector<std::string> pairs;
  for (auto [reference, name] : names.Each()) pairs.push_back(reference.Str() + kStandsFor + name);
  key = Join(";", pairs);
}

std::string LogPoint::StoryText(bool rich) {
  const auto told = [&](const std::string& text) {
    return StringUtil::FillTemplate(C::TextOrRaw(text), [&](std::string_view reference) {
      for (auto& pair : C::Entries(key, kStandsFor))
        if (pair.Text(0) == reference) return LogSystem::ParseRoleParam(pair.Text(1));
      return std::string();
    });
  };
  const std::string outcome = told(Column("desc").ToStr());
  const Asked* asked = QuestionBefore(tid);
  // Without a question before it, or without a set answer, the outcome is told alone.
  if (!asked || !C::IsSet(asked->answer)) return outcome;
  const std::string question =
      told(value.empty() ? asked->wordings[0] : value) + "\n" + C::Format(2461, {told(asked->answer)});
  return (rich ? "<color=quiet>" + question + "</color>" : question) + "\n" + outcome;
}

bool LogPoint::IsBetterThan(LogPoint* other) {
  // Equal values are not better, so the older point holds its ground. Every type other than Max
  // prefers the smaller value.
  return ValueType() == CombineMode::Max ? IntValue() > other->IntValue() : IntValue() < other->IntValue();
}

void LogPoint::Merge(LogPoint* newer) {
  const bool keys = KeyType() == CombineMode::Array;
  if (ValueType() == CombineMode::Array) {
    std::vector<std::string> list = ValueList();
    // A value already listed is skipped, unless keys are listed too: then each value needs its key
    // at the same position, and leaving one out would shift the rest.
    if (keys || !Contains(list, newer->value)) {
      list.push_back(newer->value);
      SetValueList(std::move(list));
    }
  } else if (ValueType() == CombineMode::Add) {
    // Added in 64 bits, since two ints may exceed one. The key stays as it was.
    Set(key, std::to_string(int64_t{IntValue()} + newer->IntValue()));
  }
  if (!keys) return;
  std::vector<std::string> list = KeyList();
  list.push_back(newer->key);
  SetKeyList(std::move(list));
}

std::string LogPoint::LineText(bool rich) {
  if (Type() == LogPointType::None) return StoryText(rich);
  std::string text = Column("desc").ToStr();
  switch (Type()) {
    case LogPointType::PlaceKill: text = IntValue() == 0 ? "4718" : "4719"; break;
    case LogPointType::RelaMgr: text = IntValue() == 1 ? "4720" : "4721"; break;
    case LogPointType::RelaTeam: text = IntValue() == 1 ? "4722" : "4723"; break;
    default: break;
  }
  const Args args{ValueText(rich), KeyText(rich)};
  // The cell has brackets of its own around the value, which are taken away here; in plain text
  // those from ValueText remain.
  if (Type() == LogPointType::EventProp)
    return Replace(C::FormatCell(text, args), "[" + args[0].ToStr() + "]", args[0].ToStr());
  return C::FormatCell(text, args);
}

std::string LogPoint::ValueText(bool rich) {
  std::string s = value;
  switch (Type()) {
    case LogPointType::Title:
      s = Names(ValueList(), [](const std::string& id, size_t) {
        auto title = AchieveSystem::active ? AchieveSystem::active->GetTitle(id) : nullptr;
        return title ? title->Name() : "";
      });
      break;
    case LogPointType::RoleStar:
    case LogPointType::SkillStar: s = GameUtil::StarText(IntValue()); break;
    case LogPointType::RolePass:
      s = Names(ValueList(), [](const std::string& id, size_t) {
        auto row = C::FindRow("role_pass", id);
        return row ? ConfigRowUtil::GetName(row) : "";
      });
      break;
    case LogPointType::SkillMake:
      s = Names(ValueList(), [this](const std::string& name, size_t i) {
        const auto& kinds = KeyList();
        return Skill::GetKindName(i < kinds.size() ? ::Value(kinds[i]).ToInt() : 0) + "·" + name;
      });
      break;
    case LogPointType::PlacePos:
    case LogPointType::PlaceCreate: s = key; break;
    case LogPointType::PlaceEnter: s = C::Format(IntValue() == 1 ? 28450 : 28451, {key}); break;
    case LogPointType::PlaceKill: s = Before(key); break;
    case LogPointType::RelaMgr: s = LogSystem::ParseRoleParam(After(key)); break;
    // The key may come without the "$" in front, so it is added where absent before the name is
    // looked up.
    case LogPointType::RelaTeam: s = LogSystem::ParseRoleParam(key.starts_with('$') ? key : "$" + key); break;
    case LogPointType::RelaBorn: s = LogSystem::ParseRoleParam(Before(key)); break;
    case LogPointType::FightPrac: s = C::Format(4403, {value}); break;
    case LogPointType::EventMain: s = C::Text(4728); break;
    case LogPointType::EventProp:
      s = BaseBattleObject::GetPropName(GameEvent::Param0Key(tid)) + " " +
          StringUtil::SignedText(::Value(value).ToLong());
      break;
    case LogPointType::EventRela:
      s = key.empty() ? Role::GetRoleName(Column("key").ToStr()) : LogSystem::ParseRoleParam(key);
      break;
    default: break;
  }
  // Plain text marks the value with brackets, rich text with the colour of the type, or not at all
  // if it has none.
  if (!rich) return "[" + s + "]";
  return ValueColor().empty() ? s : "<color=" + ValueColor() + ">" + s + "</color>";
}

std::string LogPoint::KeyText(bool rich) {
  std::string s;
  switch (Type()) {
    case LogPointType::SkillStar:
    case LogPointType::EquipLv: s = LogSystem::ParseThingParam(key); break;
    case LogPointType::PlaceKill: s = After(key); break;
    case LogPointType::RelaMgr: s = RelationText::GetText(::Value(Before(key)).ToInt()); break;
    case LogPointType::RelaBorn: s = LogSystem::ParseRoleParam(After(key)); break;
    case LogPointType::EventRela: s = RelationText::GetText(Column("value").ToInt()); break;
    default: break;
  }
  // Types without a key text return here, so that no empty brackets or colour tags get into the
  // line.
  if (s.empty()) return s;
  if (!rich) return "[" + s + "]";
  return KeyColor().empty() ? s : "<color=" + KeyColor() + ">" + s + "</color>";
}
