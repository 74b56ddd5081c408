/*
 * Opens a window of granted things and fills in its list, sentence and title once it is there.
 * ShowThings goes through the same public setters that a caller with the window in hand can use.
 */
#include "UI/Thing/UIThingList.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/ThingGetEntry.h"

MEMBERS(UIThingList, UIWindow, textTitle, textName, listThings)

void UIThingList::ShowThings(const std::vector<Ref<ThingGetEntry>>& things, const std::string& about,
                             const std::string& title) {
  // The parts are set on the window that this returns, so opening has to come first; if it gives
  // no UIThingList, nothing is shown.
  auto* window = dynamic_cast<UIThingList*>(GameUtil::ShowWindow("UIThingList").Get());
  if (!window) return;
  if (!things.empty()) window->Things(things);
  if (!about.empty()) window->Desc(about);
  if (!title.empty()) window->Title(title);
}

void UIThingList::Things(const std::vector<Ref<ThingGetEntry>>& things) { listThings->UpdateData(things); }
void UIThingList::Desc(const std::string& text) { textName->SetTextRaw(text); }
void UIThingList::Title(const std::string& text) { textTitle->SetTextRaw(text); }

void UIThingList::OnShow() {
  UIWindow::OnShow();
  PopIn();
}
