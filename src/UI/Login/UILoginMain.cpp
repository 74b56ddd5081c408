#include "UI/Login/UILoginMain.h"

#include "Engine/Platform/Device.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Toggle.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

MEMBERS(UILoginMain, UIWindow, togAgree, btnMod, cmdStart, cmdMod, cmdLang, OnHrefClick)

namespace {
// The user agreement and the privacy policy.
constexpr const char* urlAgree[] = {"https://two-waters.example/app/main/html/html/user.html",
                                    "https://two-waters.example/app/main/html/html/emberfall.private.html"};
}  // namespace

void UILoginMain::OnAwake() {
  UIWindow::OnAwake();
  togAgree->Owner()->Parent()->SetActive(false);
  SetShowAgree(SDKSystem::needAgree() && !SDKSystem::agreed());
}

void UILoginMain::OnStartHook() {
  UIWindow::OnStartHook();
  if (!adShown_ && ModSystem::modHasEnabled() && SDKSystem::IsAdsReady(AdsType::Inter))
    adShown_ = SDKSystem::ShowAd(AdsType::Inter);
  auto ui = App::UI();
  btnMod->SetActive(!showAgree_ && ui->HasWindow("UIEventChoice") && ui->HasWindow("UIModMgr"));
  TellDamage();
}

// Escape closes what lies over the title; the title itself asks whether to go.
void UILoginMain::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  if (!EventSystem::WentDown(EventSystem::Key::Escape) || App::UI()->Back()) return;
  UIDialog::ShowDialog2(20411, -1, 0, {}, 0, {nullptr, [] { MainLoop::Quit(); }});
}

void UILoginMain::SetShowAgree(bool show) {
  if (showAgree_ == show) return;
  showAgree_ = show;
  togAgree->Owner()->Parent()->SetActive(show);
}

bool UILoginMain::agreed() const { return togAgree->IsOn(); }
void UILoginMain::SetAgreed(bool agreed) {
  if (agreed != togAgree->IsOn()) togAgree->SetIsOn(agreed);
}

// --- Buttons and links

void UILoginMain::AfterAgreement(void (UILoginMain::*go)()) {
  if (!showAgree_)
    (this->*go)();
  else if (agreed())
    SDKSystem::PrepareSDK({this, go});
  else
    UITip::ShowTip(83);
}

void UILoginMain::cmdStart() { AfterAgreement(&UILoginMain::Start); }

void UILoginMain::Start() {
  SDKSystem::agree(true);
  App::UI()->Show("UIRecord");
}

void UILoginMain::cmdMod() { AfterAgreement(&UILoginMain::_cmdMod); }
void UILoginMain::_cmdMod() { NotBuilt(); }

void UILoginMain::cmdLang() {
  Common::SetLanguage(Common::CurrentLanguage() == Language::English ? Language::ChineseSimplified : Language::English);
}

void UILoginMain::OnHrefClick(const std::string& link) {
  if (link.empty()) return SetAgreed(!agreed());
  const int page = ClassExtention::ToInt(link);
  if (page == 0 || page == 1) Device::OpenAddress(urlAgree[page]);
}

// The texts may be among what is missing, so this one stands here, in both languages.
void UILoginMain::TellDamage() {
  std::string names;
  for (const std::string& table : App::Config()->DamagedTables()) names += (names.empty() ? "" : ", ") + table;
  if (names.empty()) return;
  UIDialog::ShowDialog1(
      "有些数据读不出来，故事里会缺东西。重新装一次就好。\n\nSome data can't be read, and things will be "
      "missing from the story. Installing the game again mends it.\n\n" +
      names);
}
