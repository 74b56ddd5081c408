#include "Game/Entity/Place/PlacePosConfig.h"

#include "Framework/Common/NotBuilt.h"

PlacePosConfig::PlacePosConfig(const std::string& id) { NotBuilt(); }

void PlacePosConfig::Load(const Ref<JsonObject>& row) { NotBuilt(); }

int PlacePosConfig::ParseRights(const std::string& text) {
  NotBuilt();
  return {};
}

bool PlacePosConfig::CanTake(PlaceMember* member) {
  NotBuilt();
  return {};
}

std::string PlacePosConfig::GetNeedText() {
  NotBuilt();
  return {};
}
