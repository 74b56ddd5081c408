/*
 * Turns an achievement's table row and its two counters into text, bonus and saved state; progress
 * stops once the target is reached.
 */
#include "Game/System/Achieve/Achieve.h"

#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"

std::string Achieve::Desc() { return C::FormatCell(Row->Text("desc"), {Target(), Param0(), Param1()}); }

const std::vector<Ref<ThingGetEntry>>& Achieve::BonusItems() {
  if (!bonusItems) bonusItems = ThingGetEntry::ListOf(Row->Get("bonus_item"));
  return *bonusItems;
}

// Neither IsOver nor IsAllGot is asked here, so the caller has to check them before the call.
void Achieve::GetBonus() {
  EventLog::Good(C::Format(3251, {InheritSystem::active->ImportThings(BonusItems())}), C::Text(3237));
  ++Got;
}

void Achieve::AddCount(int n) {
  if (!IsOver()) Count = GameUtil::AddClamp(Count, n);
}

void Achieve::Clear() { Count = Got = 0; }

void Achieve::SaveTo(JsonObject* json) {
  // Without a count no entry is written, not even for Got, and LoadFrom reads a missing entry as
  // zero for both.
  if (Count < 1) return;
  auto own = Make<JsonObject>({{"count", Count}});
  if (Got) own->Set("got", Got);
  json->Set(Id(), own);
}

void Achieve::LoadFrom(JsonObject* json) {
  auto own = json->Object(Id());
  Count = own ? own->Int("count") : 0;
  Got = own ? own->Int("got") : 0;
}
