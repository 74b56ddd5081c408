// Whether a life has come to a window yet, by the window's name. Buttons with `opens` ask it by themselves; whoever
// else offers a way to a window asks here. A row of table "window" says when that is, and with which news:
//
//   "UIRelation": {"when": "r.age>=17", "needs": "r.n16>=1", "text": 21014}
//
// `when` and `needs` are conditions as those of story events. From `when` on the window is there; an account that has
// met it has it from the first day of its next lives. `needs` is what the window has to show, and asked always: nothing
// empty is offered. `text` is told once in an account, and links to the window. A window without a row is always there;
// a row that is named after none is only told.
#pragma once
#include <string>

namespace Meetings {
bool HasCome(const std::string& window);

// After a year, and after what may have brought a life to a window: tells of one that is new and shows the buttons that
// lead there. `Begin` is for the first day, when nothing is news.
void Begin();
void Refresh();

// What the account has once been shown: windows and whatever else comes only once.
bool Seen(const std::string& what);
void MarkSeen(const std::string& what);
}  // namespace Meetings
