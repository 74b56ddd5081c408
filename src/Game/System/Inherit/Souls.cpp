#include "Game/System/Inherit/InheritSystem.h"

#include "Framework/Common/NotBuilt.h"

std::vector<Ref<SoulEntry>> InheritSystem::GetSouls(SoulKind kind, const std::string& param1, bool ownedOnly) {
  NotBuilt();
  return {};
}

Found<SoulEntry> InheritSystem::GetSoul(const std::string& id) {
  NotBuilt();
  return {};
}

int InheritSystem::GetSoulValue(Thing* thing, const std::string& key, const std::vector<Ref<SoulEntry>>* souls) {
  NotBuilt();
  return {};
}

void InheritSystem::ApplyPropertySouls(Role* role) { NotBuilt(); }

void InheritSystem::ResetSoul() { NotBuilt(); }

int InheritSystem::SoulValue() {
  NotBuilt();
  return {};
}

void InheritSystem::SetSoulValue(int value) { NotBuilt(); }

int InheritSystem::SoulTotal() {
  NotBuilt();
  return {};
}
