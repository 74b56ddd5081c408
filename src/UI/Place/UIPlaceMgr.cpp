/*
 * Decides whether the window of a place may open, and holds that place while it is shown. Visit
 * refuses, opens at once or asks for a payment first, and hands the place's id over as the
 * window's parameter. OnShowBefore turns the parameter into the place, OnShow hides the window
 * again if there is none, and OnHide lets the place go.
 */
#include "UI/Place/UIPlaceMgr.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceMgr, UIWindow, textTitle, tab)

void UIPlaceMgr::OnAwake() {
  UIWindow::OnAwake();
  auto mine = [this] { return place.Get(); };
  handleAbout(mine, Event::PlaceName, {this, &UIPlaceMgr::ShowName});
  handleAbout(mine, Event::PlaceRemove, {this, [this] { Hide(); }});
}

void UIPlaceMgr::Visit(const std::string& placeId) {
  Ref<::Place> place = PlaceSystem::active->GetPlace(placeId);
  if (!place || !PlaceSystem::IsPlaceNew(placeId)) return UITip::ShowTip(4359);
  auto open = [placeId] { GameUtil::ShowWindow("UIPlaceMgr", placeId); };
  if (GameUtil::CurGame()->PlaceId() == placeId) return open();
  // The window opens after a yes if PayMessenger succeeds; otherwise tip 3764 is all that happens.
  UIDialog::Ask(C::Format(4474, {place->MgrEx()}),
                {place.Get(), [place, open] { place->PayMessenger() ? open() : UITip::ShowTip(3764); }});
}

// "placeId" or "placeId;tab".
void UIPlaceMgr::OnShowBefore() {
  UIWindow::OnShowBefore();
  const auto parts = Split(windowParam, ";");
  place = PlaceSystem::active->GetPlace(parts[0]);
  // "x;2" asks for tab 2, while "x" alone gives -1 and OnShow leaves the tab as it is.
  tabIndex = parts.size() > 1 ? ClassExtention::ToInt(parts[1]) : -1;
  if (place) ShowName();
}

void UIPlaceMgr::OnShow() {
  UIWindow::OnShow();
  if (!place) return Hide();
  PopIn();
  if (tabIndex != -1) tab->SetCurSel(tabIndex);
}

void UIPlaceMgr::OnHide() {
  UIWindow::OnHide();
  place = nullptr;
}

void UIPlaceMgr::ShowName() { textTitle->SetTextRaw(place->DisplayName()); }
