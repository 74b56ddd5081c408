#include "Game/Common/GameUtil.h"

#include "Framework/App/App.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/UI/UISystem.h"

void GameUtil::EnsureLogin(ResultCallback callback) { NotBuilt(); }

void GameUtil::EnsureRealName(GameCallback callback) { NotBuilt(); }

void GameUtil::CheckLoginVerified(ResultCallback callback) { NotBuilt(); }

void GameUtil::EnsureLoginVerified() { NotBuilt(); }

void GameUtil::LoginAccount() { NotBuilt(); }

void GameUtil::IgnoreResult(int result) { NotBuilt(); }

void GameUtil::OpenRankNet() { NotBuilt(); }

void GameUtil::OpenRankScore() { NotBuilt(); }

void GameUtil::OpenEmail() { NotBuilt(); }

void GameUtil::OpenSoul() { NotBuilt(); }

void GameUtil::OpenPvp() { NotBuilt(); }

void GameUtil::RequestAdsAfterLogin() { NotBuilt(); }

void GameUtil::ReportDayWin(int win) { NotBuilt(); }

void GameUtil::RequestExchange(const std::string& id) { NotBuilt(); }

void GameUtil::RequestAchievements() { NotBuilt(); }

void GameUtil::ShopBuy(const std::string& productId) { NotBuilt(); }

void GameUtil::PlatformLogin(const std::string& json, ResultCallback callback) { NotBuilt(); }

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

bool GameUtil::TryPay(int money, int64_t mind, GameCallback callback, bool allowZero) {
  NotBuilt();
  return {};
}

void GameUtil::CheckMoneyOrPay() {
  if (auto ui = App::UI(); ui && ui->HasWindow("UIPay"))
    OpenPay();
  else
    TipNotEnough();
}
