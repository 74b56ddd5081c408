/*
 * Lists the levels of the chosen tab and shows how much mind and Sp the player has. OnShow fills
 * the text by calling the event handler itself, then chooses the tab; OnTab turns its index into
 * rows for the list.
 */
#include "UI/Map/UIMapLevel.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"

MEMBERS(UIMapLevel, UIWindow, list, tab, textMind, OnTab)

void UIMapLevel::OnAwake() {
  UIWindow::OnAwake();
  for (const char* event : {Event::RoleSetAppoint, Event::RoleSetAppointTeam})
    handle(event, {this, &UIMapLevel::OnEffort});
}

void UIMapLevel::OnShow() {
  UIWindow::OnShow();
  PopIn();
  OnEffort(nullptr, GameUtil::Player());
  // Without a parameter the tab stays as it was.
  tab->Choose(windowParam.empty() ? tab->CurSel() : ClassExtention::ToInt(windowParam));
}

void UIMapLevel::OnTab(int index) {
  if (index < 0 || index >= std::ssize(mapLevelConfig)) return;
  Ids levels = C::Words(C::Global(mapLevelConfig[index]));
  std::erase_if(levels, [](auto& level) { return !C::FindRow("fight", level); });
  list->UpdateData(levels);
}

// Bound since OnAwake, so it is also called for other roles and while the window is hidden; OnShow
// catches up on what was left out then.
void UIMapLevel::OnEffort(Ref<Object>, Ref<Role> who) {
  constexpr int kAlone = 24565, kWithCompanions = 24602;
  if (who && who->IsPlayer && IsShowing())
    textMind->SetTextFormatId(who->Team().empty() ? kAlone : kWithCompanions,
                              {GameUtil::BigNumText(who->TeamMind()), who->SpPercent()});
}
