// The account in a list: its id, whether it is logged in, and the ways in, out and to what it is called.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class TextCtrl;

class UINetAccountItem : public ListCtrlItem {
 public:
  void OnInit() override { Refresh(); }
  void OnSelect(const std::string& button) override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UINetAccountItem>;
  void Refresh();
  Weak<TextCtrl> textNum, textHasLogin, textLogin;
};
