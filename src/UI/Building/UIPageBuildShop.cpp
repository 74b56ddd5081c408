/*
 * Shows the offers of a shop and carries out three kinds of business: trading an offer, restocking
 * for a fee, and selling stacks from the stores. Each first checks whether it is possible, then
 * asks the player, and acts in the callback of the last dialog. Trading and restocking change the
 * offers and so end in ShowOffers, which reads them anew from the shop.
 */
#include "UI/Building/UIPageBuildShop.h"

#include "Engine/Core/Numbers.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/BuildShopItem.h"
#include "Game/Entity/Place/PlaceShop.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Building/UIPlaceBuilding.h"
#include "UI/Thing/UIDialogGive.h"
#include "UI/Thing/UIThingSelItem.h"
#include "UI/Thing/UIThingSelect.h"

MEMBERS(UIPageBuildShop, UIPageBuildBase, list, OnBtnSell, OnBtnHelp)

void UIPageBuildShop::Refresh() {
  UIPageBuildBase::Refresh();
  const std::string label = C::Format(27100, {PlaceShop::RestockPrice()});
  TheWindow().SetPositiveButton(label, {this, &UIPageBuildShop::OnBtnRestock});
  ShowOffers();
}

std::string UIPageBuildShop::Head() { return C::Format(4045, {The<PlaceShop>().Capacity()}); }

void UIPageBuildShop::ShowOffers() { list->UpdateData(The<PlaceShop>().ShopItems()); }

void UIPageBuildShop::Trade(Ref<BuildShopItem> offer) {
  PlaceShop& shop = The<PlaceShop>();
  const int most = shop.MostTraded(*offer);
  // Nothing can be traded, so a dialog would have no number to offer.
  if (most < 1) return UITip::ShowTip(4048);
  const bool sells = offer->type == ShopItemType::Sell;
  const std::string thing = PlaceShop::ThingOf(*offer);
  // Runs after this method has returned, so it holds copies of what it needs and looks the shop up
  // again.
  auto trade = [this, offer, thing, sells](int count) {
    // The unit price is read before the trade changes the offer. What counts afterwards is "done",
    // which the shop reports and which need not equal the count asked for.
    const int price = PlaceShop::UnitPrice(*offer), done = The<PlaceShop>().Trade(offer, count);
    if (done < 1) return;
    // Widened before multiplying, as 3,000,000 coppers times 1,000 would not fit an int. The sum
    // is shown as negative when the shop sells, because then the place pays.
    const int64_t money = int64_t{price} * done;
    UITip::ShowTip(C::Format(sells ? 4046 : 4047,
                             {Thing::GetShowName(thing), done, GameUtil::BigNumText(sells ? -money : money, 1, true)}));
    ShowOffers();
  };
  auto dialog = UIDialogGive::ShowNum(thing + ";0", most, C::Text(sells ? 27101 : 27102), {this, trade});
  if (!dialog) return;
  const int price = PlaceShop::UnitPrice(*offer);
  // Works out the sum anew for the count it is given: at a price of 20, a count of 3 gives 60.
  dialog->SetTerms(sells ? 27103 : 27104, [price, sells](int count) {
    const std::string sum = GameUtil::BigNumText(int64_t{price} * count);
    return UICountDialog::Terms{.brings = C::Format(sells ? 27105 : 27106, {sum})};
  });
}

void UIPageBuildShop::OnBtnRestock() {
  PlaceShop& shop = The<PlaceShop>();
  // An empty text means that nothing stands against it; otherwise the text is the reason to show.
  if (const std::string no = shop.RestockRefusal(); !no.empty()) return UITip::ShowTip(no);
  auto restock = [this] {
    The<PlaceShop>().Restock();
    ShowOffers();
    UITip::ShowTip(4052);
  };
  UIDialog::Ask({.text = C::Format(4051, {PlaceShop::RestockPrice()}), .title = shop.DisplayName()}, {this, restock});
}

// Whole stacks, for a part of what they are worth.
void UIPageBuildShop::OnBtnSell() {
  const auto things = The<PlaceShop>().Sellable();
  if (things.empty()) return UITip::ShowTip(4476);
  // Handed over through a static member, so it has to be set before Select is called.
  UIThingSelect::things = things;
  UIThingSelect::Select({this, &UIPageBuildShop::Sell}, 0, false, kMaxInt, UIThingSelect::NumberType::Count);
}

// Called back by the selection, whose result it reads; nothing is sold until the question at the
// end is answered.
void UIPageBuildShop::Sell() {
  std::vector<Ref<Thing>> chosen;
  std::vector<std::string> names;
  // Entries that are null or hold no thing are passed over, and if none is left the sale ends
  // without a question.
  for (auto& item : UIThingSelect::SelectedItems())
    if (Ref<Thing> thing = item ? item->Thing().Get() : nullptr) {
      chosen.push_back(thing);
      names.push_back(StringUtil::Counted(thing->DisplayName(), thing->count));
    }
  if (chosen.empty()) return;
  const std::string price = GameUtil::BigNumText(The<PlaceShop>().SellPrice(chosen));
  // The question names the price worked out beforehand, the tip the money that SellStacks returns.
  auto sell = [this, chosen] {
    const int money = The<PlaceShop>().SellStacks(chosen);
    UITip::ShowTip(C::Format(3078, {GameUtil::BigNumText(money)}));
  };
  UIDialog::Ask({.text = C::Format(27107, {C::List(names), price}), .title = The<PlaceShop>().DisplayName()},
                {this, sell});
}

void UIPageBuildShop::OnBtnHelp() {
  // The help window splits this at the semicolon to find the place and then the shop among its
  // things.
  GameUtil::ShowWindow("UIPlaceShopHelp", ThePlace().tid + ";" + The<PlaceShop>().id);
}
