/*
 * Shows the window of one place under its name, on a given tab if one is asked for. OnShowBefore
 * looks the place up, OnShow hides the window again when there is none, and OnHide lets go of it.
 */
#include "UI/System/Place/UIPlaceMgr.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceMgr, UIWindow, textTitle, tab)

void UIPlaceMgr::OnAwake() {
  UIWindow::OnAwake();
  handleAbout([this] { return place.Get(); }, Event::PlaceName, {this, &UIPlaceMgr::ShowName});
}

// "placeId" or "placeId;tab".
void UIPlaceMgr::OnShowBefore() {
  UIWindow::OnShowBefore();
  const auto parts = Split(windowParam, ";");
  place = PlaceSystem::active->GetPlace(parts[0]);
  // "7;2" asks for tab 2, while "7" gives -1 and OnShow leaves the tabs as they are.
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
