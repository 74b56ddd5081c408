/*
 * Fills a list row from its task and turns presses into claiming, handing in, leading to the goal
 * or asking to drop. OnInit draws the row from the task's present state. ShowButton and OnSelect
 * both test IsOver first, so the button's words agree with what it does. LeadOn has the first say
 * on the text and the icon; AskToDrop follows when it leads nowhere.
 */
#include "UI/Task/UITaskItem.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/Seeking.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"
#include "UI/Common/UIThingInfo.h"

MEMBERS(UITaskItem, RewardItem, textToo)

void UITaskItem::OnInit() {
  auto task = data.To<Task>();
  icon->SetSprite(task->IconSprite());
  name->SetTextRaw(task->DisplayName());
  desc->SetTextRaw(task->GetDesc());
  // A task that is over shows its full target whatever its count says: with target 5 and count 3
  // it shows 5 of 5.
  if (task->TargetTypeOf() == Task::TargetType::None)
    HideProgress();
  else
    ShowProgress(task->IsOver() ? task->TargetCount() : task->Count(), task->TargetCount());
  const Entries things = task->BonusTypeOf() == Task::BonusType::Thing ? task->BonusEntries() : Entries();
  ShowReward(things);
  const std::string too = BringsToo(*task);
  textToo->Owner()->SetActive(!too.empty() && things.size() < 3);  // three seals take all the room
  textToo->SetTextRaw(too);
  // With a limit of 3 and 1 got, 2 are left and shown; the last one is not announced.
  const int left = task->ClaimLimit() - task->Got();
  textGet->Owner()->SetActive(left > 1);
  textGet->SetTextFormat({left});
  ShowButton(*task);
}

std::string UITaskItem::BringsToo(Task& task) {
  constexpr int kFeeling = 28148;
  // Only feelings are listed by person, since their entries carry role ids; the other kinds
  // describe themselves.
  if (task.BonusTypeOf() != Task::BonusType::Feel) return task.BonusDesc();
  std::vector<std::string> lines;
  for (auto& entry : task.BonusEntries())
    lines.push_back(Role::GetRoleName(entry->id) + "\n" + C::Text(kFeeling) + " " +
                    StringUtil::SignedText(entry->Count()));
  return Join("\n", lines);
}

void UITaskItem::ShowButton(Task& task) {
  constexpr int kCollect = 20222, kHandIn = 3652, kToGo = 28013;
  // A target of 10 with a count of 7 says that 3 are missing; a target of 1 says nothing.
  const int missing = task.TargetCount() - task.Count();
  if (task.IsOver())
    Offer(kCollect);
  else if (task.IsThingGive() && task.IsCountReached())
    Offer(kHandIn);
  else
    Offer(0, missing > 0 && task.TargetCount() > 1 ? C::Format(kToGo, {missing}) : "");
}

void UITaskItem::OnSelect(const std::string& button) {
  auto task = data.To<Task>();
  if (!task) return;
  if (button == "use") return task->IsOver() ? task->ClaimReward() : task->HandIn();
  if (button == "desc" || button == "icon")
    if (LeadOn(*task)) return;
  if (button == "bg" || button == "desc" || button == "icon") AskToDrop(task);
}

// A place named by the task goes before its targets, and of those only the first counts. False
// means that nothing was opened, so OnSelect may go on to AskToDrop.
bool UITaskItem::LeadOn(Task& task) {
  if (const std::string where = task.Column("place").ToStr(); C::IsSet(where)) {
    GameUtil::ShowWindow("UIPlace", where);
    return true;
  }
  if (task.TargetIds().empty()) return false;
  const std::string& target = task.TargetIds()[0];
  if (ModUtil::IdNumber(target) < 1) return false;
  switch (task.TargetTypeOf()) {
    case Task::TargetType::Thing: UIThingInfo::ShowThing(target); return true;
    case Task::TargetType::Place: GameUtil::ShowWindow("UIPlace", target); return true;
    case Task::TargetType::Role: {
      const auto& wanted = task.AcceptedThings();
      // With a target count of 3 and 2 in hand, the thing still wanted is shown; with 3 the way
      // leads to the person.
      if (!wanted.empty() && GameUtil::Player()->CountOf(wanted[0]) < task.TargetCount())
        UIThingInfo::ShowThing(wanted[0]);
      else
        GameUtil::SeekRole(GameUtil::Player().Get(), target, false);
      return true;
    }
    default: return false;
  }
}

void UITaskItem::AskToDrop(const Ref<Task>& task) {
  if (!task->CanRemove()) return UITip::ShowTip(3836);
  // The lambda holds its own Ref, so the task still exists when the answer comes, even if the row
  // shows something else by then.
  UIDialog::Ask({.text = C::Format(3837, {task->DisplayName()}), .title = C::Text(3645), .forGood = true},
                {task.Get(), [task] {
                   TaskSystem::active->RemoveTask(task.Get());
                   UITip::ShowTip(3838);
                 }});
}
