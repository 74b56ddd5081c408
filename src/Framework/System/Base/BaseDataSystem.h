// What belongs to the player and not to one life: the base keeps the best score of each mode, and lets advertisements
// come no more often than they may.
#pragma once
#include "Framework/System/Base/SystemBase.h"

class BaseDataSystem : public SystemBase {
 public:
  static int64_t GetScore(const std::string& mode);
  static void SetScore(int64_t score, const std::string& mode);

  // True when one was shown.
  virtual bool ShowInterAd();

  // What the platform's services ask of the account.
  bool AdsEnabled = false, TestISBN = false;                        // as the server's configuration has it
  virtual bool UserNoAds() { return false; }                        // the player has bought advertisements away
  virtual Ref<JsonObject> RoleInfo() = 0;                           // who is lived, as channels want it
  virtual void PlatformLogin(const std::string& channelLogin) = 0;  // at the game's server, with what the channel says
  // The channel is asked to have it paid.
  virtual void OrderBegun(const std::string& product, const std::string& order) = 0;
  virtual void OrderRefused() = 0;           // the latest
  virtual void InitPlayerISBN(int level) {}  // what reviewers begin with

  // Set in the template "App".
  std::vector<std::string> modes{"0"}, ranks;  // each mode and its leaderboard at the platform
  float interAdSec = 60;                       // between two advertisements

 protected:
  void OnAwake() override;
  virtual void OnPay(const std::string& product) = 0;  // something was paid, and the server has confirmed it
  void OnRankReport();
  void CanShowInterAd() { interAdReady = true; }

  bool interAdReady = true;
  friend struct MembersOf<BaseDataSystem>;
};
