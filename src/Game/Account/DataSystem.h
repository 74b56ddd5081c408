// The player's account: who plays, what new lives begin with, the options, what was bought, how far the guide has come.
// All of it is kept among the preferences and written at once. Nothing is sent anywhere while no server is set.
//
// DataSystem.cpp values, DataServices.cpp the server, DataAds.cpp advertisements, DataReceipts.cpp payments.
#pragma once
#include <map>
#include <optional>

#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Base/BaseDataSystem.h"
#include "Game/Common/Constants.h"

enum class AdsType;

class DataSystem : public BaseDataSystem {
 public:
  // Who plays.
  std::string UserName() { return EncryptedPrefs::GetString("name"); }
  void SetUserName(const std::string& name) { EncryptedPrefs::SetString("name", name); }
  std::string UserIcon() { return EncryptedPrefs::GetString("icon"); }
  void SetUserIcon(const std::string& icon) { EncryptedPrefs::SetString("icon", icon); }
  int UserSex() { return Int("sex"); }
  void SetUserSex(int sex) { Store("sex", sex); }

  // What new lives begin with.
  int InitMoney() { return Int("acc_init_m"); }
  void SetInitMoney(int money) { Store("acc_init_m", money); }
  int InitAge() { return Int("acc_init_age", 16); }
  void SetInitAge(int age) { Store("acc_init_age", age); }
  int CanInitMoney() { return Int("acc_cinit_m"); }
  void SetCanInitMoney(int money) { Store("acc_cinit_m", money); }

  // Options.
  bool AutoBattle() { return Flag("battle_auto"); }
  void SetAutoBattle(bool on) { Store("battle_auto", on); }
  float BattleSpeed() { return EncryptedPrefs::GetFloat("battle_speed", 1); }
  void SetBattleSpeed(float speed) { EncryptedPrefs::SetFloat("battle_speed", speed); }
  bool ShowBattle() { return Flag("opt_battle", true); }
  void SetShowBattle(bool on) { Store("opt_battle", on); }
  float AutoCureHpRatio() { return EncryptedPrefs::GetFloat("opt_auto_cure_hp", 0.5f); }
  void SetAutoCureHpRatio(float ratio) { EncryptedPrefs::SetFloat("opt_auto_cure_hp", ratio); }
  bool ShopAutoUse() { return Flag("shop_auto_use", true); }
  void SetShopAutoUse(bool on) { Store("shop_auto_use", on); }
  bool PlaceAutoPay() { return Flag("place_auto_pay"); }
  void SetPlaceAutoPay(bool on) { Store("place_auto_pay", on); }

  // What the account holds, as "5006-30;1001-2". What comes new is also given to the player of the running life.
  std::string UserItem() { return EncryptedPrefs::GetString("item"); }
  void SetUserItem(const std::string& items);
  int GetItem(const std::string& id);
  void SetItem(const std::string& id, int count);
  void AddItem(const std::string& id, int amount);
  void AddItems(const std::string& items);
  void UserAddItem(const std::string& items);  // gives only; without a text all that the account holds
  int Diamond() { return GetItem(Counter::Mention); }
  void SetDiamond(int count) { SetItem(Counter::Mention, count); }

  int Money() { return Int("money"); }
  void SetMoney(int money);
  int TakeMoney(int most);  // for the life that is played: how much came
  bool UserVip() { return Flag("vip"); }
  void SetUserVip(bool vip);  // money for the running life comes with it
  bool UserNoAds() override { return UserVip(); }
  int UserRecTimes() { return Int("rec_times"); }  // how often a record may still go to the server or back
  void SetUserRecTimes(int times);

  // Twelve texts of statistics.
  std::string GetUserStat(int index, const std::string& missing = "");
  void SetUserStat(int index, const std::string& text);

  // The guide: each step opens its window once.
  int GuideStep() { return Int("guide"); }
  void SetGuideStep(int step) { Store("guide", step); }
  void Guide(int step);
  void NextGuide() { SetGuideStep(GuideStep() + 1); }

