/*
 * Lets the player choose an amount of the account's money and takes it with TakeMoney on
 * confirmation. The upper limit is read from the account at each call of MaxNum, so it isn't a
 * copy from the time of opening.
 */
#include "UI/Shop/UIDialogMoney.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/ThingFactory.h"

MEMBERS(UIDialogMoney, UICountDialog)

namespace {
constexpr int kUsual = 1000, kTake = 26036, kCoppers = 22005, kCame = 2093;
}

int UIDialogMoney::MaxNum() { return App::Data()->Money(); }

void UIDialogMoney::OnShow() {
  UICountDialog::OnShow();
  // Keeps the range valid when the account is empty and MaxNum is 0.
  minNum = 0;
  ShowThing(*ThingFactory::Create(Counter::Money));
  textMoney->SetTextFormat({GameUtil::BigNumText(MaxNum())});
  SetNum(kUsual);
  SetTerms(kTake,
           [](int count) { return Terms{.brings = C::Format(kCoppers, {GameUtil::BigNumText(count, 1, true)})}; });
}

void UIDialogMoney::OnConfirm() {
  // The tip tells what TakeMoney returned, which needn't be num. When that is 0 no tip appears.
  if (const int came = App::Data()->TakeMoney(num)) UITip::ShowTip(C::Format(kCame, {came}));
}
