// The shop or platform through which the game reached the player: its agreement, its advertisements, its payments.
#pragma once
#include "Framework/System/Base/SystemBase.h"

enum class AdsType { None = -1, Banner, Inter, Video };
enum class StatKind { Event, Pay, Bonus, StartLevel, FinishLevel, CreateRole, EnterGame, RoleLevelUp };

class SDKSystem : public SystemBase {
 public:
  // Whether this channel wants the player to accept an agreement before the game, and whether that was done.
  static bool needAgree();
  static bool agreed();
  static void agree(bool agreed);
  static void PrepareSDK(GameCallback cb);

  // Lets the player in at the game's server. Each caller hears how it ended: 0 when somebody is logged in.
  static void Login(GameCallback cb);
  static void WaitLogin(GameCallback cb);  // for one that is under way
  static void LoginEnded(int result);
  static bool canLogout() { return true; }
  static void logout();  // its own event "acc_logout"

  // Whether the channel itself asks minors who they are, and lets it do so.
  static bool useAntiAddict();
  static void antiAddictOnline();

  static bool IsAdsReady(AdsType type);
  static bool ShowAd(AdsType type, bool show = true);
  // The player has paid for having none.
  static bool NoAds();
  static void NoAds(bool none);

  static void ReportScore(int64_t score, const std::string& leaderboard);
  static void EmitPay(const std::string& product);  // the server has confirmed it: "sdk_pay"

  static void Stat(StatKind kind, const Args& args);  // for the channel's statistics
  static void ShowRank();                             // the platform's own
  static void ShowComment();                          // where players say what they think of the game
  static void ShowGame();                             // other games of the makers
  static bool canExit();                              // the channel asks by itself before the game ends
  static void exit();
};
