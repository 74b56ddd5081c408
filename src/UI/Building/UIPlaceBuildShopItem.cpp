/*
 * Draws one offer of a shop as a line in the list and passes a tap on to the page. Both methods
 * take the offer from the data of the list item: OnInit fills the texts and colours from it, and
 * OnSelect hands it to the page above, which asks how many to trade.
 */
#include "UI/Building/UIPlaceBuildShopItem.h"

#include "Engine/Core/Numbers.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/BuildShopItem.h"
#include "Game/Entity/Place/PlaceShop.h"
#include "UI/Building/UIPageBuildShop.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPlaceBuildShopItem, ListCtrlItem, icon, name, type, num, price, round, dt)

void UIPlaceBuildShopItem::OnInit() {
  ListCtrlItem::OnInit();
  auto offer = data.To<BuildShopItem>();
  if (!offer) return;
  const std::string thing = PlaceShop::ThingOf(*offer);
  const bool sells = offer->type == ShopItemType::Sell;
  icon->SetThingId(thing);
  name->SetTextRaw(Thing::GetShowName(thing));
  type->SetText(sells ? 4043 : 4044);
  type->t().SetColor(Color::Named(sells ? "red" : "lime"));
  num->SetTextFormat({offer->num});
  price->SetTextFormat({GameUtil::BigNumText(PlaceShop::UnitPrice(*offer))});
  round->SetTextFormat({offer->round});
  // Green where it favours the place.
  const int percent = Truncate(RoundEven((Widen(offer->priceRate) - 1) * 100));
  // A rate of 0.85 gives -15%. As a float it lies slightly above 0.85, so the product is about
  // -14.999998; without rounding first, truncation would make it -14.
  dt->SetTextRaw(StringUtil::SignedText(percent) + "%");
  // So -15% is lime when the shop sells and red when it buys, and 0% is lime both ways.
  dt->t().SetColor(Color::Named((sells ? percent <= 0 : percent >= 0) ? "lime" : "red"));
}

void UIPlaceBuildShopItem::OnSelect(const std::string& child) {
  if (child == "icon") return;  // which explains the thing
  if (auto page = Owner()->GetAbove<UIPageBuildShop>()) page->Trade(data.To<BuildShopItem>());
}
