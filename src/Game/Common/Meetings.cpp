/*
 * Keeps the account's list of what it has been shown and tells what a life has newly come to.
 * Begin runs on a life's first day and quietly marks what needs no news; Refresh then walks the
 * same table through ForNew, tells at most one text a year and marks it as seen. Both end by
 * having the buttons that lead to windows shown anew.
 */
#include "Game/Common/Meetings.h"

#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventCondition.h"
#include "Game/System/Event/EventLog.h"

namespace {
constexpr const char* kKey = "seen";
int toldIn = -1;  // the year of the last news: they come one after another

bool Holds(const Ref<JsonObject>& row, const Name& column) { return EventConditions(row->Text(column)).Check(); }
Ids SeenSoFar() { return Split(EncryptedPrefs::GetString(kKey), ";"); }

// Each window that the player of now could open and has never met, and what else is news once.
template <class F>
void ForNew(F meet) {
  auto table = GameUtil::Player() ? C::Table("window") : nullptr;
  if (!table) return;
  for (auto [name, value] : table->Each()) {
    const std::string window = name.Str();
    auto row = value.To<JsonObject>();
    const bool isThere = !window.starts_with("UI") || App::UI()->HasWindow(window);
    if (row && isThere && !Meetings::Seen(window) && Meetings::HasCome(window)) meet(window, *row);
  }
}
}  // namespace

bool Meetings::HasCome(const std::string& window) {
  auto row = GameUtil::Player() ? C::FindRow("window", window) : nullptr;
  // Without a player no row is looked up, and the answer is true.
  return !row || ((Seen(window) || Holds(row, "when")) && Holds(row, "needs"));
}

void Meetings::Begin() {
  toldIn = -1;
  // A life that was lived with another account knows its way.
  const bool fromElsewhere = GameUtil::CurGame()->Loaded && EncryptedPrefs::GetString(kKey).empty();
  // Rows with a text stay unseen here, unless the life comes from elsewhere, so that Refresh can
  // still tell them.
  ForNew([fromElsewhere](const std::string& window, JsonObject& row) {
    if (fromElsewhere || row.Text("text").empty()) MarkSeen(window);
  });
  App::UI()->ShowWaysToWindows();
}

void Meetings::Refresh() {
  const int year = GameUtil::CurGame() ? GameUtil::CurGame()->round : 0;
  ForNew([year](const std::string& window, JsonObject& row) {
    const std::string text = row.Text("text");
    // Leaves before MarkSeen, so this news stays unseen and can be told by a Refresh in a later
    // year.
    if (!text.empty() && toldIn == year) return;
    MarkSeen(window);
    if (text.empty()) return;
    toldIn = year;
    EventLog::Tell(EventLog::LogType::Log, StringUtil::FormatText(text), "");
  });
  App::UI()->ShowWaysToWindows();
}

bool Meetings::Seen(const std::string& what) { return Contains(SeenSoFar(), what); }

void Meetings::MarkSeen(const std::string& what) {
  Ids seen = SeenSoFar();
  if (Contains(seen, what)) return;
  seen.push_back(what);
  // Drops an empty piece, so that the list never starts with a bare separator.
  std::erase(seen, "");
  EncryptedPrefs::SetString(kKey, Join(";", seen));
}
