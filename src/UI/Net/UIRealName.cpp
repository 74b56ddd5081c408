/*
 * Hands a name and an ID to AntiAddict and acts on the answer. CmdOK begins the wait and OnAnswer
 * ends it; `awaited` is set in between, and a second press then does nothing. Only an accepted
 * answer stores the name and hides the window, while the others leave it open for another try.
 */
#include "UI/Net/UIRealName.h"

#include "Engine/UI/InputField.h"
#include "Framework/App/App.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

MEMBERS(UIRealName, UIWindow, inputName, inputID, close, CmdHide, CmdOK)

void UIRealName::OnShow() {
  UIWindow::OnShow();
  PopIn();
  close->SetActive(!AntiAddict::MustAnswer());
}

void UIRealName::CmdHide() {
  // OnCancel comes here too, so while the close button is hidden, cancelling does nothing either.
  if (close->ActiveSelf()) Hide();
}

void UIRealName::CmdOK() {
  if (awaited) return;
  Wait(true);
  AntiAddict::CheckRealName(inputName->GetText(), inputID->GetText(), {this, &UIRealName::OnAnswer});
}

void UIRealName::Wait(bool on) {
  auto ui = App::UI();
  if (on) {
    awaited.emplace();
    ui->Show("UILoading", ui->GetContainer(WindowLevel::Front5)->container());
  } else {
    awaited.reset();
    ui->Hide("UILoading");
  }
}

void UIRealName::OnAnswer(int result, const std::string& pi) {
  constexpr int kRefused = 4436, kAccepted = 4437, kChecking = 4600, kNoAnswer = 19000;
  // Comes before the switch because most cases return from it, and each must leave the button
  // usable and the loading window gone.
  Wait(false);
  switch (static_cast<RealNameResult>(result)) {
    case RealNameResult::Wait: return UITip::ShowTip(kChecking, WindowLevel::Front4);
    case RealNameResult::NoAnswer:
      close->SetActive(true);  // nobody is locked out because a server is silent
      return UITip::ShowTip(kNoAnswer, WindowLevel::Front4);
    case RealNameResult::OK: break;
    default: return UITip::ShowTip(kRefused, WindowLevel::Front4);
  }
  UITip::ShowTip(kAccepted, WindowLevel::Front4);
  AntiAddict::SetRealName(inputName->GetText(), inputID->GetText(), pi);
  Hide();
  AntiAddict::Answered();
}
