/*
 * Asks how many of one ware the player wants and works out the terms for each count. OnShow finds
 * the seller and a sample of the thing and stores the purchase, on which MaxNum, Of and OnConfirm
 * rely. Of is handed to the base dialog as the source of its terms, and ShowHealing refines them
 * for things that are used at once.
 */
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
constexpr int kBuy = 26004, kUsedAtOnce = 26005, kMends = 26006, kKept = 26030, kSomeKept = 25303;
}

void UIDialogBuy::OnShow() {
  UICountDialog::OnShow();
  const auto pieces = Split(windowParam, ";");
  // A bare id means the shop's own seller, "ID;SELLER" a certain person.
  auto seller = pieces.size() > 1 ? RoleSystem::active->GetRole(pieces[1]) : ShopSystem::active->Seller();
  thing = ThingFactory::Sample(pieces[0]);
  if (!seller || !thing) return Hide();
  purchase = ShopSystem::active->Offer(*seller, pieces[0]);
  // Has to follow the line that sets the purchase, which MaxNum reads. When 5 can be bought the
  // minimum is 1, when nothing can it is 0.
  minNum = std::min(1, MaxNum());  // "Buy 0" only leads to what is missing
  ShowThing(*thing);
  textMoney->SetTextFormat({purchase.buyer->CountOf(purchase.tid)});
  SetNum(1);
  SetTerms(kBuy, [this](int count) { return Of(count); });
}

void UIDialogBuy::OnHide() {
  UICountDialog::OnHide();
  // UIShop::AskHowMany waits for this event to take the mark off its card.
  EmitEvent("hidden", {});
}

UICountDialog::Terms UIDialogBuy::Of(int count) {
  // A count of 0 still gets the terms of one piece.
  count = std::max(1, count);
  const bool used = UIShop::UsesAtOnce(*thing);
  Terms terms{.step = {.money = purchase.Cost(count)},
              .brings = ThingFace::Promise(*thing, count),
              .about = C::Text(used ? kUsedAtOnce : kKept)};
  if (used) ShowHealing(count, terms);
  return terms;
}

// What heals says how far, and how many that takes.
void UIDialogBuy::ShowHealing(int count, Terms& terms) {
  auto item = As<Item>(thing);
  Role& me = *purchase.buyer;
  // Stays empty unless the item changes a property by a flat amount. The next line then lets hp
  // and sp pass, and an amount of at least 1, without which the division below could be by zero.
  const std::string key = item && item->Param0() == ItemKind::Property && !item->IsPercent() ? item->Prop() : "";
  if ((key != "hp" && key != "sp") || item->Amount() < 1) return;
  const int now = key == "hp" ? me.Hp() : me.Sp(), most = key == "hp" ? me.HpMax() : me.Hp();
  // Rounded up: with 100 missing and 30 a piece, (100 + 29) / 30 gives 4. When nothing is missing
  // the result is 0. The sum is done in 64 bits so that it can't overflow.
  const int64_t needed = (int64_t{most} - now + item->Amount() - 1) / item->Amount();
  const int taken = static_cast<int>(std::min<int64_t>(count, needed));
  terms.brings = ThingFace::Promise(*thing, taken);
  // Asking for 6 when 4 are enough gives taken = 4, so the text is kSomeKept with 2 left over.
  // Asking for 3 uses them all and gives kMends.
  terms.about = C::Format(
      taken < count ? kSomeKept : kMends,
      {GameUtil::BigNumText(now), GameUtil::BigNumText(std::min<int64_t>(most, now + int64_t{item->Amount()} * taken)),
       GameUtil::BigNumText(most), count - taken});
}

void UIDialogBuy::OnConfirm() { UIShop::Buy(purchase, num); }
