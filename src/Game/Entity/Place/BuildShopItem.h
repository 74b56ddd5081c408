// An offer of a shop building or of the travelling market.
#pragma once
#include "Engine/Core/Object.h"

enum class ShopItemType { Sell, Buy };  // seen from the shop

class BuildShopItem : public Object {
 public:
  std::string tid;  // of the offer in table "place_shop"; on the market, of the thing
  ShopItemType type = ShopItemType::Sell;
  int num = 0;
  int round = 0;  // years that it still stands
  float priceRate = 0;

  int PriceOf(const std::string& thingId) const;  // that it stands for: of one

  // One line of text.
  std::string Save();
  void Load(const std::string& text);
};
