/*
 * Builds the help book from the "help" table and shows one lesson at a time. OnAwake reads the
 * chapters once and fills list1; SetChap fills list2 with the chosen chapter's lessons, and
 * SetLess shows the text. OnShow goes the same way, starting from the number in the window's
 * parameter.
 */
#include "UI/Home/UIHelp.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"

MEMBERS(UIHelp, UIWindow, list1, list2, textContent, OnChapter, OnLesson, OnHrefClick)

void UIHelp::OnAwake() {
  UIWindow::OnAwake();
  auto table = C::Table("help");
  if (!table) return;
  for (auto [id, value] : table->Each()) {
    auto row = value.To<JsonObject>();
    if (!row) continue;
    Chapter chapter{row->Text("name"), {}};
    // Lessons are read from "item1" upwards until one is missing or empty, so a gap in the numbers
    // ends the chapter.
    for (int n = 1;; ++n) {
      const std::string text = row->Text("item" + std::to_string(n));
      if (text.empty()) break;
      // The first blank parts the name from the text: "Fight Choose someone" gives "Fight" and
      // "Choose someone". Without a blank it is all name.
      const size_t blank = text.find(' ');
      chapter.lessons.push_back({text.substr(0, blank), blank == text.npos ? "" : text.substr(blank + 1), n - 1});
    }
    chapters.push_back(std::move(chapter));
    if (SceneObject* item = list1->Add()) item->Find("Label")->Get<TextCtrl>()->SetText(chapters.back().name);
  }
}

void UIHelp::OnShow() {
  UIWindow::OnShow();
  PopIn();
  const int lesson = Param().empty() ? 101 : Value(Param()).ToInt();
  // 203 gives chapter index 1 and lesson number 2. A chapter out of range is moved to the nearest
  // one there is.
  SetChap(std::clamp(lesson / 100 - 1, 0, std::max(0, static_cast<int>(chapters.size()) - 1)));
  // A number that is not found changes nothing, so the lesson that SetChap left chosen stays.
  SetLessIndex(lesson % 100 - 1);
  if (less >= 0) keysBegin = list2->Get(less);
}

void UIHelp::Mark(ListCtrl* list, int index) {
  for (int i = 0; i < list->ItemCount(); ++i) {
    const char* look = i == index ? "tab-on" : "tab";
    list->Get(i)->GetBelow<Box>()->SetStyle(look);
    list->Get(i)->GetBelow<Text>()->SetStyle(look);
  }
}

void UIHelp::SetChap(int c) {
  if (c == chap || c < 0 || c >= static_cast<int>(chapters.size())) return;
  chap = c;
  Mark(list1.Get(), c);
  list2->Remove(-1);
  for (const Lesson& l : chapters[static_cast<size_t>(c)].lessons)
    if (SceneObject* item = list2->Add()) item->Find("Label")->Get<TextCtrl>()->SetText(l.name);
  // Forgets the old index, or SetLess(0) would take the new chapter's first lesson for the one
  // already shown.
  less = -1;
  SetLess(0);
}

void UIHelp::SetLess(int l) {
  if (chap < 0 || l == less) return;
  const auto& lessons = chapters[static_cast<size_t>(chap)].lessons;
  if (l < 0 || l >= static_cast<int>(lessons.size())) return;
  less = l;
  Mark(list2.Get(), l);
  textContent->SetText(lessons[static_cast<size_t>(l)].content);
}

void UIHelp::SetLessIndex(int number) {
  if (chap < 0) return;
  const auto& lessons = chapters[static_cast<size_t>(chap)].lessons;
  for (size_t i = 0; i < lessons.size(); ++i)
    if (lessons[i].number == number) return SetLess(static_cast<int>(i));
}

void UIHelp::OnHrefClick(const std::string& link) {
  if (link.find("://") != link.npos) GameUtil::OpenLink(link);
}
