/*
 * Logs the player in with an id and password, or as somebody new if the id is left empty. OnShow
 * either logs in at once with the stored password, unseen, or shows the form, and OnBtnOK sorts
 * out what was typed. Both end in OnNetLogin, which hides the window on success and makes it
 * visible on failure.
 */
#include "UI/Net/UILogin.h"

#include "Engine/UI/Controls.h"
#include "Framework/App/App.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Tips.h"
#include "Game/Net/NetHandler.h"

MEMBERS(UILogin, UIWindow, inputRid, inputPwd, toggleAutoLogin, OnBtnOK)

namespace {
const std::string kKnownPwd(12, '*');  // stands for the password that is stored, which nobody sees
}

void UILogin::OnAwake() {
  UIWindow::OnAwake();
  toggleAutoLogin->onValueChanged.Add(this, &UILogin::OnAutoLoginChanged);
  handle(NetHandler::EVENT_LOGIN, {this, &UILogin::OnNetLogin});
}

void UILogin::OnAutoLoginChanged(bool on) { App::Data()->SetAutoLogin(on); }

void UILogin::OnShow() {
  UIWindow::OnShow();
  auto data = App::Data();
  // Set silently, so that showing the stored value does not write it back through
  // OnAutoLoginChanged.
  toggleAutoLogin->SetSilently(data->AutoLogin());
  inputRid->SetText(data->rid());
  inputPwd->SetText(data->rid().empty() ? "" : kKnownPwd);
  const bool byItself = !data->rid().empty() && data->AutoLogin() && windowParam != "show";
  Render(!byItself);
  if (byItself)
    NetHandler::Login(data->pwd(), data->rid());
  else
    PopIn();
}

void UILogin::OnHide() {
  UIWindow::OnHide();
  // Undoes the unseen state of a login that ran by itself.
  Render(true);
  SDKSystem::LoginEnded(1);  // for whoever still waits
}

void UILogin::OnBtnOK() {
  constexpr int kSomebodyElse = 28581;
  auto data = App::Data();
  const std::string rid(Trimmed(inputRid->GetText())), typed = inputPwd->GetText(), known = data->rid();
  if (data->HasLogin() && rid == known) return UITip::ShowTip(3132);
  const bool given = !typed.empty() && typed != kKnownPwd;
  // The stored password belongs to the known id. With another id typed and the stars left
  // untouched, there is no password to use, so the player is told.
  if (!given && !rid.empty() && rid != known) return GameUtil::TipEmptyInput();
  // Held by value, since it may run only after the dialog. Typed passwords are hashed for Login,
  // while the stored one is passed on as it is.
  const auto login = [rid, password = given ? typed : ""] {
    if (rid.empty())
      NetHandler::LoginNew(password.empty() ? RandomPwd() : password);
    else
      NetHandler::Login(password.empty() ? App::Data()->pwd() : CryptoUtility::Md5Hex(password), rid);
  };
  // Only leaving a known account, for another id or a new one, needs the question.
  if (known.empty() || rid == known) return login();
  if (!GameUtil::CanKeep()) return;
  UIDialog::Ask({.text = C::Format(kSomebodyElse, {known}), .forGood = true}, {this, login});
}

// Who was refused can try again.
void UILogin::OnNetLogin(bool in) {
  if (!IsShowing()) return;
  in ? Hide() : Render(true);
}

std::string UILogin::RandomPwd() {
  constexpr std::string_view kLetters = "abcdefghijklmnopqrstuvwxyz0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  constexpr size_t kLength = 12;
  std::string text;
  // 256 / 62 is 4, so bytes below 248 are used and the other eight dropped; otherwise the first
  // eight letters would come up more often. The outer loop draws again until twelve are found.
  while (text.size() < kLength)
    for (unsigned char c : RandomBytes(kLength))
      if (c < 256 / kLetters.size() * kLetters.size() && text.size() < kLength) text += kLetters[c % kLetters.size()];
  return text;
}
