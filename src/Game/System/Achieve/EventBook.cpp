/*
 * Decides how often a question from the book of events may be asked again. The share of book rows
 * already met sets a limit, EventUse counts against it over all lives, and AskAgain spends one use
 * by lowering the event's own count.
 */
#include "Game/Common/C.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Thing/ThingSystem.h"

std::vector<Ref<JsonObject>> AchieveSystem::BookRows(int chapter) {
  constexpr int kBook = 1;
  auto rows = C::Rows("event_desc");
  std::erase_if(
      rows, [&](auto& row) { return row->Int("type") != kBook || (chapter != -1 && row->Int("sub_type") != chapter); });
  return rows;
}

bool AchieveSystem::HasMet(JsonObject& row) {
  return ThingSystem::active->InBook(ThingSystem::EventBookId(row.Text("id")));
}

int AchieveSystem::EventUseLimit() {
  const auto rows = BookRows();
  const auto met = std::ranges::count_if(rows, [](auto& row) { return HasMet(*row); });
  const float share = rows.empty() ? 0 : static_cast<float>(met) / static_cast<float>(rows.size());
  const auto steps = C::Numbers(C::Global(Constant::EventBookShares));
  // The limit is the number of steps that the share has reached: if the steps were 0.25, 0.5 and
  // 0.75, having met 10 of 20 rows would give 2. An empty book has share 0.
  return static_cast<int>(std::ranges::count_if(steps, [&](float step) { return step <= share; }));
}

// What the question is counted by is lowered, so that it may come once more, if it still can.
bool AchieveSystem::CanAskAgain(JsonObject& row) {
  const std::string counted = row.Text("trigger_event");
  auto event = C::IsSet(counted) ? C::FindRow("event", counted) : nullptr;
  // The event row must be found before CreateEvent is called for it. Asking for a count above 0
  // also keeps AskAgain from lowering it below zero.
  return event && event->Int("limit") > 0 && GameEventSystem::active->GetEventTimes(counted) > 0 &&
         EventUse < EventUseLimit() && GameEventSystem::active->CreateEvent(counted)->MayCome();
}

void AchieveSystem::AskAgain(JsonObject& row) {
  if (!CanAskAgain(row)) return;
  const std::string counted = row.Text("trigger_event");
  GameEventSystem::active->SetEventTimes(counted, GameEventSystem::active->GetEventTimes(counted) - 1);
  ++EventUse;
}
