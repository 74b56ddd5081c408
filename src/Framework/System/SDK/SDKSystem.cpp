/*
 * Joins the game to its publishing channel and the platform's plug-in, for the agreement, login,
 * real name, orders and reports. Prepare reads the products, and starts the services only when no
 * agreement is outstanding. Requests go out through QuickEventHandle::Call or the plug-in, and the
 * answers come back as events of this system. Those who wait for a login are kept in lists and
 * answered together; orders wait in pendingOrders until the channel reports them paid.
 */
#include "Framework/System/SDK/SDKSystem.h"

#include "Engine/Platform/Device.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/Base/BaseDataSystem.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/PluginSystem.h"
#include "Framework/System/SDK/QuickEventHandle.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

MEMBERS(SDKSystem, SystemBase, site, adsConfig, LoadInter, LoadVideo, InterTimeout, VideoTimeout)

bool SDKSystem::HasChannel() { return QuickEventHandle::Exists(); }
bool SDKSystem::mainland() {
  // Judged by the language of the device, not by where it is.
  const auto language = Device::SystemLanguage();
  return language == Device::Language::ChineseSimplified || language == Device::Language::Chinese;
}

void SDKSystem::OnAwake() {
  SystemBase::OnAwake();
  handle(PluginSystem::EVENT_MSG, {this, &SDKSystem::DispatchPluginMsg});
}

Routine SDKSystem::Prepare() {
  InitPayConfig();
  // While the agreement is missing nothing is started here, and `agree` only stores the answer and
  // announces it. PrepareSDK has to be called again afterwards.
  if (!needAgree() || agreed()) PrepareSDK();
  co_await SystemBase::Prepare();
}

// "ads_event;12;2;1;Loaded;" is an event of this system, with five texts.
void SDKSystem::DispatchPluginMsg(const std::string& message) {
  auto words = Split(message, ";");
  EmitEvent(words[0], Args(words.begin() + 1, words.end()));
}

void SDKSystem::PrepareSDK(GameCallback cb) {
  auto sdk = App()->SDK();
  // The services start once, however often this is called; `cb` is called each time.
  if (!std::exchange(sdk->sdkPrepared, true)) {
    sdk->InitAds();
    if (HasChannel()) {
      // Listeners come before "init", because what the channel says during a call is delivered
      // within that call.
      sdk->OnEvent(QuickEventHandle::EVENT_LOGIN, {sdk.Get(), &SDKSystem::OnQuickLoginRet});
      sdk->OnEvent(QuickEventHandle::EVENT_PAY, {sdk.Get(), &SDKSystem::OnQuickPayRet});
      sdk->channel_ = sdk->Owner()->Add<QuickEventHandle>();
      sdk->channel_->Wake();
      QuickEventHandle::Call("init");
    }
  }
  cb();
}

// --- The agreement. There must be somebody to agree with, and something to read.

bool SDKSystem::needAgree() { return mainland() && HasSite() && (HasChannel() || App()->Net()->HasServer()); }
bool SDKSystem::agreed() { return EncryptedPrefs::GetInt("agreed") == 1; }

void SDKSystem::agree(bool agreed) {
  EncryptedPrefs::SetInt("agreed", agreed);
  Common::Emit("eAgree", {agreed});
}

// --- The login

namespace {
std::vector<GameCallback>& LoginCallers() {
  static auto& callers = *new std::vector<GameCallback>;
  return callers;
}
}  // namespace

// Only waits: it starts no login, but hears the end of whichever comes next.
void SDKSystem::WaitLogin(GameCallback cb) { LoginCallers().push_back(std::move(cb)); }

void SDKSystem::Login(GameCallback cb) {
  WaitLogin(std::move(cb));
  if (auto sdk = App()->SDK(); HasChannel())
    LoginWithData({sdk.Get(), &SDKSystem::OnChannelLogin});
  else if (!App()->UI()->IsShowing("UILogin"))
    App()->UI()->Show("UILogin");
}

void SDKSystem::OnChannelLogin(int result, Ref<JsonObject> login) {
  if (result != 0) return LoginEnded(result);
  // The callers go on waiting after a success at the channel, as the login continues with the
  // account data; only a refusal ends it here.
  App()->Data<BaseDataSystem>()->PlatformLogin(Json::Write(login));
}

void SDKSystem::LoginEnded(int result) {
  // The list is emptied before the calls, so that a caller who logs in again joins a new one
  // instead of changing the one being walked.
  for (auto& caller : std::exchange(LoginCallers(), {})) caller({result});
}

// One that says nothing is asked again by the next who wants in; its answer is for all of them.
void SDKSystem::LoginWithData(GameCallback cb) {
  auto sdk = App()->SDK();
  // Somebody already logged in at the channel is reported at once, without asking it.
  if (sdk->channel_ && sdk->channel_->userInfo) {
    cb({0, sdk->channel_->getLoginData()});
    return;
  }
  // A callback that is already waiting is not added again. Login passes the same one each time,
  // and one answer must not run it twice.
  if (std::ranges::count(sdk->channelCallers_, cb) == 0) sdk->channelCallers_.push_back(cb);
  QuickEventHandle::Call("login");
}

void SDKSystem::OnQuickLoginRet(Ref<JsonObject> login) {
  for (auto& caller : std::exchange(channelCallers_, {})) caller({login->Int("ret"), login});
}

void SDKSystem::logout() {
  if (HasChannel())
    QuickEventHandle::Call("logout");
  else if (auto sdk = App()->SDK())
    sdk->EmitEvent("acc_logout");
}

// --- Who the player is

