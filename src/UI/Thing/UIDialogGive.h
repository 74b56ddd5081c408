// How many of a thing to give, use, build or trade. The answer is announced as "give_thing" (key, count) and given to
// whoever asked.
#pragma once
#include "UI/Thing/UICountDialog.h"

class UIDialogGive : public UICountDialog {
 public:
  // The parameter is the key of a thing of the player, or "KEY;ROLE"; with the role "0" the id of any thing. At most 0
  // means all that there is.
  static Found<UIDialogGive> ShowNum(const std::string& parameter, int most, const std::string& title,
                                     GameCallback callback);

  int MaxNum() override;
  void SetMaxNum(int value) { maxNum = value; }

  void OnShow() override;

 private:
  void OnConfirm() override;

  Ref<Thing> thing;
  std::string tid;
  int maxNum = 0;
  GameCallback callback;
};
