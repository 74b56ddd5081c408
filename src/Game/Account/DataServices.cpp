/*
 * Connects the account with what lies outside the game: the configuration server, the net, the
 * platform's SDK, mods and error reports. Prepare settles the server's address first, because the
 * steps after it copy or use it, and keeps advertisements and the anti-addiction checks off until
 * ApplyConfig has an answer. OnStartHook ties events of the net and the SDK to the handlers below.
 * Souls and films that the server owes are stored counts, asked for with one request of each sort
 * at a time and lowered when it has answered.
 */
#include "Engine/Platform/Device.h"
#include "Engine/Platform/WebRequest.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/Debug/ErrorReports.h"
#include "Framework/System/Mod/ModLMMod.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// Feeling is called with the pair in both orders, so two records change: one gets twice FeelCap,
// the other the Lover flag. A pair that MayLove refuses stays as it is.
void MakeLovers(Role* player, Role* other) {
  if (!RelationSystem::MayLove(player->tid, other->tid)) return;
  RelationSystem::Feeling(other->id, player->id)->SetFeel(2 * Role::FeelCap());
  RelationSystem::Feeling(player->id, other->id)->AddRelationFlag(RoleFeel::Lover, 0);
}
}  // namespace

Routine DataSystem::Prepare() {
  // A server that is set already wins over the net's host. This has to stay ahead of the calls
  // below, which hand the address on.
  if (auto net = App::Network(); server.empty() && net && net->HasServer()) server = "http://" + net->host + ":9194";
  AntiAddict::checkServer = server;
  AntiAddict::AskMinorsAgain();
  ShareAccountWithMods();
  ReportErrors();
  LoadAdsTimes();
  CheckUserVersion(version);
  AdsEnabled = AntiAddictEnabled = false;  // until the server has said so
  // Started and not awaited, so preparing goes on while the server's answer is still on its way.
  if (!server.empty()) Component::StartRoutine(GetConfigCommon());
  co_await SystemBase::Prepare();
}

void DataSystem::ShareAccountWithMods() {
  ModLMMod::setBaseUrl(server);
  // Cleared before the early return, or a provider from an earlier call would remain without a
  // server.
  ModLMMod::loginProvider = nullptr;
  if (server.empty()) return;
  // The provider is kept beyond this call, hence the weak reference. It passes on rid and password
  // after a login check that ended with 0; after another result the mod's callback isn't called.
  ModLMMod::loginProvider = [self = Weak<DataSystem>(this)](ModLMMod::Account account) {
    GameUtil::CheckLoginVerified({self.Get(), [self, account](Args& result) {
                                    if (result.at(0).ToInt() == 0) account(self->rid(), self->pwd());
                                  }});
  };
}

// Only to a server that proves who it is.
void DataSystem::ReportErrors() {
  auto net = App::Network();
  const std::string host = server.substr(0, server.find(':', server.find("://") + 3));
  // Reports go to the port after the net's: with 9000 there, the address ends in ":9001/". Without
  // a net it is empty.
  ErrorReports::SendTo(net && host.starts_with("https://") ? host + ":" + std::to_string(net->port + 1) + "/" : "");
  ErrorReports::storedLife = [self = Weak<DataSystem>(this)] { return self->GetErrorRec(); };
  ErrorReports::runningLife = [self = Weak<DataSystem>(this)] { return self->GetErrorData(); };
}

Routine DataSystem::GetConfigCommon() {
  Form form;
  form.Add("platform", Common::Platform()).Add("channel", Common::Channel()).Add("app_id", Common::AppId());
  form.Add("dev", Common::DeviceUid()).Add("devu", Common::DeviceId());
  if (!rid().empty()) form.Add("rid", rid());
  form.Add("m", InitMoney()).Add("a", InitAge()).Add("cm", CanInitMoney());
  auto request = WebRequest::Post(server + commonConfigPath, form);
  co_await request;
  // A failed request never reaches ApplyConfig, so the switches stay as they were, which after
  // Prepare means off.
  if (!request->Error().empty()) {
    logWarning("GetConfigCommon error: {0}", {request->Error()});
    co_return;
  }
  log("GetConfigCommon: {0}", {request->Body()});
  if (auto config = Serialization::Received(request->Body(), "the server's configuration")) ApplyConfig(config);
}

