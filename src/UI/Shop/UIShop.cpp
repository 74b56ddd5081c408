/*
 * Shows what a seller offers, keeps the cards in step with the player's money, gear and the stock,
 * and carries out purchases. OnShow finds the seller first, then a chosen tab, or OnShow itself
 * where there are no tabs, leads to ShowShelf, which filters the goods and fills the list. The
 * cards come back to the window for Offer, Buy and AskHowMany. Events refresh the shown cards,
 * while the list is rebuilt just for a new shelf.
 */
#include "UI/Shop/UIShop.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Toggle.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"
#include "UI/Shop/UIDialogBuy.h"
#include "UI/Shop/UIThingBuyItem.h"
#include "UI/Thing/UseThings.h"

MEMBERS(UIShop, UIWindow, textTitle, textMoney, textRatio, list, tab, toggleAutoUse, tip, OnTab)

namespace {
constexpr int kBoughtOne = 2069, kBoughtMany = 3063, kWornAtOnce = 25857, kRest = 25300;

// Better gear than the present is put on.
bool WearsAtOnce(Role& who, Thing& bought) {
  if (bought.type != ThingType::Equipment || !App::Data()->ShopAutoUse()) return false;
  // Noted before WearBest, which may change what is worn.
  const Ref<Thing> before = who.GetEquipped(bought.type, bought.Param0()).Get();
  auto now = who.WearBest(bought.type, bought.Param0());
  // True when another piece than before is worn and it has the bought id. If WearBest keeps the
  // old piece, Buy goes on to its ordinary message.
  return now && now != before && now->tid == bought.tid;
}
}  // namespace

void UIShop::OnAwake() {
  UIWindow::OnAwake();
  toggleAutoUse->onValueChanged.Add(this, &UIShop::OnAutoUse);
}

void UIShop::OnShow() {
  UIWindow::OnShow();
  removeHandlers();  // shown for somebody else without a pause
  PopIn();
  handle(Event::RoleSetThing, {this, &UIShop::OnPlayerThing});
  handle(Event::ShopThing, {this, &UIShop::OnShopThing});
  handle(Event::Equip, {this, &UIShop::OnEquip});
  toggleAutoUse->SetSilently(App::Data()->ShopAutoUse());

  const auto pieces = Split(windowParam, ";");
  seller = pieces.size() > 1 ? RoleSystem::active->GetRole(pieces[1]) : ShopSystem::active->Seller();
  wanted = pieces.size() > 2 ? pieces[2] : "";
  // Must come before the calls below, which use the seller without a check.
  if (!seller) return Hide();
  if (!ShopSystem::active->IsShop(*seller)) textTitle->SetTextRaw(seller->DisplayName());
  ShowMoney();
  ShowRatio();
  // Without tabs nothing would call OnTab, so the shelf is shown directly.
  if (!tab) return ShowShelf();
  // A parameter without a shelf keeps the tab that was chosen last, or takes the first when none
  // is chosen and CurSel is below 0.
  tab->Choose(pieces[0].empty() ? std::max(0, tab->CurSel()) : ClassExtention::ToInt(pieces[0]));
}

void UIShop::OnHide() {
  UIWindow::OnHide();
  removeHandlers();
}

void UIShop::OnAutoUse(bool on) { App::Data()->SetShopAutoUse(on); }

// --- The shelves

void UIShop::OnTab(int chosen) {
  shelf = chosen;
  // A tab may be chosen while there is no seller, and ShowShelf needs one.
  if (seller) ShowShelf();
}

void UIShop::ShowShelf() {
  auto goods = ShopSystem::active->Goods(*seller);
  // Goods of other shelves drop out here. Without tabs everything stays in one list.
  if (tab) std::erase_if(goods, [this](auto& thing) { return ShopSystem::ShelfOf(thing->tid) != shelf; });
  // Stable, so the wanted thing moves to the front and the rest keep their order.
  std::ranges::stable_partition(goods, [this](auto& thing) { return thing->tid == wanted; });
  list->UpdateData(goods);
  // The switch for using at once is offered where at least one thing could be worn or used.
  toggleAutoUse->Owner()->SetActive(
      std::ranges::any_of(goods, [](auto& thing) { return thing->type == ThingType::Equipment || thing->IsUsable(); }));
  // After UpdateData, because marks are set on the cards of the list.
  if (!wanted.empty()) Mark(wanted);
  list->Owner()->Get<ScrollView>()->SetNormalizedPosition({0, 1});
  tip->SetActive(goods.empty());
}

