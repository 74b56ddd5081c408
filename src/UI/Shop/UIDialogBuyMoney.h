// Money for money: the first three products that the channel sells.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class TextCtrl;

class UIDialogBuyMoney : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnBuy1();
  void OnBtnBuy2();
  void OnBtnBuy3();
  void OnBtnBuy4();  // brings back what was bought before

 private:
  friend struct MembersOf<UIDialogBuyMoney>;
  Weak<TextCtrl> textBuy1, textBuy2, textBuy3;
};
