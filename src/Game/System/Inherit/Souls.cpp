#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "GameFramework/Account/DataSystem.h"

void InheritSystem::LoadSouls() {
  souls.clear();
  if (auto table = C::Table("soul"))
    for (auto [id, value] : table->Each())
      if (auto row = value.To<JsonObject>(); row && row->Int("type") >= 0) souls.push_back(Make<SoulEntry>(row));
}

std::vector<Ref<SoulEntry>> InheritSystem::GetSouls(SoulKind kind, const std::string& param1, bool ownedOnly) {
  std::vector<Ref<SoulEntry>> found;
  for (auto& soul : souls)
    if ((kind == SoulKind::All || soul->Kind() == kind) && (param1.empty() || soul->Param1() == param1) &&
        (soul->Owned() || !ownedOnly))
      found.push_back(soul);
  return found;
}

Found<SoulEntry> InheritSystem::GetSoul(const std::string& id) {
  for (auto& soul : souls)
    if (soul->Id() == id) return soul.Get();
  return nullptr;
}

// Levels don't add up, amounts do.
int InheritSystem::GetSoulValue(Thing* thing, const std::string& key, const std::vector<Ref<SoulEntry>>* among) {
  const auto owned = among ? *among : GetSouls(SoulKind::Thing, "", true);
  int64_t value = 0;
  for (auto& soul : owned) {
    if (soul->Key() != key || !soul->MatchesThing(thing)) continue;
    value = key == "lv" ? std::max<int64_t>(value, soul->Amount()) : value + soul->Amount();
  }
  return ClampToInt(value);
}

void InheritSystem::ApplyPropertySouls(Role* role) {
  for (auto& soul : GetSouls(SoulKind::Property, "", true)) soul->ApplyTo(role);
}

void InheritSystem::ResetSoul() {
  for (auto& soul : souls) soul->SetOwned(false);
}

int InheritSystem::SoulValue() { return App::Data()->Diamond(); }

void InheritSystem::SetSoulValue(int value) {
  if (value == SoulValue()) return;
  App::Data()->SetDiamond(value);
  Common::Emit(Event::InheritSoul, {value});
}

int InheritSystem::SoulTotal() {
  int64_t total = SoulValue();
  for (auto& soul : GetSouls(SoulKind::All, "", true)) total += soul->Cost();
  return ClampToInt(total);
}