void SDKSystem::ShowCheckRealName(GameCallback cb, bool must) {
  constexpr int kAdultsOnly = 19502, kQuit = 19503;
  // Shared by all calls, so that one question stands at a time.
  static Weak<UIDialog> question;
  if (question && question->IsShowing()) return;
  auto sdk = App()->SDK();
  const GameCallback known = {sdk.Get(), [cb, must](const std::string& answer) {
                                auto who =
                                    answer.empty() ? nullptr : Serialization::Received(answer, "the channel's answer");
                                // No answer, an unreadable one and an age below 1 are alike: with
                                // `must` the question returns, without it nothing more happens.
                                if (!who || who->Int("age") < 1) {
                                  if (must) ShowCheckRealName(cb, must);
                                  return;
                                }
                                // Stored before `cb` runs, so that whoever is called finds the
                                // player registered.
                                AntiAddict::SetAge(who->Int("age"));
                                if (question) question->Hide();  // it was asked again meanwhile
                                cb();
                              }};
  // The channel can be asked for the age only after a login, so a failed login leads back to the
  // question if there is no way around it.
  const GameCallback loggedIn = {sdk.Get(), [cb, must, known](int result, const Value&) {
                                   if (result == 0)
                                     QueryRealName(known);
                                   else if (must)
                                     ShowCheckRealName(cb, must);
                                 }};
  question = UIDialog::ShowDialog2(kAdultsOnly, -1, kQuit, {sdk.Get(), [] { MainLoop::Quit(); }}, 0,
                                   {sdk.Get(), [loggedIn] { LoginWithData(loggedIn); }}, WindowLevel::Front4)
                 .Get();
}

void SDKSystem::QueryRealName(GameCallback cb) {
  auto sdk = App()->SDK();
  // Listens before asking, since the answer may arrive within SendMsg. An error code is passed on
  // as an empty answer.
  sdk->OnceEvent("quick_realname_ret",
                 {sdk.Get(), [cb](int code, const std::string& answer) { cb({code == 0 ? answer : ""}); }});
  App()->Plugin()->SendMsg("quick_realname");
}

// --- Orders

void SDKSystem::InitPayConfig() {
  auto config = App()->Config();
  auto rows = config ? config->FindTable("pay") : nullptr;
  // A missing or empty table leaves the products as they were; otherwise they are replaced, so
  // this may run again.
  if (!rows || rows->Size() == 0) return;
  products.clear();
  for (auto [id, value] : rows->Each()) {
    auto row = value.To<JsonObject>();
    products.push_back({row->Text("pid"), row->Int("type"), row->Int("name"), row->Int("desc"), row->Float("price")});
  }
}

void SDKSystem::Buy(const std::string& product, const std::string& order) {
  const auto row = std::ranges::find(products, product, &PayProductData::id);
  if (row == products.end()) return;
  // One order is kept for each product; a newer one takes the place of the older.
  pendingOrders[product] = order;
  auto account = App()->Data<BaseDataSystem>();
  account->OrderBegun(product, order);  // on the disk before anybody can pay it
  const auto what = Make<JsonObject>({{"product", product},
                                      {"name", Common::GetTextSimplified(std::to_string(row->name))},
                                      {"order", order},
                                      {"amount", row->rmb},
                                      {"count", 1},
                                      {"price", row->rmb}});
  QuickEventHandle::Call("pay", {Json::Write(what), Json::Write(account->RoleInfo())});
}

// A refusal names no order: it is the latest that was refused.
void SDKSystem::OnQuickPayRet(int code, const std::string& text) {
  constexpr int kUnpaid = 15;
  log("quick_pay_ret: {0}, {1}", {code, text});
  if (code != 0) {
    App()->Data<BaseDataSystem>()->OrderRefused();
    return UITip::ShowTip(Common::FormatText(kUnpaid, {text}));
  }
  std::string product;
  // The channel names only the order, so the product is looked up by it. With "gem" waiting under
  // "A7", the text "A7" emits ("gem", "A7", "A7", -1). Removal waits until the walk is over.
  for (auto [id, order] : pendingOrders.Each())
    if (order == text) product = id.Str();
  pendingOrders.Remove(product);
  Common::Emit("on_sdk_pay", {product, text, text, -1});
}

void SDKSystem::EmitPay(const std::string& product) { Common::Emit("sdk_pay", {product}); }

void SDKSystem::Stat(StatKind kind, const Args& args) {
  // Other kinds have no operation at the channel and are not reported.
  const char* report = kind == StatKind::CreateRole    ? "createRole"
                       : kind == StatKind::EnterGame   ? "enterGame"
                       : kind == StatKind::RoleLevelUp ? "updateRole"
                                                       : nullptr;
  if (report && HasChannel()) QuickEventHandle::Call(report, {Json::Write(App()->Data<BaseDataSystem>()->RoleInfo())});
}

// --- Pages, and the way out

void SDKSystem::ShowRank() { UITip::ShowTip(11); }

bool SDKSystem::HasSite() { return !App()->SDK()->site.empty(); }
std::string SDKSystem::UrlApp() { return HasSite() ? App()->SDK()->site + "/app/detail?id=" + Common::AppId() : ""; }
void SDKSystem::ShowComment() {
  // Appended with "&", because UrlApp already carries a query.
  if (HasSite()) Device::OpenAddress(UrlApp() + "&comment=1");
}
void SDKSystem::ShowGame() {
  if (HasSite()) Device::OpenAddress(App()->SDK()->site + "/app/home/");
}

// True when the channel brings its own exit dialog. `exit` opens the way to it, and the channel's
// "exited" then makes QuickEventHandle call "exitGame".
bool SDKSystem::canExit() { return HasChannel() && QuickEventHandle::Call("hasExitDialog") == "1"; }
void SDKSystem::exit() { QuickEventHandle::Call("exit"); }
