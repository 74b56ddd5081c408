/*
 * Lists the rows of table "pay" that belong to the current tab. OnShow takes the tab from the
 * window's parameter, OnTab remembers it, and Refresh builds the list anew, also on "sdk_pay".
 */
#include "UI/Pay/UIPay.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"

MEMBERS(UIPay, UIWindow, tab, list, OnTab)

void UIPay::OnAwake() {
  UIWindow::OnAwake();
  handle("sdk_pay", {this, &UIPay::Refresh});  // some things are sold once
}

void UIPay::OnShow() {
  UIWindow::OnShow();
  PopIn();
  const int wanted = Value(windowParam).ToInt();
  if (wanted != tab->CurSel())
    tab->SetCurSel(wanted);
  else
    OnTab(wanted);
}

void UIPay::OnTab(int index) {
  currentTab = index;
  if (IsShowing()) Refresh();
}

// Nobody buys away what isn't there.
void UIPay::Refresh() {
  auto rows = Make<JsonArray>();
  for (auto [id, value] : C::Table("pay")->Each()) {
    auto row = value.To<JsonObject>();
    // Only "noads" can drop out here, once AdsEnabled is false.
    const bool sold = row->Text("pid") != "noads" || App::Data()->AdsEnabled;
    if (sold && row->Int("category") == currentTab) rows->Add(row);
  }
  list->UpdateData(rows);
}
