/*
 * Shows the stall in Market::Current() as a list of offers, each with a price and a button that
 * trades one piece or asks how many. Window and items share that one object: OnShow puts its
 * offers in order, a trade changes it, and OnHide empties it. After a trade ShowOffers fills the
 * list anew, so that prices, numbers and buttons match what is possible now.
 */
#include "UI/Shop/UIMarket.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Shop/Market.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Thing/ThingFace.h"
#include "UI/Thing/UIDialogGive.h"

MEMBERS(UIMarket, UIWindow, textTitle, textMoney, list)
MEMBERS(UIMarketItem, ListCtrlItem, icon, name, type, num, price, btnName, use)

namespace {
constexpr int kForSale = 4043, kWanted = 4044, kAtMost = 3817, kCoppers = 22005, kLeft = 26017, kTakes = 26039;
constexpr int kBuy = 26018, kSell = 26031, kBuyMany = 26004, kSellMany = 26032;
}  // namespace

void UIMarket::OnShow() {
  UIWindow::OnShow();
  PopIn();
  auto& market = Market::Current();
  // Without a trader there is no stall, and ShowOffers would read the money of nobody.
  if (!market.trader) return Hide();
  textTitle->SetTextRaw(market.name);
  auto& offers = market.offers;  // what can change hands comes first
  // Two stable passes, the weightier one last. Take A wanted, B for sale and C for sale but out of
  // reach: the first pass gives B, C, A, the second B, A, C. Swapping the passes would put the
  // kind of offer above whether it can be traded.
  std::stable_partition(offers.begin(), offers.end(), [](auto& offer) { return offer->type == ShopItemType::Sell; });
  std::stable_partition(offers.begin(), offers.end(), [&](auto& offer) { return market.Most(*offer) > 0; });
  ShowOffers();
}

void UIMarket::OnHide() {
  UIWindow::OnHide();
  Market::Current() = {};  // gone with all that it had
}

void UIMarket::ShowOffers() {
  auto& market = Market::Current();
  // Sold out offers leave the stall itself and not just the list, so they don't come back at the
  // next refresh.
  std::erase_if(market.offers, [](auto& offer) { return offer->num < 1; });
  textMoney->SetTextFormat({GameUtil::BigNumText(market.trader->Money())});
  list->UpdateData(market.offers);
}

void UIMarket::OnCancel() {
  UIDialog::Ask({.text = C::Text(Market::kLeave), .forGood = true}, {this, &UIMarket::Hide});
}

void UIMarketItem::OnInit() {
  auto offer = data.To<BuildShopItem>();
  if (!offer) return;
  auto& market = Market::Current();
  // The type is seen from the stall's side: Buy means that the trader wants the thing and the
  // player sells it.
  const bool buys = offer->type == ShopItemType::Buy;
  icon->SetThingId(offer->tid);
  icon->SetDown(0);
  name->SetTextRaw(Thing::GetShowName(offer->tid));
  type->SetText(buys ? kWanted : kForSale);
  type->t().SetColor(Color::Named(buys ? "good" : "quiet"));
  num->SetTextFormatId(buys ? kTakes : kLeft, {offer->num});
  const int one = market.Price(*offer);
  // Price is above zero where the player is paid and below zero where the player pays. An offer at
  // -50 is therefore shown as 50.
  price->SetTextFormatId(kCoppers, {GameUtil::BigNumText(buys ? one : -one, 1, true)});
  btnName->SetText(buys ? kSell : kBuy);
  use->Get<Button>()->SetInteractable(market.Most(*offer) > 0);
}

void UIMarketItem::OnSelect(const std::string& child) {
  auto offer = data.To<BuildShopItem>();
  if (!offer) return;
  if (child == "bg") UIThingInfo::ShowThing(offer->tid);
  if (child != "use") return;
  auto& market = Market::Current();
  const int most = market.Most(*offer), one = market.Price(*offer);
  auto window = WindowAs<UIMarket>();
  auto trade = [window = Weak<UIMarket>(window.Get()), offer](int count) {
    // The count dialog may answer after the market window is gone, when OnHide has already emptied
    // the stall. The weak pointer and IsShowing keep such a late answer from trading.
    if (!window || !window->IsShowing()) return;
    Market::Current().Trade(*offer, count);
    window->ShowOffers();
  };
  // With a single piece there is no number to ask for. At 0 the button has been disabled by
  // OnInit.
  if (most < 2) return trade(1);
  auto strip = UIDialogGive::ShowNum(offer->tid + ";0", most, "", {window.Get(), trade});
  if (!strip) return;
  strip->textMoney->SetTextFormatId(kAtMost, {most});
  if (offer->type == ShopItemType::Buy)
    return strip->SetTerms(kSellMany, [one](int count) {
      // What is sold brings coins: 12 apiece and a count of 5 show 60. The product is taken in 64
      // bits, as price times count may not fit an int.
      return UICountDialog::Terms{.brings = C::Format(kCoppers, {GameUtil::BigNumText(int64_t{one} * count, 1, true)})};
    });
  strip->SetTerms(kBuyMany, [one, thing = ThingFactory::Sample(offer->tid)](int count) {
    // Multiplied in 64 bits and then clamped to the range of int, which is what the step holds.
    // The sample is made once and kept by the closure for each new count.
    return UICountDialog::Terms{.step = {.money = ClampToInt(int64_t{one} * count)},
                                .brings = ThingFace::Promise(*thing, count)};
  });
}
