// So many of one thing of a shop, bought and perhaps used at once. The parameter is the thing's id, or "ID;SELLER".
#pragma once
#include "Game/System/Shop/Purchase.h"
#include "UI/Thing/UICountDialog.h"

class UIDialogBuy : public UICountDialog {
 public:
  int MaxNum() override { return purchase.Most(); }
  void OnShow() override;
  void OnHide() override;

 private:
  void OnConfirm() override;
  Terms Of(int count);
  void ShowHealing(int count, Terms& terms);

  Purchase purchase;
  Ref<Thing> thing;
};
