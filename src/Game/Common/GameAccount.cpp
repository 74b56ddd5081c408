/*
 * Puts the login and the real-name check in front of what needs an account, and takes payment in
 * money and mind. AfterLogin goes through CheckLoginVerified, which runs EnsureLogin and then
 * EnsureRealName, and passes on result 0 only when both let it through. With no server or with a
 * token already there, the login step answers at once, so callbacks can run before the call
 * returns.
 */
#include "Framework/App/App.h"
#include "Framework/Common/AntiAddict.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "GameFramework/Account/DataSystem.h"
#include "GameFramework/Net/NetHandler.h"

namespace {
// Any result but 0 ends here: `then` is not run and the caller is not told.
void AfterLogin(std::function<void()> then) {
  GameUtil::CheckLoginVerified({App::Instance(), [then = std::move(then)](Args& result) {
                                  if (result.at(0).ToInt() == 0) then();
                                }});
}
// The lambda keeps only the pointer, so the window name must outlive the login; string literals
// do.
void OpenAfterLogin(const char* window) {
  AfterLogin([window] { GameUtil::ShowWindow(window); });
}
}  // namespace

// --- The login. Without a server nobody has to.

void GameUtil::EnsureLogin(ResultCallback callback) {
  if (App::Net()->HasServer() && App::Data()->token.empty())
    SDKSystem::Login(callback);
  else
    callback({0});
}

void GameUtil::EnsureRealName(GameCallback callback) {
  if (!App::Data()->AntiAddictEnabled || AntiAddict::IsRealNameDone())
    callback();
  else
    AntiAddict::ShowRealName(callback);
}

void GameUtil::CheckLoginVerified(ResultCallback callback) {
  EnsureLogin({App::Instance(), [callback](Args& result) {
                 // A failed login hands its own result on and skips the real-name step.
                 if (result.at(0).ToInt() != 0)
                   callback(result);
                 else
                   EnsureRealName({App::Instance(), [callback] { callback({0}); }});
               }});
}

void GameUtil::EnsureLoginVerified() { CheckLoginVerified(); }
void GameUtil::LoginAccount() { CheckLoginVerified(); }
void GameUtil::IgnoreResult(int) {}

void GameUtil::OpenRankNet() { OpenAfterLogin("UIRankNet"); }
void GameUtil::OpenRankScore() { OpenAfterLogin("UIRankScore"); }
void GameUtil::OpenEmail() { OpenAfterLogin("UIEmail"); }
void GameUtil::OpenSoul() { OpenAfterLogin("UISoul"); }
void GameUtil::OpenPvp() { OpenAfterLogin("UIPvp"); }

void GameUtil::RequestAdsAfterLogin() { AfterLogin(NetHandler::SendDayAds); }
void GameUtil::ReportDayWin(int win) {
  AfterLogin([win] { NetHandler::SendDayWin(win); });
}
void GameUtil::RequestExchange(const std::string& id) {
  // The id is captured by copy, since the login may end after the caller's string is gone.
  AfterLogin([id] { NetHandler::SendExchange(id); });
}
void GameUtil::RequestAchievements() { AfterLogin(NetHandler::SendAchGet); }
void GameUtil::ShopBuy(const std::string& productId) { NetHandler::SendShopBuy(productId); }

void GameUtil::PlatformLogin(const std::string& json, ResultCallback callback) {
  SDKSystem::WaitLogin(callback);
  NetHandler::LoginPlatform(json);
}

// --- Orders

int GameUtil::ProductIndex(const std::string& productId) {
  NotBuilt();
  return -1;
}

void GameUtil::Buy(const std::string& productId) { NotBuilt(); }

void GameUtil::Buy(int index) { NotBuilt(); }

void GameUtil::Restore(const std::string& productId) { NotBuilt(); }

void GameUtil::Restore(int index) { NotBuilt(); }

void GameUtil::CheckPayLimit(int amount, GameCallback callback) { NotBuilt(); }

void GameUtil::Share(const std::string& text, ResultCallback callback) { NotBuilt(); }

bool GameUtil::CanAfford(int64_t have, int64_t cost, bool allowZero) {
  return cost > 0 ? have >= cost : cost == 0 && allowZero;
}

// Both costs are checked before either is spent, so a refusal takes nothing. allowZero counts for
// each cost: 5 money and 0 mind are refused without it, however rich the player is. The callback
// runs after both are spent.
bool GameUtil::TryPay(int money, int64_t mind, GameCallback callback, bool allowZero) {
  auto player = Player();
  if (!CanAfford(player->Money(), money, allowZero) || !CanAfford(player->GetMind(), mind, allowZero)) {
    // Only a lack of money can lead to the pay window; too little mind just gives the tip.
    player->Money() < money ? CheckMoneyOrPay() : TipNotEnough();
    return false;
  }
  player->SpendMoney(money);
  player->SpendMind(mind);
  callback();
  return true;
}

void GameUtil::CheckMoneyOrPay() {
  if (auto ui = App::UI(); ui && ui->HasWindow("UIPay"))
    OpenPay();
  else
    TipNotEnough();
}
