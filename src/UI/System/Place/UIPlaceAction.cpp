#include "UI/System/Place/UIPlaceAction.h"

#include "Engine/UI/Dropdown.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceAction, UIWindow, drop, icon, textDesc, textCond, textMaxMind, textNeed, textEffect, textMind, btnOK,
        CmdType, CmdOK)

void UIPlaceAction::OnShow() {
  UIWindow::OnShow();
  PopIn();
  auto player = GameUtil::Player();
  drop->ClearOptions();
  actions.clear();
  int index = 0;
  for (const std::string& id : PlaceSystem::active->GetPlaceActions()) {
    auto action = PlaceSystem::active->GetAction(id);
    if (!action || action->NeededStar() > player->Star()) continue;
    if (id == player->ActionOrZero()) index = static_cast<int>(actions.size());
    actions.push_back(action);
    drop->AddOptions({action->DisplayName()});
  }
  textMind->SetTextFormat({GameUtil::BigNumText(player->GetMind())});
  if (index == drop->GetValue())
    ShowAction();
  else
    drop->SetValue(index);
}

void UIPlaceAction::CmdType(int) { ShowAction(); }

Ref<PlaceAction> UIPlaceAction::Chosen() const {
  const int index = drop->GetValue();
  return index >= 0 && index < std::ssize(actions) ? actions[static_cast<size_t>(index)] : nullptr;
}

void UIPlaceAction::ShowAction() {
  Ref<PlaceAction> action = Chosen();
  if (!action) return btnOK->SetInteractable(false);
  icon->SetSprite(action->IconSprite());
  textDesc->SetTextFormat({action->GetDesc()});
  auto tell = [none = C::Text(3834)](TextCtrl& line, const std::string& what) {
    line.SetTextFormat({what});
    line.Owner()->SetActive(what != none);  // which goes without saying
  };
  tell(*textCond, action->GetNeedText());
  textCond->t().SetColor(Color::Named(action->CanDo() ? "lime" : "red"));
  textMaxMind->SetTextFormat({GameUtil::BigNumText(action->MindMax())});
  tell(*textNeed, action->GetCostText());
  textEffect->SetTextFormat({action->GetResultText()});
  btnOK->SetInteractable(action->CanDo() && action->tid != PlaceAction::Player()->ActionOrZero());
}

void UIPlaceAction::CmdOK() {
  Ref<PlaceAction> action = Chosen();
  if (!action) return;
  PlaceAction::Player()->SetAction(action->tid);
  btnOK->SetInteractable(false);
  UITip::ShowTip(3688);
  Hide();
}
