/*
 * Puts a login, and where it is demanded a real-name registration, before the windows and requests
 * that need them. The online windows, the exchange and the achievements take one chain: AfterLogin
 * calls CheckLoginVerified, which runs EnsureLogin and then EnsureRealName, and the wanted step
 * follows on result 0. Buying a product skips that chain; there the account decides whether an
 * order may be asked for. No state is kept here: token, orders and switches belong to the account.
 */
#include "Game/Account/GameAccount.h"

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Framework/App/App.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/NetHandler.h"

namespace {
// Any result but 0 ends here: the step is dropped, and the player has to ask for it again.
void AfterLogin(std::function<void()> then) {
  GameUtil::CheckLoginVerified({App::Instance(), [then = std::move(then)](Args& result) {
                                  if (result.at(0).ToInt() == 0) then();
                                }});
}
void OpenAfterLogin(const char* window) {
  AfterLogin([window] { GameUtil::ShowWindow(window); });
}
}  // namespace

// --- The login. Without a server nobody has to.

void GameUtil::EnsureLogin(ResultCallback callback) {
  // With a token, or with no server to log in to, the callback runs with 0 before this returns, so
  // a caller must be ready for it at once.
  if (App::Net()->HasServer() && App::Data()->token.empty())
    SDKSystem::Login(callback);
  else
    callback({0});
}

void GameUtil::EnsureRealName(GameCallback callback) {
  if (!App::Data()->AntiAddictEnabled || AntiAddict::IsRegistered())
    callback();
  else
    AntiAddict::ShowRealName(callback);
}

void GameUtil::CheckLoginVerified(ResultCallback callback) {
  // A failed login hands on its own result and never reaches the real-name step. After a good one,
  // 0 is reported only when EnsureRealName calls back.
  EnsureLogin({App::Instance(), [callback](Args& result) {
                 if (result.at(0).ToInt() != 0)
                   callback(result);
                 else
                   EnsureRealName({App::Instance(), [callback] { callback({0}); }});
               }});
}

void GameUtil::LoginAccount() { CheckLoginVerified(); }

void GameUtil::OpenRankNet() { OpenAfterLogin("UIRankNet"); }
void GameUtil::OpenRankScore() { OpenAfterLogin("UIRankScore"); }
void GameUtil::OpenEmail() { OpenAfterLogin("UIEmail"); }
void GameUtil::OpenSoul() { OpenAfterLogin("UISoul"); }
void GameUtil::OpenPvp() { OpenAfterLogin("UIPvp"); }

bool GameUtil::CanKeep() {
  constexpr int kInTheMiddle = 28580;
  auto game = CurGame();
  if (!game || !game->HasBattleAhead()) return true;
  UITip::ShowTip(kInTheMiddle);
  return false;
}

void GameUtil::RequestAdsAfterLogin() { App::Data()->AskForFilm(); }
void GameUtil::RequestExchange(const std::string& id) {
  AfterLogin([id] {
    // Asked after the login and not before it, since a battle may have come due in the meantime.
    if (CanKeep()) NetHandler::SendExchange(id);
  });
}
void GameUtil::RequestAchievements() { AfterLogin(NetHandler::SendAchGet); }
void GameUtil::ShopBuy(const std::string& productId) {
  if (CanKeep()) NetHandler::SendShopBuy(productId);
}

// The index is a position in the SDK's list of products and holds only while that list stays as it
// is.
int GameUtil::ProductIndex(const std::string& productId) {
  const auto& products = App::SDK()->products;
  const auto at = std::ranges::find(products, productId, &SDKSystem::PayProductData::id);
  return at == products.end() ? -1 : static_cast<int>(at - products.begin());
}

void GameUtil::Buy(const std::string& productId) {
  const int index = ProductIndex(productId);
  if (index < 0) return Log::Warning("buy pid not found:{0}.", {productId});
  Buy(index);
}

// The server makes an order of it, and the channel has that paid.
void GameUtil::Buy(int index) {
  constexpr int kThroughTheChannel = -1;
  const auto& products = App::SDK()->products;
  if (index < 0 || index >= std::ssize(products)) return;
  const std::string& product = products[static_cast<size_t>(index)].id;
  auto account = App::Data();
  // The refusal is looked for before AskForOrder, so nothing is marked as asked for when the
  // product can't be sold.
  if (const std::string refusal = account->WhyNotSold(product); !refusal.empty()) {
    account->AskForUnreported();
    return UITip::ShowTip(refusal);
  }
  // While the server is still being asked for an order this is false, and a second press sends no
  // second request.
  if (account->AskForOrder(product)) NetHandler::RequestPayId(product, "", kThroughTheChannel);
}

void GameUtil::Restore(const std::string& productId) {
  const int index = ProductIndex(productId);
  if (index < 0) return Log::Warning("restore pid not found:{0}.", {productId});
  Restore(index);
}

void GameUtil::Restore(int) { UIDialog::ShowDialog1(3221); }

// Over the limit only the tip appears and the callback is never called, so nothing may wait for
// it.
void GameUtil::CheckPayLimit(int amount, GameCallback callback) {
  if (!App::Data()->AntiAddictEnabled || AntiAddict::CanPay(amount))
    callback();
  else
    UITip::ShowTip(4588);
}

// Result 0 says that the text went to the clipboard, not that anybody received it.
void GameUtil::Share(const std::string& text, ResultCallback callback) {
  Screen::SetClipboard(text);
  callback({0});
}

void GameUtil::CheckMoneyOrPay() {
  if (auto ui = App::UI(); ui && ui->HasWindow("UIPay") && App::Net()->HasServer() && SDKSystem::HasChannel())
    OpenPay();
  else
    TipNotEnough();
}
