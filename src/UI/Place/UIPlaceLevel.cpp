#include "UI/Place/UIPlaceLevel.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Entity/Place/Place.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceLevel, UIWindow, list, textTitle)

void UIPlaceLevel::OnShow() {
  UIWindow::OnShow();
  PopIn();
  auto place = PlaceSystem::active->GetPlace(windowParam);
  textTitle->SetTextRaw(place->DisplayName());
  list->UpdateData(place->GetLevels());
}
