// A question of the story, which wants an answer; as "UIMenu" a choice that one can also leave. Two short answers are
// its two buttons, all others a list. The callback gets the number of the answer, which is also
// EventLog::CurrentChoice.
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
  void OnBtnHide() override;
  void OnCancel() override { OnBtnHide(); }
  void OnSelect(int index, Ref<SceneObject> item);
  void OnBtnNegative() override { CmdChoose(0); }
  void OnBtnPositive() override { CmdChoose(1); }
  void CmdChoose(int index);

 private:
  GameCallback answered_;  // a menu may open while a question waits
};
