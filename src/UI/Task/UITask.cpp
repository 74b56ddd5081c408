/*
 * Shows the tasks of the chosen tab and how many are over, or a tip when there are none. OnShow
 * picks the tab from the window parameter. Showing, changing tabs and task events all lead to
 * Refresh, the events by way of a short delay.
 */
#include "UI/Task/UITask.h"

#include "Engine/Core/Texts.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Events.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

MEMBERS(UITask, UIWindow, list, tab, textNum, tip, OnTab, Refresh)

void UITask::OnAwake() {
  UIWindow::OnAwake();
  for (auto* event : {Event::TaskAdd, Event::TaskRemove, Event::TaskCount, Event::TaskOver})
    handle(event, {this, &UITask::RefreshSoon});
}

void UITask::OnShow() {
  UIWindow::OnShow();
  PopIn();
  if (!windowParam.empty()) {
    const auto param = Split(windowParam, ";");
    // A task that is found decides the tab by its type; otherwise the number before ";" does.
    auto task = param.size() > 1 ? TaskSystem::active->GetTask(param[1]) : nullptr;
    tab->SetCurSel(task ? static_cast<int>(task->TypeOf()) : Value(param[0]).ToInt());
  }
  Refresh();
  auto first = list->Get(0);
  // The seal leads there; the card itself asks whether to drop it.
  keysBegin = first ? first->Find("icon").Get() : tab->Owner();
}

void UITask::OnTab(int) { Refresh(); }

void UITask::RefreshSoon() {
  // Several events within 0.05 seconds share one Refresh. A hidden window skips it, as OnShow
  // refreshes anyway.
  if (Owner()->Active() && !CallWaits("Refresh")) CallLater("Refresh", 0.05);
}

void UITask::Refresh() {
  if (!TaskSystem::active) return;
  // Counting may end a task, which may bring others.
  for (auto& task : TaskSystem::active->GetTasks(tab->CurSel())) task->Recount();
  // Fetched again, because the recount above may have changed which tasks there are.
  const auto tasks = TaskSystem::active->GetTasks(tab->CurSel());
  list->UpdateData(tasks);
  textNum->SetTextFormat(
      {std::count_if(tasks.begin(), tasks.end(), [](auto& task) { return task->IsOver(); }), tasks.size()});
  textNum->Owner()->SetActive(!tasks.empty());
  tip->SetActive(tasks.empty());
}
