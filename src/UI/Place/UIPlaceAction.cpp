/*
 * Lists the works of a place and, below, points to one that pays better elsewhere. OnShow settles
 * placeId before it fills the list, because the cards ask the window for it through PlaceId.
 * ShowElsewhere keeps its target in a string, and OnBtnElsewhere hands that to the world map.
 */
#include "UI/Place/UIPlaceAction.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceAction, UIWindow, list, textTitle, textMind, textElsewhere, btnElsewhere, OnBtnElsewhere)

void UIPlaceAction::OnShow() {
  UIWindow::OnShow();
  PopIn();
  placeId = C::IsSet(windowParam) ? windowParam : GameUtil::CurGame()->PlaceId();
  textTitle->SetTextFormat({Place::GetPlaceName(placeId)});
  const auto [least, most] = GameUtil::Player()->NextMind();
  textMind->SetTextFormat({GameUtil::BigNumText(least), GameUtil::BigNumText(most)});
  list->UpdateData(PlaceSystem::active->GetPlaceActions(placeId));  // also what one can't do yet
  ShowElsewhere();
}

void UIPlaceAction::ShowElsewhere() {
  constexpr int kPaysBetter = 25815;
  auto& places = *PlaceSystem::active;
  const auto best = places.WorthMoving(placeId);
  // Stays hidden when no better work is found or when the upper end of the range is 0: a range of
  // 0 to 0 hides it, 0 to 5 doesn't.
  btnElsewhere->SetActive(!best.work.empty() && GameUtil::Player()->NextMind().second > 0);
  if (!btnElsewhere->ActiveSelf()) return;
  // Place P and work W become "P;W". While the button is hidden the old value may remain, but
  // nothing else reads it.
  elsewhere = best.place + ";" + best.work;
  auto work = places.GetAction(best.work);
  textElsewhere->SetTextRaw(
      C::Format(kPaysBetter, {work->DisplayName(), Place::GetPlaceName(best.place), work->GetResultText()}));
}

void UIPlaceAction::OnBtnElsewhere() {
  Hide();
  GameUtil::ShowWindow("UIWorldMap", elsewhere);
}
