#include "UI/Shop/UIDialogBuy.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/ShopSystem.h"
#include "UI/Shop/UIShop.h"
#include "UI/Thing/ThingFace.h"

MEMBERS(UIDialogBuy, UICountDialog)

namespace {
constexpr int kBuy = 26004, kUsedAtOnce = 26005, kMends = 26006, kKept = 26030;
}

void UIDialogBuy::OnShow() {
  UICountDialog::OnShow();
  const auto pieces = Split(windowParam, ";");
  auto seller = pieces.size() > 1 ? RoleSystem::active->GetRole(pieces[1]) : ShopSystem::active->Seller();
  thing = ThingFactory::Create(pieces[0]);
  if (!seller || !thing) return Hide();
  purchase = ShopSystem::active->Offer(*seller, pieces[0]);
  minNum = std::min(1, MaxNum());  // "Buy 0" only leads to what is missing
  ShowThing(*thing);
  textMoney->SetTextFormat({purchase.buyer->CountOf(purchase.tid)});
  SetNum(1);
  SetTerms(kBuy, [this](int count) { return Of(count); });
}

void UIDialogBuy::OnHide() {
  UICountDialog::OnHide();
  EmitEvent("hidden", {});
}

UICountDialog::Terms UIDialogBuy::Of(int count) {
  return {.step = {.money = purchase.Cost(std::max(1, count))},
          .brings = ThingFace::Promise(*thing, std::max(1, count)),
          .about = UIShop::UsesAtOnce(*thing) ? WhatItDoes(count) : C::Text(kKept)};
}

// What heals says how far.
std::string UIDialogBuy::WhatItDoes(int count) {
  auto item = As<Item>(thing);
  Role& me = *purchase.buyer;
  const std::string key = item && item->Param0() == ItemKind::Property && !item->IsPercent() ? item->Prop() : "";
  if (key != "hp" && key != "sp") return C::Text(kUsedAtOnce);
  const int now = key == "hp" ? me.Hp() : me.Sp(), most = me.HpMax();
  const int64_t then = std::min<int64_t>(most, now + int64_t{item->Amount()} * count);
  return C::Format(kMends, {GameUtil::BigNumText(now), GameUtil::BigNumText(then), GameUtil::BigNumText(most)});
}

void UIDialogBuy::OnConfirm() { UIShop::Buy(purchase, num); }
