// Money of the account for the life that is played.
#pragma once
#include "UI/Thing/UICountDialog.h"

class UIDialogMoney : public UICountDialog {
 public:
  int MaxNum() override;
  void OnShow() override;

 private:
  void OnConfirm() override;
};
