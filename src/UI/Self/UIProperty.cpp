/*
 * Opens a RoleSheet for the role named by the parameter, or for the player when it is empty;
 * OnShowBefore sets the sheet, and OnShow and the buttons rely on it.
 */
#include "UI/Self/UIProperty.h"

#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Self/RoleSheet.h"

MEMBERS(UIProperty, UIWindow, sheet, btnStar, btnTitle, OnBtnRelation)

void UIProperty::OnShowBefore() {
  UIWindow::OnShowBefore();
  Ref<Role> role = GameUtil::Player();
  // An unknown id must not fall back to the player: the sheet stays empty and OnShow closes the
  // window.
  if (!windowParam.empty()) role = RoleSystem::active ? RoleSystem::active->GetRole(windowParam) : nullptr;
  sheet->Show(role);
  for (auto& button : {btnStar, btnTitle}) button->SetActive(IsMine() && ButtonCtrl::LeadsSomewhere(button.Get()));
}

void UIProperty::OnShow() {
  UIWindow::OnShow();
  if (!sheet->Shown()) return Hide();  // nobody
  PopIn();
}

bool UIProperty::IsMine() const { return sheet->Shown() && sheet->Shown()->IsPlayer; }

void UIProperty::OnBtnRelation() {
  if (IsMine()) GameUtil::ShowWindow("UIRelation");
}