void DataSystem::ApplyConfig(const Ref<JsonObject>& config) {
  // A key that the server leaves out counts as on; a value other than 1 turns it off.
  AdsEnabled = !config->Has("ads") || config->Int("ads") == 1;
  AntiAddictEnabled = !config->Has("addict") || config->Int("addict") == 1;
  if (config->Has("holiday")) AntiAddict::holiday = config->Int("holiday") > 0;
  // Has to come before the question for the real name: where mainland() is false, the server's
  // word alone doesn't lead to it.
  AntiAddictEnabled &= SDKSystem::mainland();
  if (AntiAddictEnabled) AskForRealName();
  App::UI()->ShowWaysToWindows();  // some need advertisements
  if (config->Has("test_isbn")) TestISBN = config->Int("test_isbn") == 1;
  std::string notice = config->Text("app"), link = config->Text("app_url");
  // ShowNotice stores the text it has shown, so the same notice isn't put up again at the next
  // start, while a changed one is.
  if (!notice.empty() && notice != EncryptedPrefs::GetString("config_app"))
    Common::Once(Event::GameStart, {this, [this, notice, link] { ShowNotice(notice, link); }});
}

void DataSystem::AskForRealName() {
  // Connecting is enough here, as OnNetConnected sends the online message once the line is open.
  // The SDK is asked when there is no net or ShouldConnect says no.
  if (auto net = App::Network(); net && AntiAddict::ShouldConnect())
    net->Connect();
  else if (SDKSystem::useAntiAddict())
    SDKSystem::antiAddictOnline();
}

void DataSystem::ShowNotice(const std::string& text, const std::string& link) {
  UIDialog::Ask({.text = text, .level = WindowLevel::TopMost}, {this, [link] { Device::OpenAddress(link); }});
  EncryptedPrefs::SetString("config_app", text);
}

// --- The connection

void DataSystem::OnStartHook() {
  BaseDataSystem::OnStartHook();
  ShareAccountWithCopies();
  if (SystemBase* net = App()->GetSystem("NetSystem")) {
    handle("connected", {this, [this] { OnNetConnected(true); }}, net);
    handle("closed", {this, [this] { OnNetConnected(false); }}, net);
  }
  if (SystemBase* sdk = App()->GetSystem("SDKSystem")) {
    handle("acc_logout", {this, &DataSystem::OnAccountLogout}, sdk);
    handle("acc_switch", {this, &DataSystem::OnAccountSwitch}, sdk);
  }
  handle(Event::RoleSetLv, {this, [](Ref<Role> role) {
                              if (role && role->IsPlayer)
                                SDKSystem::Stat(StatKind::RoleLevelUp, {GameUtil::PlayerSummary()});
                            }});
  handle("on_sdk_pay", {this, &DataSystem::OnPlatformPay});
  handle("ads_clicked", {this, &DataSystem::OnAdClicked});
  handle("ads_rewarded", {this, &DataSystem::OnVideoRewarded});
  handle("ads_closed", {this, &DataSystem::OnAdClosed});
}

void DataSystem::OnNetConnected(bool connected) {
  EmitEvent(EVENT_CONNECT, {connected});
  if (connected && AntiAddictEnabled && AntiAddict::ShouldConnect()) NetHandler::SendOnline();
}

// A token alone isn't enough: it is kept when the line drops, and then this is false until the net
// is connected again.
bool DataSystem::HasLogin() {
  auto net = App::Net();
  return net && !token.empty() && net->IsConnected();
}

void DataSystem::OnAccountLogout() {
  handsChanged_ = true;
  // Puts money and items away under the old rid, so it needs that rid to be still set.
  ChangeAccount("");
  SetPwd("");
  token.clear();
  Common::Emit("acc_logout");
}

void DataSystem::OnAccountSwitch() {
  handsChanged_ = true;
  // Asked before the token is cleared, because without one HasLogin is false and nobody would be
  // logged in again.
  const bool had = HasLogin();
  token.clear();
  if (had) GameUtil::CheckLoginVerified();
}

// Good is a life that was begun here, or that was saved after the server heard of it last.
void DataSystem::SetSaveVersion(int64_t newVersion) {
  auto game = GameUtil::CurGame();
  // With a newVersion of 8, a loaded life is good from a LastVersion of 7 on and not at 6.
  const bool good = !game || !game->Loaded || LastVersion >= newVersion - 1;
  SaveVersion = newVersion;
  EmitEvent(EVENT_START_CHECK, {good});
}

// --- Mentions that the server gives

void DataSystem::AskForSouls(int count) { Owe(kSoulsWaiting, count); }
void DataSystem::AskForFilm() { Owe(kFilmsWaiting, 1); }

void DataSystem::Owe(const char* what, int count) {
  // Noted before anybody is asked, so a login that fails doesn't lose the debt. The sum stops at
  // the limit instead of overflowing.
  Store(what, Common::SaturatingAdd(Int(what), count));
  if (token.empty())
    GameUtil::CheckLoginVerified();  // whoever is let in is asked for then
  else
    SendWaiting();
}

