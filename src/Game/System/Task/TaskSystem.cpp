/*
 * Keeps the player's tasks in a map by row id and carries them from arrival to removal. AddTask
 * builds a task through CreateTask, puts it in the map, tells the story and then lets the task
 * count what is done already. RemoveTask takes it out again, whether its reward was claimed or its
 * place is gone. Both change the map before they emit, so whoever hears of it finds the new state.
 * The story variables stay behind, which is how HadTask knows of tasks long gone.
 */
#include "Game/System/Task/TaskSystem.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITipAchieve.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Task/Task.h"

MEMBERS(TaskSystem, GameSystem)

namespace {
// What is a burden is good news when it goes.
void Tell(Task& task, int text, const Args& args, bool good) {
  using Type = EventLog::LogType;
  // A bad task turns the news round: its coming (good is true) is logged as Bad, and its going
  // (good is false) as Good.
  EventLog::Tell(good != task.IsBad() ? Type::Good : Type::Bad, C::Format(text, args), C::Text(3645));
}
}  // namespace

void TaskSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::PlaceRemove, {this, &TaskSystem::OnPlaceRemoved});
}

void TaskSystem::OnPlaceRemoved() {
  for (auto [id, task] : tasks.Each())
    if (task->IsOutOfReach()) RemoveTask(id.Str(), true);
}

void TaskSystem::_Init() {
  GameSystem::_Init();
  Name = "task";
  active = this;
}

void TaskSystem::_Start() {
  GameSystem::_Start();
  // A loaded life has its tasks from the record. Adding the automatic rows again would replace
  // them and lose their counts.
  if (g->Loaded) return;
  for (auto& row : C::Rows("task"))
    if (row->Int("type") >= 0 && row->Int("trigger_type") == static_cast<int>(Task::TriggerType::Auto))
      AddTask(row->Text("id"), false);
}

void TaskSystem::_Stop() {
  GameSystem::_Stop();
  // The map is emptied first, so that whatever a task sets off while it is disposed of finds no
  // tasks here.
  const auto held = std::exchange(tasks, {});
  for (auto [id, task] : held.Each()) task->OnDispose();
}

// --- Coming and going

Ref<Task> TaskSystem::CreateTask(const std::string& id, const Ref<JsonObject>& json) {
  if (!C::FindRow("task", id)) return nullptr;
  auto task = Make<Task>();
  task->tid = id;
  task->InitFromJson(json ? json : Make<JsonObject>());
  if (task->HasTargets() && !task->IsOutOfReach()) return task;
  if (!task->HasTargets()) Log::Warning("task {0} is about nobody and nothing", {id});
  // It may have begun to listen while it was set up, and would go on counting unseen.
  task->Unwatch();
  return nullptr;
}

Found<Task> TaskSystem::AddTask(const std::string& id, bool log, const Ref<JsonObject>& json) {
  Ref<Task> task = CreateTask(id, json);
  if (!task) return nullptr;
  // The new task takes the place of one with the same id, whose handlers must go or both would
  // count.
  if (auto before = tasks.Get(id)) before->Unwatch();
  tasks[id] = task;
  task->arriving = true;
  if (log) Tell(*task, 3644, {task->DisplayName(), task->GetDesc()}, true);
  task->RunAddEvents();
  Common::Emit(Event::TaskAdd, {task});
  if (auto story = GameEventSystem::active.Get()) {
    // This grows with each arrival, also of a task that came before, while the variable of the id
    // is merely set to 1.
    story->SetVar("tasks", story->GetVar("tasks") + 1);
    story->SetVar("task" + id, 1);
  }
  task->Recount();  // perhaps there is nothing left to do
  task->arriving = false;
  return task.Get();
}

void TaskSystem::RemoveTask(const std::string& id, bool log) {
  // This reference keeps the task alive once it has left the map, for the log and the event.
  Ref<Task> task = tasks.Get(id);
  if (!task) return;
  tasks.Remove(id);
  task->OnDispose();
  if (log) Tell(*task, 3657, {task->DisplayName()}, false);
  Common::Emit(Event::TaskRemove, {task});
}

void TaskSystem::RemoveTask(Task* task) {
  if (task) RemoveTask(std::string(task->tid), false);
}

Found<Task> TaskSystem::GetTask(const std::string& id) { return tasks.Get(id).Get(); }

bool TaskSystem::HadTask(const std::string& id) {
  auto story = GameEventSystem::active.Get();
  return GetTask(id) || (story && story->GetVar("task" + id) > 0);
}

std::vector<Ref<Task>> TaskSystem::GetTasks(int type, int subType) {
  std::vector<Ref<Task>> found;
  for (auto [id, task] : tasks.Each())
    if (static_cast<int>(task->TypeOf()) == type && (subType == -1 || task->SubType() == subType))
      found.push_back(task);
  return found;
}

// A reward that waits comes first, then what came last: life goes on, whatever was left undone. The story so far is no
// aim as long as there is another.
Found<Task> TaskSystem::Aim() {
  // With ">=" below, the later of two equals wins: ranks 1, 2, 1, 2 in order of arrival give the
  // fourth task.
  auto rank = [](Task& task) { return task.tid == GameEventSystem::mainTaskId ? 0 : task.IsOver() ? 2 : 1; };
  Task* aim = nullptr;
  for (auto& task : GetTasks(static_cast<int>(Task::TaskType::Main)))
    if (!aim || rank(*task) >= rank(*aim)) aim = task.Get();
  return aim;
}

void TaskSystem::OnTaskOver(Task* task) {
  UITipAchieve::ShowTip(C::Format(3648, {task->DisplayName()}));
  Common::Emit(Event::TaskOver, {task});
}

void TaskSystem::OnTaskGot(Task* task) {
  // Listeners hear of the reward while the task can still be found by its id.
  Common::Emit(Event::TaskGot, {task});
  RemoveTask(task);
}

// --- The record

void TaskSystem::Fields(Record& r) { r("tasks", tasks, {}); }
