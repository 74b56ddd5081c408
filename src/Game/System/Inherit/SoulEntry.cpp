/*
 * One soul of the account, read from its row: what it is called and says, whether it is owned or
 * may be had, and what it gives. Property souls change a role through ApplyTo. For leave to take
 * things along, Param1 is split into thing, key and match, and MatchesThing tests a thing against
 * them. Ownership is loaded and saved by InheritSystem.
 */
#include "Game/System/Inherit/SoulEntry.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Achieve/Achieve.h"
#include "Game/System/Achieve/AchieveSystem.h"

// --- What it says

// One of a row has its number.
std::string SoulEntry::Name() {
  if (Kind() == SoulKind::Shop) return ConfigRowUtil::GetName(Row);
  // A row counts as part of a series if it names a previous one or another names it, so the first
  // of a series is numbered too.
  const bool ofARow = C::IsSet(Row->Text("prev")) ||
                      std::ranges::any_of(C::Rows("soul"), [&](auto& row) { return row->Text("prev") == Id(); });
  return std::string(Trimmed(C::FormatCell(Row->Text("name"), {ofARow ? Row->Text("lv") : ""})));
}

std::string SoulEntry::Desc() {
  const std::string desc = Row->Text("desc");
  if (Kind() == SoulKind::Shop) return C::IsSet(desc) ? C::FormatCell(desc, {"", ""}) : "";
  if (Kind() == SoulKind::Property)
    return C::Format(4150, {BaseBattleObject::GetPropName(Param1()), GameUtil::BigNumText(Amount(), 1, true)});
  const std::string amount = GameUtil::BigNumText(Amount());
  // With a match, the row's own text is preferred, as one thing's name would not describe the
  // whole group. Otherwise only count and lv have a text, and other keys give none.
  if (!Match().empty() && C::IsSet(desc)) return C::FormatCell(desc, {"", amount});
  const int text = Key() == "count" ? 4161 : Key() == "lv" ? 4162 : 0;
  return text ? C::Format(text, {Thing::GetShowName(ThingId()), amount}) : "";
}

Ref<Sprite> SoulEntry::Icon() {
  if (Kind() == SoulKind::Property) return ConfigRowUtil::GetIconSprite(Row);
  if (Kind() == SoulKind::Shop && Items().empty()) return nullptr;
  return ConfigRowUtil::GetIconSprite(Thing::GetConfigData(Kind() == SoulKind::Shop ? Items()[0]->id : ThingId()));
}

// --- Whose it is

void SoulEntry::SetOwned(bool value) {
  // The event marks a change from not owned to owned. LoadOwned sets the field directly, so
  // loading stays silent.
  if (std::exchange(owned, value) != value && value) Common::Emit(Event::SoulOver, {this});
}

void SoulEntry::SaveOwned(JsonObject* souls) {
  if (owned) souls->Set(Id(), 1);
}

void SoulEntry::LoadOwned(JsonObject* souls) {
  // An id that is absent leaves the present state as it is.
  if (souls->Has(Id())) owned = souls->Int(Id()) == 1;
}

bool SoulEntry::IsCondMet() {
  if (CondKind() != SoulCondKind::Achieve) return true;
  // An unknown achievement, or no achievement system, counts as not met.
  auto achieve = AchieveSystem::active ? AchieveSystem::active->GetAchieve(CondParam()) : nullptr;
  return achieve && achieve->IsOver();
}

std::string SoulEntry::CondText() {
  return CondKind() == SoulCondKind::Achieve
             ? C::Format(4152, {ConfigRowUtil::GetName(C::FindRow("achieve", CondParam()))})
             : "";
}

// --- What it gives

void SoulEntry::ApplyTo(Role* role) {
  if (Kind() != SoulKind::Property) return;
  if (Param1() == "fpmax") {
    role->SetFpLimit(role->FpLimit() + Amount());
    role->SetFpMax(role->FpMax() + Amount());
  } else {
    role->AddProp(PropSource::Inherit, 0, Param1(), Amount(), false);
  }
  role->SetPowerDirty(true);
}

// "thing_key_match": leave for one thing, or for all that are like it.
std::string SoulEntry::ThingId() { return C::Fields(Param1(), '_').Text(0); }
std::string SoulEntry::Key() {
  const auto parts = C::Fields(Param1(), '_');
  return parts.Has(1) ? parts.Text(1) : "count";
}
std::string SoulEntry::Match() { return C::Fields(Param1(), '_').Text(2); }

bool SoulEntry::MatchesThing(Thing* thing) {
  const std::string match = Match();
  // Without a match only the very same id fits. The check has to stay ahead of substr(1), which
  // throws on an empty string.
  if (match.empty()) return thing->tid == ThingId();
  const std::string what = match.substr(1);
  // A hash compares the kind code built from type and first parameter with 0 for the last part, a
  // question mark only the type, and anything else the thing's full kind code.
  if (match[0] == '#') return Thing::KindCodeOf(thing->type, thing->Param0(), 0) == Value(what).ToInt();
  if (match[0] == '?') return thing->type == Thing::GetTypeOfId(what);
  return thing->KindCode() == Value(match).ToInt();
}

const std::vector<Ref<ThingGetEntry>>& SoulEntry::Items() {
  // Built at the first call and then kept, so later changes to the row's item don't show.
  if (!items) items = ThingGetEntry::ListOf(Row->Get("item"));
  return *items;
}