// One question at a time: what is on its way is not asked for twice.
void DataSystem::SendWaiting() {
  // The assignment inside the condition remembers how many were asked for. With 3 waiting it asks
  // for 3; if 2 more are owed meanwhile, the answer takes off 3 and the next request asks for 2.
  if (soulsAsked_ == 0 && (soulsAsked_ = Int(kSoulsWaiting)) > 0) NetHandler::SendDayWin(soulsAsked_);
  if (!filmAsked_ && (filmAsked_ = Int(kFilmsWaiting) > 0)) NetHandler::SendDayAds();
}

void DataSystem::SoulsAnswered(bool answered) {
  const int asked = std::exchange(soulsAsked_, 0);
  // Without an answer the stored count stays, and as soulsAsked_ is 0 again, the next SendWaiting
  // asks for the same ones.
  if (!answered) return;
  Store(kSoulsWaiting, std::max(0, Int(kSoulsWaiting) - asked));
  SendWaiting();
}

void DataSystem::FilmAnswered(bool answered) {
  filmAsked_ = false;
  if (!answered) return;
  // Each answer settles one film, so three that wait take three requests, one after the other.
  Store(kFilmsWaiting, std::max(0, Int(kFilmsWaiting) - 1));
  SendWaiting();
}

// --- The channel

void DataSystem::PlatformLogin(const std::string& channelLogin) {
  handsChanged_ = false;
  NetHandler::LoginPlatform(channelLogin);
}

bool DataSystem::LogInAnew() {
  // Logout and switch set handsChanged_, and PlatformLogin clears it, so this opens the channel's
  // login just after one of those. False tells the caller that no login was begun.
  if (!SDKSystem::HasChannel() || !handsChanged_) return false;
  SDKSystem::Login({});
  return true;
}

// Channels read these words.
Ref<JsonObject> DataSystem::RoleInfo() {
  constexpr char kNone[] = "无";
  auto now = GameUtil::PlayerSummary();
  const std::string id = rid(), name = UserName();
  auto info = Make<JsonObject>({{"balance", now->Text("money")},
                                {"roleId", id.empty() ? "1" : id},
                                {"level", now->Text("level")},
                                {"name", name.empty() ? kNone : name},
                                {"gender", UserSex() ? "女" : "男"},
                                {"power", now->Text("power")},
                                {"created", std::to_string(Common::UnixTime())}});
  for (auto number : {"vip", "serverId", "partyId", "professionId", "partyRoleId"})
    info->Set(std::string_view(number), "1");
  for (auto word : {"server", "party", "profession", "partyRole", "friends"}) info->Set(std::string_view(word), kNone);
  return info;
}

// --- Reviewers

void DataSystem::InitPlayerISBN(int level) {
  auto game = GameUtil::CurGame();
  // Levels other than 2 and 3 do nothing, as does a call without a life.
  if (!game || (level != 2 && level != 3)) return;
  const bool full = level == 3;
  Role* player = game->player.Get();
  player->AddMoney(full ? 10000000 : 5000000);
  player->SetFame(player->Fame() + (full ? 10000 : 5000));
  player->SetPot(player->Pot() + (full ? 10000 : 5000));
  // With a LvLimit of 100, level 3 aims at 100 and level 2 at 50. The stars below are a quarter,
  // rounded down: 25 and 12.
  const int target = full ? Role::LvLimit() : Role::LvLimit() / 2;
  player->SetLv(target);
  player->SetStar(target / 4);
  auto step = C::Table("test_step", std::to_string(target));
  // Without a row for the target the list is empty, so the body of the loop can use step without a
  // check of its own.
  for (auto& entry : step ? C::Entries(step->Get("thing"), '-') : std::vector<C::Entry>()) {
    Thing* thing = player->AddThing(entry.Text(0), 2);
    if (!thing) continue;
    if (auto* item = dynamic_cast<ThingItem*>(thing)) {
      // An entry that names no level takes the row's tlevel, but no more than the item's maximum.
      item->SetLevel(entry.Int(1, std::min(item->MaxLevel(), step->Int("tlevel"))));
      item->SetStar(step->Int("tstar"));
      if (float pot = step->Float("s_pot"); pot > 0 && item->type == ThingType::Skill)
        for (auto& calc : item->GetCalcs()) item->SetPot(calc->Name, pot);
    }
    thing->SetEquipped(true);
  }
  if (full) MakeLovers(player, RoleSystem::active->GetRole(player->Sex() ? "109024" : "109026"));
}