void UIShop::ShowRatio() {
  if (!textRatio) return;
  // A ratio of 1.25 gives 25. Rounding comes before truncation because 1.15 - 1 may come out just
  // under 0.15, and truncation alone would turn 15 into 14.
  const int more = Truncate(RoundEven((ShopSystem::active->PriceRatio(*seller) - 1) * 100));
  textRatio->Owner()->SetActive(more > 0);
  textRatio->SetTextFormat({more});
}

void UIShop::ShowMoney() { textMoney->SetTextFormat({GameUtil::BigNumText(GameUtil::Player()->Money())}); }

// Rows without a shown card or without a thing are passed over, so act gets valid references to
// both.
template <class F>
void UIShop::EachCard(F act) {
  for (int i = list->ItemCount(); i--;)
    if (auto card = list->Shown<UIThingBuyItem>(i))
      if (auto thing = card->data.To<Thing>()) act(*card, *thing);
}

void UIShop::OnPlayerThing(Ref<Role> owner, Ref<Thing> thing) {
  // Of all that changes in the player's bag only money matters here, since it decides which prices
  // can be paid.
  if (!seller || !owner || !owner->IsPlayer || !thing || thing->tid != Counter::Money) return;
  ShowMoney();
  EachCard([](UIThingBuyItem& card, Thing&) { card.ShowPrice(); });
}

void UIShop::OnEquip() {
  // What gear would add is measured against what is worn, so a change of equipment makes the old
  // figures stale.
  EachCard([](UIThingBuyItem& card, Thing&) { card.ShowEffect(); });
}

void UIShop::OnShopThing(const std::string& tid, int stock) {
  // Stock is followed for sellers that IsShop accepts. For others this event is ignored.
  if (!seller || !ShopSystem::active->IsShop(*seller)) return;
  // Counted down, because Remove(i) shifts the rows behind it and counting up would skip the next
  // one. The data is searched instead of the cards, so rows that aren't shown are removed too.
  for (int i = list->ItemCount(); i--;) {
    auto thing = list->Data->At(static_cast<size_t>(i)).To<Thing>();
    if (!thing || thing->tid != tid) continue;
    if (stock < 1)
      list->Remove(i);
    else if (auto card = list->Shown<UIThingBuyItem>(i))
      card->ShowPrice();
  }
}

// --- Buying

Purchase UIShop::Offer(const std::string& tid) { return ShopSystem::active->Offer(*seller, tid); }

// UIDialogBuy asks this for its promise and Buy for the deed, so both follow the same rule. It
// goes by the player's present state: a thing that wouldn't help now is kept.
bool UIShop::UsesAtOnce(Thing& thing) {
  return App::Data()->ShopAutoUse() && thing.IsUsable() && thing.Helps(*GameUtil::Player());
}

void UIShop::Buy(const Purchase& purchase, int count) {
  Purchase bought = purchase;
  const int came = bought.Make(count);
  // From here on the number that Make reports counts, not the one asked for. If nothing was
  // bought, nothing is told.
  if (came < 1) return;
  const std::string name = Thing::GetShowName(purchase.tid);
  Ref<Thing> thing = purchase.buyer->FindThingByTid(purchase.tid).Get();
  // Gear is tried first. Having been put on, it gets its own message and skips the use below.
  if (thing && WearsAtOnce(*purchase.buyer, *thing)) return UITip::ShowTip(C::Format(kWornAtOnce, {name}));
  if (!thing || !UsesAtOnce(*thing))
    return UITip::ShowTip(came > 1 ? C::Format(kBoughtMany, {name, came}) : C::Format(kBoughtOne, {name}));
  int used = 0;
  // Told has to run the callback before it returns, because used is a local that is read right
  // after. With 5 bought and 3 used, the last tip names the 2 that remain.
  UseThings::Told(*thing, [&] { return used = ShopSystem::UseBought(*purchase.buyer, purchase.tid, came); });
  if (used < came) UITip::ShowTip(C::Format(kRest, {name, came - used}));
}

// The card stays marked while the strip below asks about it.
void UIShop::AskHowMany(const std::string& tid) {
  // Builds the "ID;SELLER" form that UIDialogBuy::OnShow splits again.
  GameUtil::OpenBuyDialog(tid + ";" + seller->tid);
  auto strip = App::UI()->GetWindow<UIDialogBuy>();
  // No dialog, no mark: it is the dialog's "hidden" event that takes the mark away.
  if (!strip) return;
  Mark(tid);
  strip->OnceEvent("hidden", {this, [this] { Mark(""); }});
}

void UIShop::Mark(const std::string& tid) {
  // Each shown card is set one way or the other, so a single call moves the mark, and an id that
  // no card has clears it.
  EachCard([&](UIThingBuyItem& card, Thing& thing) { card.Mark(thing.tid == tid); });
}
