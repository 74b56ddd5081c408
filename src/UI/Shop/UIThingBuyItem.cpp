#include "UI/Shop/UIThingBuyItem.h"

#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Shop/UIShop.h"
#include "UI/Thing/ThingFace.h"

MEMBERS(UIThingBuyItem, UIThingItem, textCount, sel)

namespace {
constexpr int kCoppers = 22005, kOneCopper = 26029, kKnown = 26041;
}

void UIThingBuyItem::OnInit() {
  UIThingItem::OnInit();
  auto thing = GetThing();
  if (!thing) return;
  std::string effect = ThingFace::Of(*thing).Effect(*thing);
  if (thing->type == ThingType::Skill && GameUtil::Player()->FindThingByTid(thing->tid))
    effect += " · " + C::Text(kKnown);
  desc->SetTextRaw(effect.empty() ? thing->GetDesc() : effect);
  desc->t().SetColor(Color::Named(effect.empty() ? "quiet" : "good"));
  ShowPrice();
}

void UIThingBuyItem::OnReset() {
  UIThingItem::OnReset();
  Mark(false);
}

void UIThingBuyItem::ShowPrice() {
  auto thing = GetThing();
  auto shop = WindowAs<UIShop>();
  if (!thing || !shop) return;
  const Purchase offer = shop->Offer(thing->tid);
  const bool may = offer.Most() > 0;
  const int price = offer.Cost(1);
  price == 1 ? num->SetText(kOneCopper) : num->SetTextFormatId(kCoppers, {GameUtil::BigNumText(price)});
  num->t().SetColor(Color::Named(may ? "ink" : "bad"));
  ShowUseButton(true);
  use->Get<Button>()->SetInteractable(may);
  textCount->Owner()->SetActive(offer.stock != kMaxInt);
  textCount->SetTextFormat({offer.stock});
}

void UIThingBuyItem::Mark(bool on) { sel->SetActive(on); }

void UIThingBuyItem::OnSelect(const std::string& child) {
  const Ref<Thing> thing = GetThing().Get();
  auto shop = WindowAs<UIShop>();
  if (!thing || !shop) return;
  if (child != "use") return UIThingInfo::ShowThing(thing);
  if (thing->Column("multi").ToInt()) return shop->AskHowMany(thing->tid);
  UIShop::Buy(shop->Offer(thing->tid), 1);
  if (data.To<Thing>() != thing) return;  // it was the last one
  OnReset();
  data = ShopSystem::NextPiece(thing->tid);
  OnInit();
}
