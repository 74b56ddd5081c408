/*
 * Draws one work of the list in UIPlaceAction and makes it the choice for that place when pressed.
 * The card holds just the work's id as its data; Work looks it up each time, and the place comes
 * from the window. OnSelect checks the conditions again before choosing, and Refuse explains a
 * work that doesn't fit.
 */
#include "UI/Place/UIPlaceActionItem.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Place/PlaceSystem.h"
#include "UI/Place/UIPlaceAction.h"

MEMBERS(UIPlaceActionItem, ListCtrlItem, icon, name, desc, num, btnName, use, on)

namespace {
constexpr int kNeeds = 20150, kFillLevel = 24562;
}

Found<PlaceAction> UIPlaceActionItem::Work() const { return PlaceSystem::active->GetAction(data.ToStr()); }

void UIPlaceActionItem::OnInit() {
  auto work = Work();
  const std::string place = WindowAs<UIPlaceAction>()->PlaceId();
  const bool chosen = PlaceSystem::active->WorkAt(place)->tid == work->tid;
  icon->SetSprite(work->IconSprite());
  name->SetTextRaw(work->DisplayName());
  desc->SetTextRaw(work->GetDesc());
  const bool fits = work->CanDo(place);
  const std::string cost = work->GetCostText(), brings = work->GetResultText();
  // There are three cases: a work that doesn't fit tells what it needs, one whose cost reads as
  // text 3834 tells just what it brings, and the rest give cost and result together.
  num->SetTextRaw(!fits                   ? C::Format(kNeeds, {work->GetNeedText()})
                  : cost == C::Text(3834) ? brings
                                          : C::List({cost, brings}));
  num->t().SetColor(Color::Named(fits ? "lime" : "gray"));
  on->SetActive(chosen);
  // Being able to pay isn't looked at here, so a card with its button may still be turned down in
  // OnSelect.
  use->SetActive(!chosen && fits);
  btnName->SetText(21051);
}

// Says what would help, and leads there once it can be done.
void UIPlaceActionItem::Refuse(PlaceAction& work) {
  // When the star is high enough something else is lacking, and the tip names it. A work of star 3
  // for a player of star 2 goes on to the next line, which asks about raising the star if that
  // window is offered.
  if (work.Star() <= GameUtil::Player()->Star()) return UITip::ShowTip(C::Format(kNeeds, {work.GetNeedText()}));
  App::UI()->IsOffered("UIRoleStar") ? GameUtil::AskRoleStar() : UITip::ShowTip(kFillLevel);
}

void UIPlaceActionItem::OnSelect(const std::string&) {
  auto window = WindowAs<UIPlaceAction>();
  auto work = Work();
  // Fitness comes before cost, so a work that is both unfit and too dear is answered with what it
  // needs.
  if (!work->CanDo(window->PlaceId())) return Refuse(*work);
  if (!work->CanAfford()) return UITip::ShowTip(3388);
  PlaceSystem::active->ChooseWork(window->PlaceId(), work->tid);
  window->Hide();
}
