#include "UI/Place/UIPlaceActionItem.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/System/Place/PlaceSystem.h"
#include "UI/Place/UIPlaceAction.h"

MEMBERS(UIPlaceActionItem, ListCtrlItem, icon, name, desc, num, btnName, use, on)

Found<PlaceAction> UIPlaceActionItem::Work() const { return PlaceSystem::active->GetAction(data.ToStr()); }

void UIPlaceActionItem::OnInit() {
  auto work = Work();
  const std::string place = WindowAs<UIPlaceAction>()->PlaceId();
  const bool chosen = PlaceSystem::active->WorkAt(place)->tid == work->tid;
  icon->SetSprite(work->IconSprite());
  name->SetTextRaw(work->DisplayName());
  desc->SetTextRaw(work->GetDesc());
  const bool fits = work->CanDo(place);
  const std::string cost = work->GetCostText(), price = cost == C::Text(3834) ? "" : cost + "  →  ";
  num->SetTextRaw(fits ? price + work->GetResultText() : work->GetNeedText());
  num->t().SetColor(Color::Named(fits ? "lime" : "gray"));
  on->SetActive(chosen);
  use->SetActive(!chosen && fits);
  btnName->SetText(21051);
}

void UIPlaceActionItem::OnSelect(const std::string&) {
  auto window = WindowAs<UIPlaceAction>();
  auto work = Work();
  if (!work->CanDo(window->PlaceId())) return UITip::ShowTip(work->GetNeedText());
  if (!work->CanAfford()) return UITip::ShowTip(3388);
  PlaceSystem::active->ChooseWork(window->PlaceId(), work->tid);
  window->Hide();
}
