#include "UI/Place/UIPlaceLevel.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Entity/Place/Place.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceLevel, UIWindow, list, textTitle)

void UIPlaceLevel::OnShow() {
  UIWindow::OnShow();
  auto place = PlaceSystem::active->GetPlace(windowParam);
  if (!place) return Hide();  // an old line of the chronicle may lead to the town of a mod that is off
  PopIn();
  textTitle->SetTextRaw(place->DisplayName());
  list->UpdateData(place->GetLevels());
}
