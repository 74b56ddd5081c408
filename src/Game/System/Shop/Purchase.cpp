/*
 * Carries out a purchase: Make limits the count by stock and purse, hands over the goods and
 * charges for those that came. The purse is a set of functions, so other means than money can pay,
 * and the hooks let a seller hand over goods himself or keep his stock.
 */
#include "Game/System/Shop/Purchase.h"

#include <cmath>

#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Tips.h"

namespace {
constexpr int kSoldOut = 26001;
constexpr double kSlip = 1e-6;  // of products with decimals
}  // namespace

Purse Purse::Money(Ref<Role> whose) {
  Purse purse{.held = [whose] { return whose->Money(); }, .pay = [whose](int n) { whose->SpendMoney(n); }};
  if (whose->IsPlayer) purse.tellShort = GameUtil::CheckMoneyOrPay;
  return purse;
}

int Purchase::Cost(int count) const {
  // At price 0.07, 100 pieces come to 7.000000000000001 in doubles; without the slip, rounding up
  // would charge 8.
  return Truncate(std::clamp(std::ceil(price * count - kSlip), 0.0, double{GameUtil::MaxValue}));
}

int Purchase::Most() const {
  const int there = std::min(stock, atOnce);
  // Without a price nothing can be had, unless mayBeFree says so.
  if (price <= 0) return mayBeFree ? there : 0;
  const double payable = static_cast<double>(purse.held()) / price + kSlip;
  return payable < there ? std::max(0, Truncate(payable)) : there;
}

int Purchase::Make(int count) {
  count = std::min(count, Most());
  if (count < 1) return Refuse(), 0;
  const int came = give ? give(count) : Give(count);
  if (came < 1) return 0;  // whatever forbids it has said so
  if (taken) taken(came);
  Common::Emit(Event::PlayerBuyThing, {tid, came});
  purse.pay(Cost(came));
  return came;
}

int Purchase::Give(int count) const {
  const int before = buyer->CountOf(tid);
  Ref<Thing> thing = buyer->AddThing(tid, count);
  if (!thing) return 0;
  // Something used at once may not show in the count afterwards, so it is taken as fully received.
  return thing->IsAutoUse() ? count : std::clamp(buyer->CountOf(tid) - before, 0, count);
}

void Purchase::Refuse() const {
  if (stock < 1 || price <= 0) return UITip::ShowTip(kSoldOut);
  purse.tellShort ? purse.tellShort() : GameUtil::TipNotEnough();
}
