#include "Game/Entity/Place/BuildShopItem.h"

#include "Framework/Common/NotBuilt.h"

std::string BuildShopItem::Save() {
  NotBuilt();
  return {};
}

void BuildShopItem::Load(const std::string& text) { NotBuilt(); }
