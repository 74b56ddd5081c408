// A question of the story. Two short answers are its two buttons, all others a list. The number of the answer is in
// EventLog::CurrentChoice when the callback runs.
#pragma once
#include "Framework/System/UI/UIDialog.h"

class ListCtrl;

class UIEventChoice : public UIDialog {
 public:
  // What it asks next; set before it is shown.
  static inline std::vector<std::string> eventParam;
  static inline GameCallback cb;

  Weak<ListCtrl> list;

  void OnShow() override;
  void OnBtnHide() override {}  // it wants an answer
  void OnCancel() override {}
  void OnSelect(int index, Ref<SceneObject> item);
  void OnBtnNegative() override { CmdChoose(0); }
  void OnBtnPositive() override { CmdChoose(1); }
  void CmdChoose(int index);
};
