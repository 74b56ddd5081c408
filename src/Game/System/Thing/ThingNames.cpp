#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
// The beginning or the end of a name, in both languages.
struct Part {
  std::string chinese, english;
  bool operator==(const Part& other) const { return chinese == other.chinese; }
};

template <class T>
void AddNew(std::vector<T>& list, const T& value) {
  if (std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
}

// A Chinese name ends with as many characters as its row says, an English one with its last word.
std::pair<Part, Part> Divide(const Ref<JsonObject>& row) {
  std::string chinese = ConfigRowUtil::GetNameIn(Language::ChineseSimplified, row),
              english = ConfigRowUtil::GetNameIn(Language::English, row);
  std::string ending = C::Fields(row->Get("rand_name"), ';').Text(0);
  size_t length = CharCount(chinese), last = ending.empty() ? 1 : std::max(0, Value(ending).ToInt());
  size_t cut = length - std::min(length, last), blank = english.rfind(' ');
  Part end{std::string(CutChars(chinese, cut)), english.substr(blank == english.npos ? 0 : blank + 1)};
  return {{std::string(CutChars(chinese, 0, cut)), english.substr(0, blank == english.npos ? 0 : blank + 1)}, end};
}

// Skills of one kind that lend their names and icons.
Rows Lenders(int subKind) {
  Rows rows;
  auto table = C::Table("thing");
  if (!table) return rows;
  for (auto [id, value] : table->Each()) {
    auto row = value.To<JsonObject>();
    if (row && Thing::GetTypeOfId(id.Str()) == ThingType::Skill && row->Int("param0") == subKind &&
        row->Text("rand_name") != "0")
      rows.push_back(row);
  }
  return rows;
}
}  // namespace

void ThingSystem::SetRandomName(const Ref<JsonObject>& row, int subKind, const RowFilter& accepts) {
  std::vector<Part> beginnings, endings;
  for (auto& lender : Lenders(subKind)) {
    auto [beginning, ending] = Divide(lender);
    AddNew(beginnings, beginning);
    if (!accepts || accepts(lender)) AddNew(endings, ending);
  }
  constexpr int kTries = 20;
  for (int tries = 0; tries < 2 * kTries; ++tries) {
    if (tries == kTries)  // its own kind has no more to lend
      for (auto& lender : Lenders(SkillKind::Atk)) AddNew(beginnings, Divide(lender).first);
    const Part ending = Common::OneOf(endings), beginning = Common::OneOf(beginnings);
    ConfigRowUtil::SetName(row, beginning.chinese + ending.chinese, beginning.english + ending.english);
    if (!IsNameTaken(row)) return;
  }
}

// By one of the country's, or by one that was made in this life.
bool ThingSystem::IsNameTaken(const Ref<JsonObject>& named) const {
  const std::string name = ConfigRowUtil::GetName(named, false);
  auto isCalled = [&](auto& row) {
    return row->Int("type") == ThingType::Skill && ConfigRowUtil::GetName(row, false) == name;
  };
  return std::ranges::any_of(C::Rows("thing"), isCalled) || std::ranges::any_of(randomData, isCalled);
}

std::string ThingSystem::RandomIcon(int subKind, const RowFilter& accepts) {
  std::vector<std::string> icons;
  for (auto& lender : Lenders(subKind))
    if (!accepts || accepts(lender)) AddNew(icons, lender->Text("icon"));
  return Common::OneOf(icons);
}
