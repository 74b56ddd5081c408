/*
 * Writes the names of the first rows of the "pay" table on up to three buttons and hands each
 * press to GameUtil, as a purchase by number or as a restore.
 */
#include "UI/Shop/UIDialogBuyMoney.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"

MEMBERS(UIDialogBuyMoney, UIWindow, textBuy1, textBuy2, textBuy3, OnBtnBuy1, OnBtnBuy2, OnBtnBuy3, OnBtnBuy4)

void UIDialogBuyMoney::OnShow() {
  UIWindow::OnShow();
  PopIn();
  const auto products = C::Rows("pay");
  size_t i = 0;
  // The order must match the numbers 0 to 2 that OnBtnBuy1 to OnBtnBuy3 pass on. With two rows the
  // third entry is switched off as a whole and its text is left alone.
  for (auto* text : {&textBuy1, &textBuy2, &textBuy3}) {
    (*text)->Owner()->Parent()->SetActive(i < products.size());
    if (i < products.size()) (*text)->SetTextRaw(ConfigRowUtil::GetName(products[i]));
    ++i;
  }
}

void UIDialogBuyMoney::OnBtnBuy1() { GameUtil::Buy(0); }
void UIDialogBuyMoney::OnBtnBuy2() { GameUtil::Buy(1); }
void UIDialogBuyMoney::OnBtnBuy3() { GameUtil::Buy(2); }
void UIDialogBuyMoney::OnBtnBuy4() { GameUtil::Restore(2); }
