/*
 * Carries the place that the player belongs to through a year. The yearly update runs the place
 * itself, draws new errands when they are due and then sees to the cure, all within one section of
 * the event log. taskRound and moneyRoundStart count for the present place alone, so a move
 * settles the errands and sets both back.
 */
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Curing.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
constexpr int kTaskType = 1, kTaskYears = 5, kTaskCount = 5;
}

void PlaceSystem::_UpdateRound() {
  GameSystem::_UpdateRound();
  EventLog::Begin();
  Guarded(
      [this] {
        auto owner = player();
        Ref<Place> place = owner ? owner->ClassPlace() : nullptr;
        if (!place) return;
        place->UpdateRound();
        // It starts at -1, so the first year at a place makes it 0 and draws at once; the next
        // draws come at 5 and 10.
        if (++taskRound % kTaskYears == 0) RefreshContriTasks(place.Get());
      },
      "the year of the player's place");
  Guarded([this] { CureByItself(); }, "the yearly cure");
  EventLog::End();
}

void PlaceSystem::CloseYear() {
  Ref<Place> place = player() && g->round > 0 ? player()->ClassPlace() : nullptr;
  if (place) Guarded([&] { place->CloseYear(); }, "the accounts of the player's place");
}

bool PlaceSystem::WillCureByItself() {
  auto account = App::Data();
  if (!player() || !account || g->Over()) return false;
  // A ratio of 0 turns the cure off, whatever the player's health. With 0.3, a rate of exactly 0.3
  // still gets medicine.
  const float least = account->AutoCureHpRatio();
  return least > 0 && player()->HpRate() <= least;
}

void PlaceSystem::CureByItself() {
  if (!WillCureByItself()) return;
  const std::string least = StringUtil::PercentText(App::Data()->AutoCureHpRatio(), 0, false);
  EventLog::TellOnce(EventLog::LogType::Good, C::Format(3862, {least}), C::Text(3181));
  GameUtil::CurePlayer(false);
}

void PlaceSystem::LoadContriTasks() {
  contriTaskRows.clear();
  for (auto& row : C::Rows("task"))
    if (row->Int("type") == kTaskType && row->Int("sub_type") == placeContriTaskType) contriTaskRows.push_back(row);
}

void PlaceSystem::OnPlayerMoves() {
  EndContriTasks();
  taskRound = -1;  // the next place asks at once
  moneyRoundStart = 0;
}

void PlaceSystem::EndContriTasks() {
  auto tasks = TaskSystem::active.Get();
  if (!tasks) return;
  for (auto& task : tasks->GetTasks(kTaskType, placeContriTaskType)) {
    if (task->IsOver()) task->ClaimReward();  // nobody works for nothing
    tasks->RemoveTask(task->tid, false);
  }
}

void PlaceSystem::RefreshContriTasks(Place* place) {
  auto tasks = TaskSystem::active.Get();
  if (!tasks) return;
  EndContriTasks();
  if (contriTaskRows.empty()) LoadContriTasks();
  Rows fitting = contriTaskRows;
  std::erase_if(fitting, [place](auto& row) {
    const int suits = row->Int("good");
    // -1 on either side suits everybody: a row with good 1 is dropped where goodType is 0, but
    // stays where it is -1.
    return suits != -1 && place->goodType != -1 && suits != place->goodType;
  });
  bool any = false;
  // The |= calls AddTask for each index drawn, even after one has succeeded; a short-circuiting ||
  // would stop at the first.
  for (int i : Common::DrawIndices(static_cast<int>(fitting.size()), kTaskCount))
    any |= tasks->AddTask(fitting[i]->Text("id"), false).Get() != nullptr;
  if (any) EventLog::TellOnce(EventLog::LogType::Good, C::Text(4302), place->DisplayName());
}

void PlaceSystem::UpdateAction() {
  if (g && g->round > 0) GetAction()->Run();
}
