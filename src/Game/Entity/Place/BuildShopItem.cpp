/*
 * Prices an offer from a sample of the thing and keeps it as one line of text, in which Save and
 * Load must agree on the order of the fields.
 */
#include "Game/Entity/Place/BuildShopItem.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Game/Common/Cells.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/ThingFactory.h"

int BuildShopItem::PriceOf(const std::string& thingId) const {
  constexpr double kSlip = 1e-6;  // 1.1 × 100 is a little more than 110
  Ref<Thing> thing = ThingFactory::Sample(thingId);
  // Rounds up: 7 at a rate of 1.5 gives 11. An id without a sample costs 0.
  return thing ? GameUtil::CapToInt(TruncateLong(std::ceil(Widen(priceRate) * thing->Price() - kSlip)), false) : 0;
}

std::string BuildShopItem::Save() {
  return tid + ";" + std::to_string(static_cast<int>(type)) + ";" + std::to_string(num) + ";" + std::to_string(round) +
         ";" + NumberText(priceRate);
}

void BuildShopItem::Load(const std::string& text) {
  const C::Entry fields(text, ';');
  tid = fields.Text(0);
  // Any number but 1 is read as Sell.
  type = fields.Int(1) == 1 ? ShopItemType::Buy : ShopItemType::Sell;
  num = fields.Int(2);
  round = fields.Int(3);
  priceRate = fields.Float(4);
}
