#include "UI/Login/UILoginMain.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Toggle.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Life/GameSmall.h"

MEMBERS(UILoginMain, UIWindow, togAgree, btnMod, textLanguage, cmdStart, cmdMod, cmdLang, OnHrefClick)

namespace {
// The user agreement and the privacy policy, at the makers' site.
constexpr const char* urlAgree[] = {"/app/main/html/html/user.html", "/app/main/html/html/emberfall.private.html"};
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
  btnMod->SetActive(!showAgree_ && ui->HasWindow("UIMenu") && ui->HasWindow("UIModMgr"));
  ShowLanguage();
  TellTrouble();
}

// Escape closes what lies over the title; the title itself asks whether to go.
void UILoginMain::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  if (!EventSystem::WentDown(EventSystem::Key::Escape) || App::UI()->Back()) return;
  UIDialog::Ask(C::Text(20411), {nullptr, [] { MainLoop::Leave(); }});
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
  if (showAgree_) SDKSystem::agree(true);  // nobody agrees to what they were not shown
  if (TellTrouble()) return;
  App::UI()->Show("UIRecord");
}

void UILoginMain::cmdMod() { AfterAgreement(&UILoginMain::_cmdMod); }

namespace {
void OpenTutorial() {
  const std::string page = ModSystem::instance->urlTutorial;
  page.find("://") == page.npos ? Device::OpenShippedPage(page) : Device::OpenAddress(page);
}
}  // namespace

void UILoginMain::_cmdMod() {
  struct Entry {
    int text;
    void (*open)();
  };
  std::vector<Entry> entries = {{116, [] { App::UI()->Show("UIModMgr"); }}, {146, [] { OpenTutorial(); }}};
  if (auto service = ModSystem::instance->modSDK) {  // without one there is nothing to find
    entries.insert(entries.begin(), {115, [] { App::UI()->Show("UIModDownload"); }});
    if (service->canUpload()) entries.push_back({117, [] { App::UI()->Show("UIModUpload"); }});
  }
  std::vector<std::string> words;
  for (const Entry& entry : entries) words.push_back(C::Text(entry.text));
  GameUtil::ShowMenu(C::Text(114), C::Text(141), words,
                     {this, [entries](int chosen) { entries.at(static_cast<size_t>(chosen)).open(); }});
}

int UILoginMain::NextLanguage() {
  const auto& all = App::Instance()->supportedLanguages;
  const auto now = std::find(all.begin(), all.end(), Common::CurrentLanguage());
  return now == all.end() || now + 1 == all.end() ? all.front() : *(now + 1);
}

void UILoginMain::cmdLang() {
  Common::SetLanguage(NextLanguage());
  ShowLanguage();
}

// Each in its own script, for whoever can't read the one of now.
void UILoginMain::ShowLanguage() {
  const int next = NextLanguage();
  textLanguage->SetTextRaw(next == Language::English              ? "English"
                           : next == Language::ChineseTraditional ? "繁體"
                                                                  : "中文");
}

void UILoginMain::OnHrefClick(const std::string& link) {
  if (link.empty()) return SetAgreed(!agreed());
  OpenAgreement(ClassExtention::ToInt(link));
}

void UILoginMain::OpenAgreement(int page) {
  if (page == 0 || page == 1) Device::OpenAddress(App::SDK()->site + urlAgree[page]);
}

// Why no life can be opened now, or a certain one could not.
bool UILoginMain::TellTrouble() {
  const std::string why = GameSmall::WhyNoLife(), notice = GameSmall::TakeNotice();
  if (Preferences::IsShut())
    UIDialog::Ask({.text = why, .yes = C::Text(22504), .forGood = true}, {this, &UILoginMain::StartAfresh});
  else if (!why.empty() || !notice.empty())
    UIDialog::ShowDialog1(why.empty() ? notice : why);
  return !why.empty();
}

void UILoginMain::StartAfresh() {
  const std::string old = Preferences::StartAfresh();
  UIDialog::ShowDialog1(old.empty() ? C::Text(22505) : C::Format(22506, {old}));
}
