/*
 * Shows one product of table "pay" and starts its purchase. CheckPay is a chain of callbacks,
 * written from its end: the login check leads to the limit check for this price, and that to Buy,
 * so a step that doesn't call back ends the chain. A tap on the icon lists what the product
 * brings, if there is anything.
 */
#include "UI/Pay/UIPayItem.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/ThingGetEntry.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Thing/UIThingList.h"

MEMBERS(UIPayItem, ListCtrlItem, icon, name, desc, btnName, btnUse)

void UIPayItem::OnInit() {
  auto row = JsonData();
  name->SetTextRaw(ConfigRowUtil::GetName(row));
  desc->SetTextRaw(ConfigRowUtil::GetDesc(row));
  icon->SetSprite(ConfigRowUtil::GetIconSprite(row));
  btnName->SetTextFormat({row->Int("price")});
  // A product that the account already has, going by its pid, gets no button.
  btnUse->SetActive(!App::Data()->IsHad(row->Text("pid")));
}

std::vector<Ref<ThingGetEntry>> UIPayItem::Items() const { return ThingGetEntry::ListOf(JsonData()->Get("item")); }

void UIPayItem::OnSelect(const std::string& button) {
  if (button == "use") {
    CheckPay();
  } else if (const auto items = Items(); button == "icon" && !items.empty()) {
    UIThingList::ShowThings(items, "", ConfigRowUtil::GetName(JsonData()));
  }
}

// Whoever pays is logged in, known, and may spend as much.
void UIPayItem::CheckPay() {
  // Product and price are copied into callbacks that name App::Instance() and not this row, so
  // later answers don't need the row or its data.
  const std::string product = JsonData()->Text("pid");
  const int price = JsonData()->Int("price");
  const GameCallback buy = {App::Instance(), [product] { GameUtil::Buy(product); }};
  const GameCallback limit = {App::Instance(), [price, buy] { GameUtil::CheckPayLimit(price, buy); }};
  GameUtil::CheckLoginVerified({App::Instance(), [limit](int result) {
                                  // Any result but 0 stops the purchase here.
                                  if (result == 0) limit();
                                }});
}
