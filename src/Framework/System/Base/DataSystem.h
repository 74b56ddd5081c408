// The player's account: who plays, what a new life begins with, what was bought, how far the guide has come. All of it
// is kept among the preferences and written at once.
#pragma once
#include "Framework/System/Base/BaseDataSystem.h"

class DataSystem : public BaseDataSystem {
 public:
  // Who plays.
  std::string UserName();
  void SetUserName(const std::string& name);
  std::string UserIcon();
  void SetUserIcon(const std::string& icon);
  int UserSex();
  void SetUserSex(int sex);
  bool UserVip();

  // What the account holds, "5006-30;1001-2". Given to the player of the running life, all of it without a text.
  std::string UserItem();
  int GetItem(const std::string& id);
  void UserAddItem(const std::string& items);

  int UserRecTimes();  // how many lives may still be sent to the server

  // What the running life began with.
  int InitMoney();
  void SetInitMoney(int money);
  int InitAge();
  void SetInitAge(int age);
  int CanInitMoney();
  void SetCanInitMoney(int money);

  // The guide: each step opens its window once.
  int GuideStep();
  void SetGuideStep(int step);
  void Guide(int step);
  void NextGuide() { SetGuideStep(GuideStep() + 1); }

  // Records of an older version are refused.
  int UserVersion();
  void SetUserVersion(int version);
  bool CheckVersion(int version) { return version >= UserVersion(); }
  int64_t SaveVersion = 0, LastVersion = 0;

  // How often advertisements of a kind may still be watched.
  void SetAdsTimes(int kind, int times);
  bool AdsEnabled = false, AntiAddictEnabled = false;  // switched on by the servers

  void InitPayReceipt();  // checks what was paid and not yet given

  int moneyBuy = 1000000;  // what a purchase of money gives
};
