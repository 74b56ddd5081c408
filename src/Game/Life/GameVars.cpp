// What story events and scripts read and change of the session by name.
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
int64_t Var(int number) { return GameEventSystem::active->GetVar(number); }
void SetVariable(int number, const Value& value) { GameEventSystem::active->SetVar(number, value.ToStr()); }

// The tasks of one kind; the first few ids are left in the variables 21 to 25.
std::string CountTasks(int subType) {
  constexpr int kBranch = 1, kFirst = 21;
  constexpr size_t kNamed = 5;
  auto tasks = TaskSystem::active->GetTasks(kBranch, subType);
  for (size_t i = 0; i < std::min(tasks.size(), kNamed); ++i) SetVariable(kFirst + static_cast<int>(i), tasks[i]->tid);
  return std::to_string(tasks.size());
}

// 0 where the treasure of a map is, 1 elsewhere, 2 when the map cannot be read.
std::string CheckMap() {
  if (Var(2) == Var(4) && Var(3) == Var(5)) return "0";
  return Var(6) < 1 ? "1" : "2";
}

// Whether a story may ask its next question: in its turn, or where that task has sent the player. The story so far goes
// on sending them there when the task was put out of mind.
bool IsDue(GameSmall& game, const std::string& taskId) {
  auto& story = *GameEventSystem::active;
  if (game.round >= story.GetVar("q")) return true;
  auto row = C::FindRow("task", taskId), soFar = C::FindRow("event_desc", story.GetVarString("main"));
  if (!row || row->Text("place") != game.PlaceId()) return false;
  auto task = TaskSystem::active->GetTask(taskId);
  return (task && !task->IsOver()) || (soFar && soFar->Text("task") == taskId);
}
}  // namespace

std::string GameSmall::GetVar(const std::string& name) {
  std::string argument;
  const std::string key = StringUtil::SplitAtNumber(name, argument);
  const int number = Value(argument).ToInt();
  if (key == "y") return std::to_string(round);
  if (key == "ads_ready") return SDKSystem::IsAdsReady(static_cast<AdsType>(number)) ? "1" : "0";
  if (key == "server") return App::Net()->HasServer() ? "1" : "0";
  if (key == "place") return PlaceId();
  if (key == "task") return CountTasks(number);
  if (key == "times") return std::to_string(GameEventSystem::active->GetEventTimes(argument));
  if (key == "due") return IsDue(*this, argument) ? "1" : "0";
  if (key == "check_map") return CheckMap();
  return "";
}

void GameSmall::SetVar(const std::string& name, const std::string& value) {
  std::string argument;
  const std::string key = StringUtil::SplitAtNumber(name, argument);
  const int number = Value(argument).ToInt(), n = Value(value).ToInt();

  if (key == "role_remove") {
    RoleSystem::active->RemoveRole(value);
  } else if (key == "role_pass") {
    auto pass = player->GetPass(argument);
    pass->SetLevel(Truncate(Value(value).ToFloat() * static_cast<float>(pass->MaxLevel())));
  } else if (key == "donate") {
    // A temple remembers its giver, where it stood and for how long. The first gift counts double in the early years.
    const int64_t before = Var(n), factor = before == 0 && round <= 5 ? 20 : 10;
    if (before == 0) SetVariable(n + 1, PlaceId());
    SetVariable(n + 2, player->Life() - 10);
    SetVariable(n, std::clamp<int64_t>(before + number * factor / 5, 1, 100));
  } else if (key == "task_over") {
    auto task = TaskSystem::active->GetTask(value);
    if (!task) return;
    task->SetOver(true);
    if (number > 0) SetVariable(number, task->DisplayName());
  } else if (key == "clear_var") {
    for (int i = number; i <= n; ++i) SetVariable(i, "0");
  } else if (key == "make_map") {
    const int size = std::clamp(n, 0, 100) + 2;
    const auto cells = Common::DrawIndices(size * size, 2);
    for (int i = 0; i < 2; ++i) {
      SetVariable(2 + 2 * i, cells[static_cast<size_t>(i)] % size);
      SetVariable(3 + 2 * i, cells[static_cast<size_t>(i)] / size);
    }
    if (n == 0) SetVariable(6, player->Iq() / 100000);
  }
}
