// The money that is kept with the account, for any life: to be taken out, and to be bought.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class TextCtrl;

class UIMoneyItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& button) override;

 protected:
  void OnAwake() override;
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIMoneyItem>;
  Weak<TextCtrl> textNum;
  Weak<SceneObject> btnImport;
};
