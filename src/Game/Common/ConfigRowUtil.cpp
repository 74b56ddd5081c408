#include "Game/Common/ConfigRowUtil.h"

#include "Framework/Common/NotBuilt.h"

std::string ConfigRowUtil::GetName(const Ref<JsonObject>& row, bool replace) {
  NotBuilt();
  return {};
}

std::string ConfigRowUtil::GetDesc(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

std::string ConfigRowUtil::Localize(const std::string& text, bool replace) {
  NotBuilt();
  return {};
}

std::string ConfigRowUtil::GetIcon(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

Ref<Sprite> ConfigRowUtil::GetIconSprite(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

std::string ConfigRowUtil::SexText(int sex) {
  NotBuilt();
  return {};
}

bool ConfigRowUtil::CanMarry(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

bool ConfigRowUtil::IsPlaceless(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}
