/*
 * Offers a member the errands of its place in a dropdown and writes the confirmed one to the
 * member. Refresh fills taskIds and the options side by side, and Chosen turns the option's index
 * back into an id. OnTaskChanged and CmdOK both read the choice through Chosen, so the two lists
 * must keep the same order and length.
 */
#include "UI/Place/UIPagePlaceTask.h"

#include "Engine/UI/Dropdown.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"

MEMBERS(UIPagePlaceTask, MemberPage, dropTask, textDesc, textCond, textBonus, btnOK, CmdOK)

void UIPagePlaceTask::OnStartHook() {
  MemberPage::OnStartHook();
  dropTask->onValueChanged.Add(this, &UIPagePlaceTask::OnTaskChanged);
}

void UIPagePlaceTask::Refresh() {
  taskIds = {""};
  std::vector<std::string> names{C::Text(3834)};
  for (const std::string& id : C::Words(member->place->Column("task_time")))
    if (auto row = PlaceMember::TaskTimeRow(id)) {
      // An id without a row is left out of both lists, so option i still means taskIds[i].
      taskIds.push_back(id);
      names.push_back(ConfigRowUtil::GetName(row));
    }
  dropTask->ClearOptions();
  dropTask->AddOptions(names);
  size_t chosen = 0;
  // Later matches overwrite earlier ones. A member without an errand gets the last one it can
  // take: if options 1 and 3 are open to it, 3 is preselected. With no match option 0 stays.
  for (size_t i = 1; i < taskIds.size(); ++i)
    if (taskIds[i] == member->task || (member->task.empty() && member->CanTakeTask(taskIds[i]))) chosen = i;
  dropTask->SetValue(static_cast<int>(chosen));
  OnTaskChanged();
}

std::string UIPagePlaceTask::Chosen() const {
  const int index = dropTask->GetValue();
  return index >= 0 && index < std::ssize(taskIds) ? taskIds[static_cast<size_t>(index)] : "";
}

void UIPagePlaceTask::OnTaskChanged() {
  if (!member) return;
  const std::string id = Chosen();
  std::string desc, cond, bonus;
  bool allowed = true;
  if (!id.empty()) {
    auto row = PlaceMember::TaskTimeRow(id);
    desc = ConfigRowUtil::GetDesc(row);
    cond = C::Format(4273, {member->place->GetPosName(row->Int("pos"))});
    bonus = C::Format(4274, {PlaceMember::TaskBonusText(id)});
    allowed = member->CanTakeTask(id);
  }
  textDesc->SetTextRaw(desc);
  textCond->SetTextRaw(cond);
  textCond->t().SetColor(Color::Named(allowed ? "lime" : "red"));
  textBonus->SetTextRaw(bonus);
  // There is nothing to confirm when the choice is what the member does already.
  btnOK->SetInteractable(allowed && id != member->task);
}

void UIPagePlaceTask::CmdOK() {
  if (!member) return;
  // Set before the event goes out, so that its listeners find the new errand.
  member->task = Chosen();
  btnOK->SetInteractable(false);
  Common::Emit(Event::MemberDuty, {member.Get()});
  UITip::ShowTip(C::Format(4275, {dropTask->Caption()}));
  Window()->Hide();
}
