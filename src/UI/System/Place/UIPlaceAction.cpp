/*
 * Fills the window with the actions a place offers, the given one or else the player's current
 * one, without those that need more stars than the player has.
 */
#include "UI/System/Place/UIPlaceAction.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Place/PlaceSystem.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(UIPlaceAction, UIWindow, list, textTitle, textMind)

void UIPlaceAction::OnShow() {
  UIWindow::OnShow();
  PopIn();
  placeId = C::IsSet(windowParam) ? windowParam : GameUtil::CurGame()->PlaceId();
  textTitle->SetTextFormat({Place::GetPlaceName(placeId)});
  textMind->SetTextFormat({GameUtil::BigNumText(GameUtil::Player()->GetMind())});
  Ids works = PlaceSystem::active->GetPlaceActions(placeId);
  // Equal is enough: at star 3 an action that needs 3 stays and one that needs 4 goes.
  std::erase_if(works,
                [](auto& id) { return PlaceSystem::active->GetAction(id)->NeededStar() > GameUtil::Player()->Star(); });
  list->UpdateData(works);
}
