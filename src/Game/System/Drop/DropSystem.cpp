#include "Game/System/Drop/DropSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(DropSystem, GameSystem)

void DropSystem::Drop(const std::string& dropId, Entries& into) { NotBuilt(); }

void DropSystem::Drop(const std::string& dropId, Things& into) { NotBuilt(); }

Ref<ThingGetEntry> DropSystem::DropSub(const std::string& subId, Entries* into) {
  NotBuilt();
  return {};
}

DropSystem::Entries DropSystem::GetDropThingItems(const std::string& dropId) {
  NotBuilt();
  return {};
}

DropSystem::Things DropSystem::GetDropThings(const std::string& dropId) {
  NotBuilt();
  return {};
}

Ids DropSystem::GetPreviewSubDropIds(const std::string& dropId) {
  NotBuilt();
  return {};
}

const Ids* DropSystem::GetSubDropIds(const std::string& dropId) {
  NotBuilt();
  return nullptr;
}

const Rows* DropSystem::GetSubDropRows(const std::string& subId) {
  NotBuilt();
  return nullptr;
}

std::string DropSystem::UpgradeSubDrop(const std::string& subId) {
  NotBuilt();
  return {};
}

int DropSystem::AddSubDropCount(const std::string& subId) {
  NotBuilt();
  return {};
}

void DropSystem::SetSubDropCount(const std::string& subId, int n) { NotBuilt(); }

void DropSystem::_Init() {
  GameSystem::_Init();
  Name = "drop";
  active = this;
}

void DropSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string DropSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void DropSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}
