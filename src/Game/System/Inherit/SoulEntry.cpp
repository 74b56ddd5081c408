#include "Game/System/Inherit/SoulEntry.h"

#include "Framework/Common/NotBuilt.h"

std::string SoulEntry::Name() {
  NotBuilt();
  return {};
}

std::string SoulEntry::Desc() {
  NotBuilt();
  return {};
}

Ref<Sprite> SoulEntry::Icon() {
  NotBuilt();
  return {};
}

void SoulEntry::SetOwned(bool value) { NotBuilt(); }

void SoulEntry::SaveOwned(JsonObject* souls) { NotBuilt(); }

void SoulEntry::LoadOwned(JsonObject* souls) { NotBuilt(); }

bool SoulEntry::IsCondMet() {
  NotBuilt();
  return {};
}

std::string SoulEntry::CondText() {
  NotBuilt();
  return {};
}

void SoulEntry::ApplyTo(Role* role) { NotBuilt(); }

std::string SoulEntry::ThingId() {
  NotBuilt();
  return {};
}

std::string SoulEntry::Key() {
  NotBuilt();
  return {};
}

std::string SoulEntry::Match() {
  NotBuilt();
  return {};
}

bool SoulEntry::MatchesThing(Thing* thing) {
  NotBuilt();
  return {};
}

const std::vector<Ref<ThingGetEntry>>& SoulEntry::Items() {
  NotBuilt();
  static std::vector<Ref<ThingGetEntry>> none;
  return none;
}
