// What people say. Their own lines come in order, between them what somebody says who is loved, a master, a pupil or a
// foe, and now and then a wish. Nothing comes twice in a life until everything was told.
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

namespace {
Ids SharedLines(const std::string& row) {
  auto shared = C::FindRow("talk", row);
  return shared ? C::Words(shared->Get("lines")) : Ids();
}

// One's own child talks by the years since it was born.
Ids ChildLines(Role* child) {
  const int years = RelationSystem::YearsSinceBirth(child->tid);
  for (int age : {9, 6, 3})
    if (years >= age) return SharedLines("child" + std::to_string(age));
  return SharedLines("child0");
}

// What the other says for being so close to the player, or so far.
Ids TieLines(int playerIsTo) {
  if (playerIsTo & RoleFeel::Lover) return SharedLines("lover");
  if (playerIsTo & RoleFeel::Master) return SharedLines(playerIsTo & RoleFeel::MasterTeacher ? "pupil" : "master");
  return playerIsTo & RoleFeel::Hatred ? SharedLines("foe") : Ids();
}

// Which wish comes after so many talks, or -1: the first with the third talk, and the others ever more seldom.
int WishAt(int talks) {
  int wish = 0;
  while ((wish + 1) * (wish + 2) < talks) ++wish;
  return (wish + 1) * (wish + 2) == talks ? wish : -1;
}

// Of all presents in turn, the dearest first, and last those that somebody can't stand.
std::string Wish(Role* role, int number) {
  std::vector<std::pair<float, std::string>> tastes;
  for (auto [id, taste] : role->Likes().Each()) tastes.emplace_back(taste, id.Str());
  if (tastes.empty()) return "";
  std::ranges::stable_sort(tastes, std::greater(), [](auto& one) { return one.first; });
  const auto& [taste, thing] = tastes[static_cast<size_t>(number) % tastes.size()];
  const std::string own = role->Column("wish").ToStr();
  return C::FormatCell(taste < 1 ? "4449" : C::IsSet(own) ? own : "4448", {Thing::GetShowName(thing)});
}
}  // namespace

std::string RelationSystem::NextTalk(Role* role) {
  constexpr int kSpeaks = 3;  // years old
  const int playerIsTo = GetSpecialRelation(GameUtil::PlayerId, role->tid);
  const bool babbles = playerIsTo & RoleFeel::RelativeParent && YearsSinceBirth(role->tid) < kSpeaks;
  const int before = babbles ? 0 : talksInLife[role->tid]++;
  if (const int wish = WishAt(before); wish >= 0)
    if (std::string line = Wish(role, wish); !line.empty()) return line;

  Ids lines = playerIsTo & RoleFeel::RelativeParent ? ChildLines(role) : before % 3 == 1 ? TieLines(playerIsTo) : Ids();
  if (lines.empty()) {
    lines = C::Words(role->Column("talk"));
    for (auto& line : SharedLines("anybody")) lines.push_back(line);
  }
  return lines.empty() ? "…" : C::TextOrRaw(NextLine(lines));
}

std::string RelationSystem::NextLine(const Ids& lines) {
  auto told = [&](const std::string& line) { return toldLines.Get(line); };
  const std::string line =
      *std::min_element(lines.begin(), lines.end(), [&](auto& a, auto& b) { return told(a) < told(b); });
  ++toldLines[line];
  return line;
}

std::string RelationSystem::Shared(const std::string& row) {
  const Ids lines = SharedLines(row);
  return lines.empty() ? "" : NextLine(lines);
}

std::string RelationSystem::Unread(const std::string& row) {
  Ids lines = SharedLines(row);
  std::ranges::stable_sort(lines, {}, [&](auto& line) { return toldLines.Get(line); });
  for (auto& line : lines) {
    const std::string text = C::Text(line);
    if (EventLog::Told(text.substr(text.rfind('}') + 1))) continue;  // whoever it was about
    ++toldLines[line];
    return line;
  }
  return "";
}

// What somebody says of their own belongs to them, whoever hears it.
OrderedMap<int> RelationSystem::TalkHeard() const {
  OrderedMap<int> heard;
  for (auto& row : C::Rows("talk"))
    for (auto& line : C::Words(row->Get("lines")))
      if (const int times = toldLines.Get(line)) heard[line] = times;
  return heard;
}

void RelationSystem::HeardBefore(const OrderedMap<int>& talk) { toldLines = talk; }
