// The account: login, online services, payment. Without a server none of this asks or waits.
#pragma once
#include <string>

#include "Engine/Core/Callback.h"

namespace GameUtil {
using ResultCallback = GameCallback;  // takes one number

void EnsureLogin(ResultCallback callback);
void EnsureRealName(GameCallback callback);
void CheckLoginVerified(ResultCallback callback = nullptr);
void LoginAccount();

void OpenRankNet();
void OpenRankScore();
void OpenEmail();
void OpenSoul();
void OpenPvp();

// What is given once must be kept at once. False while a battle is due, when nothing is saved: the player hears it.
bool CanKeep();
void RequestAdsAfterLogin();
void RequestExchange(const std::string& id);
void RequestAchievements();

void ShopBuy(const std::string& productId);
int ProductIndex(const std::string& productId);
void Buy(const std::string& productId);
void Buy(int index);
void Restore(const std::string& productId);
void Restore(int index);
void CheckPayLimit(int amount, GameCallback callback);
void CheckMoneyOrPay();  // money is short: where it can be bought, or a tip
void Share(const std::string& text, ResultCallback callback);
}  // namespace GameUtil