  void RemoveAccount();  // it is gone for good, and what it had with it
  // Nothing is left here of the account that was logged in. A newer version of the data forgets score and statistics;
  // old lives are refused by the program's own version.
  void ClearUser();
  void CheckUserVersion(int version);
  int UserVersion() { return Int("version"); }
  void SetUserVersion(int version) { Store("version", version); }
  bool CheckVersion(int recordVersion) { return recordVersion >= version; }
  int UserAchieveVersion() { return achieveVersion; }
  bool CheckAchieveVersion(int recordVersion) { return recordVersion >= achieveVersion; }

  // What was achieved on the server; "s" with its id unlocks a soul.
  void SetAchieveState(const std::string& name, const std::string& state = "");
  bool GetAchieveState(const std::string& name, const std::string& state = "");
  void SetAchieveStates(const std::string& states);  // all of them, "win;s_12"

  // At the game's server.
  std::string rid() { return EncryptedPrefs::GetString("acc_rid"); }
  void SetRid(const std::string& id) { EncryptedPrefs::SetString("acc_rid", id); }
  // It is another one's turn, or with "" nobody's. What was bought belongs to the account that paid: it waits on this
  // device, and comes back with its owner.
  void ChangeAccount(const std::string& id);
  bool IsVip(const std::string& account);
  std::string pwd() { return EncryptedPrefs::GetString("acc_pwd"); }
  void SetPwd(const std::string& digest) { EncryptedPrefs::SetString("acc_pwd", digest); }
  bool AutoLogin() { return Flag("acc_autologin", true); }
  void SetAutoLogin(bool on) { Store("acc_autologin", on); }
  std::string token;  // while logged in
  bool HasLogin();
  int64_t LoginTime() { return EncryptedPrefs::GetLong("login_time"); }
  void SetLoginTime(int64_t seconds);  // a new day brings new advertisements
  std::string GetNetApiVersion(const std::string& name, bool versioned);
  std::string GetErrorRec();  // the running life as it is stored, and as it is
  std::string GetErrorData();

  static constexpr const char* EVENT_CONNECT = "connect";          // (whether it stands)
  static constexpr const char* EVENT_START_CHECK = "start.check";  // of this system, as the one above
  int64_t SaveVersion = 0, LastVersion = 0;
  void SetSaveVersion(int64_t version);  // the server's, and one more

  // Mentions that a life has earned, or a film, the server gives. Until it has answered they wait, for the next login
  // at the latest.
  void AskForSouls(int count);
  void AskForFilm();
  void SendWaiting();
  void SoulsAnswered(bool answered);  // or there will be no answer
  void FilmAnswered(bool answered);

  // The switches of the server's configuration.
  bool AntiAddictEnabled = false;  // and those of the base
  void InitPlayerISBN(int level) override;

  // Presents for watching advertisements are a list: entry "0" brings a thing for an interstitial, "1" a thing for a
  // video, "2" mentions for one, which the server gives. Things come so many times a life, and all so many times a day.
  int PresentsLeft(const std::string& entry);
  bool MayWatchFor(const std::string& entry);                           // there is one, and an advertisement too
  void WatchFor(const std::string& entry, const std::string& present);  // or says why not; `present` is its name

  // How many advertisements of a kind are left for things, and of an entry for today.
  int GetAdsTimes(int kind) { return kind == 1 ? adsTimesInter : adsTimesVideo; }
  void SetAdsTimes(int kind, int times);
  int GetAdsTimesDay(const std::string& entry, int missing = 0) { return Int("ads_times_d" + entry, missing); }
  void SetAdsTimesDay(const std::string& entry, int times) { Store("ads_times_d" + entry, times); }
  bool HasAdsDay(const std::string& entry, int missing = 0) { return GetAdsTimesDay(entry, missing) > 0; }
  int GetAdsDayMax(const std::string& entry);
  int64_t GetAdsTime(int kind);  // when one was last watched
  void SetAdsTime(int kind, int64_t seconds);
  std::string IsAdsDayReady(const std::string& entry);  // a refusal, or ""
  bool ShowInterAd() override;

  Ref<JsonObject> RoleInfo() override;
  void PlatformLogin(const std::string& channelLogin) override;
  // The channel has changed hands while a login was being answered: true when it begins again, for who is there now.
  bool LogInAnew();

