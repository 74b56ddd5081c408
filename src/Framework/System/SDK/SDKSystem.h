// The platform through which the game reached the player: the publishing channel with its login and its payments, and
// advertisements. As shipped there is none of it; then nothing of all this happens, and nobody waits for it.
//
// SDKSystem.cpp the channel, SDKAds.cpp advertisements.
#pragma once
#include <optional>

#include "Framework/System/Base/SystemBase.h"
#include "Framework/System/SDK/Ads.h"

class BaseDataSystem;
class QuickEventHandle;

enum class StatKind { Event, Pay, Bonus, StartLevel, FinishLevel, CreateRole, EnterGame, RoleLevelUp };

class SDKSystem : public SystemBase {
 public:
  static bool HasChannel();
  // Whose laws hold: the machine's own language says it, which no button of the game changes.
  static bool mainland();

  // Players of some channels accept an agreement before the game. Until then channel and advertisements sleep.
  static bool needAgree();
  static bool agreed();
  static void agree(bool agreed);  // global event "eAgree"
  static void PrepareSDK(GameCallback cb = {});

  // Lets the player in at the game's server, through the channel if there is one. Each caller hears how it ended: 0
  // when somebody is logged in.
  static void Login(GameCallback cb);
  static void WaitLogin(GameCallback cb);  // for one that is under way
  static void LoginEnded(int result);
  static void LoginWithData(GameCallback cb);  // at the channel only: (0 when it went well, what the channel says)
  static bool canLogout() { return true; }
  static void logout();  // its own event "acc_logout"

  // Whether the channel itself asks who the player is, and lets it do so.
  static bool useAntiAddict() { return HasChannel(); }
  static void antiAddictOnline() { LoginWithData({}); }
  // Asks the player to log in there, since only adults may play. `cb` runs once the age is known; `must`: not before.
  static void ShowCheckRealName(GameCallback cb, bool must);
  static void QueryRealName(GameCallback cb);  // (what the channel knows, as JSON, or "")

  // What can be bought: the rows of table "pay".
  struct PayProductData {
    std::string id;
    int type, name, desc;
    float rmb;
  };
  std::vector<PayProductData> products;
  // Pays an order of the game's server. The payment comes later, as the global event "on_sdk_pay": product, receipt,
  // order, kind of payment.
  void Buy(const std::string& product, const std::string& order);
  static void EmitPay(const std::string& product);  // the server has confirmed it: "sdk_pay"

  static bool HasAds();  // there may be some, now or later
  // An advertisement can be shown now; is shown, or a banner hidden. Whoever has bought them away sees none, and gets
  // what they would have brought.
  static bool IsAdsReady(AdsType type);
  static bool ShowAd(AdsType type, bool show = true);
  static bool ShowWanted(AdsType type);  // the player has asked for it, and hears it when none is ready
  // Calls back once: (how it ended, whether it was watched). One that is closed at once was none, and doesn't count.
  static void ShowAd(AdsType type, GameCallback ended);
  // With a dialog below it, which offers to try again: (whether it was watched).
  static void showAdCallback(AdsType type, GameCallback watched);
  // A window offers a video, if there is one: (whether it was watched to its end).
  static void OfferVideo(GameCallback ended);
  static void OfferEnded(bool watched);
  // The player has paid for having none.
  static bool NoAds();
  static void NoAds(bool none);
  void OnAppPause(bool paused);

  // Global events of interstitials and videos.
  static constexpr const char* eAdsEvent = "eAdsEvent";  // (type, event, network, text): whatever happens
  static constexpr const char* eShowAds = "eShowAds";    // (type): one is about to be seen
  // "ads_closed" (type), "ads_clicked" (type), "ads_rewarded"

  static void ReportScore(int64_t score, const std::string& leaderboard) {}  // no channel has leaderboards
  static void Stat(StatKind kind, const Args& args);                         // the channel hears of the player's role
  static void ShowRank();                                                    // the platform's own

  // Pages of the makers, at `site`.
  static bool HasSite();
  static std::string UrlApp();  // about this game
  static void ShowComment();    // where players say what they think of it
  static void ShowGame();       // other games of the makers

  static bool canExit();  // the channel asks by itself before the game ends
  static void exit();

  Routine Prepare() override;

  // Set in the template "App".
  std::string site;          // "https://example.org"
  Ref<JsonArray> adsConfig;  // AdsConfig, one for each network

 protected:
  friend struct MembersOf<SDKSystem>;
  void OnAwake() override;

 private:
  void DispatchPluginMsg(const std::string& message);
  void InitPayConfig();
  void OnQuickLoginRet(Ref<JsonObject> login);
  void OnChannelLogin(int result, Ref<JsonObject> login);
  void OnQuickPayRet(int code, const std::string& text);

  void InitAds();
  void InitAd(IAdsSDK& network);
  void OnAdsEvent(AdsType type, AdsEvent event, AdsSdk network, const std::string& text);
  void LoadInter() { Load(AdsType::Inter); }
  void LoadVideo() { Load(AdsType::Video); }
  void InterTimeout() { Timeout(AdsType::Inter); }
  void VideoTimeout() { Timeout(AdsType::Video); }
  void Load(AdsType type);
  void Timeout(AdsType type);
  void LoadNext(AdsType type);
  bool Show(AdsType type);
  void EndShowing(AdsEvent how);
  Routine SimulateNoAds(AdsType type);

  bool sdkPrepared = false;
  Weak<QuickEventHandle> channel_;
  std::vector<GameCallback> channelCallers_;  // who waits for its login
  OrderedMap<std::string> pendingOrders;      // by product

  // Of interstitials and videos one each is kept ready. Who fails gives way to the next network; when all have failed
  // there is a pause, longer each time.
  struct Supply {
    size_t network = 0;
    int rounds = 0;
  };
  Supply& Of(AdsType type) { return type == AdsType::Video ? videos_ : inters_; }
  Found<IAdsSDK> NetworkFor(AdsType type);
  Supply inters_, videos_;
  std::vector<Ref<IAdsSDK>> adsList;
  struct Showing {
    AdsType type;
    GameCallback ended;
    double since;
    bool rewarded = false;
  };
  std::optional<Showing> showing_;
};
