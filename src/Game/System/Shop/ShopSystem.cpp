#include "Game/System/Shop/ShopSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(ShopSystem, GameSystem)

Found<Role> ShopSystem::Seller() {
  NotBuilt();
  return {};
}

int ShopSystem::GetThingCount(const std::string& tid) {
  NotBuilt();
  return {};
}

bool ShopSystem::IsThingFinite(const std::string& tid) {
  NotBuilt();
  return {};
}

void ShopSystem::_Init() {
  GameSystem::_Init();
  Name = "shop";
  active = this;
}

void ShopSystem::_Start() {
  NotBuilt();
  GameSystem::_Start();
}

void ShopSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string ShopSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void ShopSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void ShopSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}
