#include "UI/Shop/UIDialogMoney.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "GameFramework/Account/DataSystem.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(UIDialogMoney, UICountDialog)

namespace {
constexpr int kUsual = 1000, kTake = 26036, kCoppers = 22005, kCame = 2093;
}

int UIDialogMoney::MaxNum() { return App::Data()->Money(); }

void UIDialogMoney::OnShow() {
  UICountDialog::OnShow();
  minNum = 0;
  ShowThing(*ThingFactory::Create(Counter::Money));
  textMoney->SetTextFormat({GameUtil::BigNumText(MaxNum())});
  SetNum(kUsual);
  SetTerms(kTake,
           [](int count) { return Terms{.brings = C::Format(kCoppers, {GameUtil::BigNumText(count, 1, true)})}; });
}

// The life is saved at once, and the account with it: the money is on one side or on the other.
void UIDialogMoney::OnConfirm() {
  const int count = std::min(num, MaxNum());
  if (count < 1) return;
  App::Data()->SetMoney(App::Data()->Money() - count);
  GameUtil::Player()->AddMoney(count);
  GameUtil::CurGame()->SaveCurrent();
  Common::Emit(Event::PayMoney, {});
  UITip::ShowTip(C::Format(kCame, {count}));
}
