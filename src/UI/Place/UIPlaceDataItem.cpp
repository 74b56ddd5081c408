/*
 * Shows one line of a place's accounts and explains its figures while a button is held. Pressing
 * picks the text from the line's first building and opens a popup; letting go closes it. The
 * numbers are set in OnInit, but the explanation is looked up at each press.
 */
#include "UI/Place/UIPlaceDataItem.h"

#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIPopupTip.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/PlaceDataItem.h"

MEMBERS(UIPlaceDataItem, ListCtrlItem, name, sub, add, get, btnProp)

void UIPlaceDataItem::OnStartHook() {
  ListCtrlItem::OnStartHook();
  for (size_t i = 0; i < btnProp.size(); ++i) {
    // The index is captured by value, so each button keeps its own after the loop has ended.
    handle("down", {this, [this, i] { OnPropDown(i); }}, btnProp[i].Get());
    handle("up", {this, &UIPlaceDataItem::OnPropUp}, btnProp[i].Get());
    // A press can end without "up"; "cancel" closes the popup then as well.
    handle("cancel", {this, &UIPlaceDataItem::OnPropUp}, btnProp[i].Get());
  }
}

void UIPlaceDataItem::OnInit() {
  ListCtrlItem::OnInit();
  auto line = data.To<PlaceDataItem>();
  name->SetTextRaw(line->Name());
  sub->SetTextRaw(GameUtil::BigNumText(line->Cost()));
  add->SetTextRaw(GameUtil::BigNumText(line->Income()));
  get->SetTextRaw(GameUtil::BigNumText(line->Net()));
  // A net of exactly 0 counts as good and is lime.
  get->t().SetColor(Color::Named(line->Net() < 0 ? "red" : "lime"));
}

void UIPlaceDataItem::OnPropDown(size_t button) {
  auto line = data.To<PlaceDataItem>();
  auto building = line ? line->FirstBuilding() : nullptr;
  // Button 0 explains with InfoText, button 1 with ExtraText. A further button or a line without a
  // building leaves the text empty, and ShowDesc then opens nothing.
  desc = !building ? "" : button == 0 ? building->InfoText() : button == 1 ? building->ExtraText() : "";
  ShowDesc(true);
}

bool UIPlaceDataItem::ShowDesc() const { return UIPopupTip::IsShowing(); }

void UIPlaceDataItem::ShowDesc(bool show) {
  if (!show)
    UIPopupTip::Hide();
  else if (!desc.empty())
    UIPopupTip::Show(desc, list->Owner(), Owner());
}
