// One thing to do: where it leads, what it brings, and the button that hands in or collects.
#pragma once
#include "UI/Common/RewardItem.h"

class Task;

class UITaskItem : public RewardItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UITaskItem>;
  Weak<TextCtrl> textToo;
  void ShowButton(Task& task);
  static std::string BringsToo(Task& task);  // beside things
  bool LeadOn(Task& task);                   // to what it is about
  void AskToDrop(const Ref<Task>& task);
};