  // Orders. Each is kept over restarts, from the moment the platform is asked to have it paid until the server has
  // answered for it. Of one that the platform says nothing about, the server is asked after the next start.
  struct PayReceipt {
    std::string payid, receipt;    // none while the platform hasn't said that it is paid
    std::string account, product;  // who pays, and for what
    int payType = -1;
    bool begun = false;      // in this run, and not reported yet
    bool unpaid = false;     // as the server said of one that was begun
    bool verifying = false;  // the server has no answer yet
  };
  bool AskForOrder(const std::string& product);  // false while the server is asked for one
  bool AwaitsOrder(const std::string& product) { return buyer_ && ordered_ == product; }
  void OrderAnswered() { buyer_.reset(); }
  void OrderBegun(const std::string& product, const std::string& order) override;
  void OrderRefused() override;
  void VerifyReceipt(const std::string& payid, const std::string& receipt, int payType);
  void InitPayReceipt();  // asks again for those of earlier runs
  void OnVerifyReceipt(int code, const std::string& product, const std::string& payid);  // the server's answer
  const std::vector<PayReceipt>& Receipts() { return receipts; }
  // What is had for good is sold once: a refusal, or "".
  bool IsHad(const std::string& product);
  std::string WhyNotSold(const std::string& product);
  void AskForUnreported();  // what was begun may be paid already, or never

  Routine Prepare() override;

  // Set in the template "App".
  std::string server;  // "https://example.org:9194"; without one, that port of the host of NetSystem
  std::string commonConfigPath = "/config/common/";
  std::string rankVersion = ".1.1.1";
  int version = 1, achieveVersion = 1;
  int moneyBuy = 1000000;   // what a purchase of money gives
  int maxAdsScore = 10000;  // below it a life goes on without advertisements
  std::vector<int> adsDayMax{18, 18, 6};

 protected:
  friend struct MembersOf<DataSystem>;
  void OnStartHook() override;
  void OnPay(const std::string& product) override;

 private:
  static int Int(const std::string& key, int missing = 0) { return EncryptedPrefs::GetInt(key, missing); }
  static bool Flag(const std::string& key, bool missing = false) { return Int(key, missing) == 1; }
  static void Store(const std::string& key, int value) { EncryptedPrefs::SetInt(key, value); }

  void ClearScores();
  void PutAway();
  void TakeOut();
  void Owe(const char* what, int count);
  Routine GetConfigCommon();
  void ApplyConfig(const Ref<JsonObject>& config);
  void AskForRealName();
  void ShareAccountWithMods();
  void ShareAccountWithCopies();
  void ReportErrors();
  void ShowNotice(const std::string& text, const std::string& link);

  void OnNetConnected(bool connected);
  void OnAccountLogout();
  void OnAccountSwitch();

  struct Watched {  // the advertisement that is being shown for a present
    std::string entry, present;
    bool clicked = false, counted = false;
  };
  void LoadAdsTimes();
  void OnAdClicked(AdsType type);
  void OnVideoRewarded();
  void OnAdClosed(AdsType type);
  void Watch(const std::string& entry, const std::string& present);
  void GivePresent(Watched& watched);
  bool HasPresent(const std::string& entry);

  void OnPlatformPay(const std::string& product, const std::string& receipt, const std::string& payid, Value payType);
  void LoadPayReceipt();
  void SavePayReceipt();
  void StorePayReceipt();  // with whatever is saved next
  PayReceipt* FindReceipt(const std::string& payid);
  bool IsOurs(const PayReceipt& receipt) { return receipt.account.empty() || receipt.account == rid(); }
  PayReceipt* NextReceipt();
  void OnStillVerifying(PayReceipt receipt);
  void DoVerifyReceipt();
  void Verify(const PayReceipt& receipt);
  void CheckVerifyTimeout(float seconds);

  int adsTimesInter = 0, adsTimesVideo = 0;
  std::optional<Watched> watched_;
  static constexpr char kSoulsWaiting[] = "souls_waiting", kFilmsWaiting[] = "films_waiting";
  bool handsChanged_ = false;  // those of the channel, since it last told who is there
  int soulsAsked_ = 0;         // the server is being asked for so many
  bool filmAsked_ = false;
  std::vector<std::string> achieveStates;
  std::optional<std::string> buyer_;  // the account whose order the server is asked for
  std::string ordered_;               // and its product
  // Questions from before an order was paid that wait for an answer, also of one that is struck out: a refusal may be
  // theirs.
  std::map<std::string, int> early_;
  std::vector<PayReceipt> receipts;
  bool receiptsInited = false;
};
