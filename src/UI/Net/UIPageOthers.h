// What one can do with others, and with what is kept for the player elsewhere: boards, letters, bouts, the account, the
// stored life, presents. There is nothing of it without a server.
#pragma once
#include "Framework/System/UI/PageBase.h"

class ListCtrlItem;
class TextCtrl;

class UIPageOthers : public PageBase {
 public:
  void OnActivate() override;

  void OnBtnRank();
  void OnBtnScoreRank();
  void OnBtnEmail();
  void OnBtnPvp();
  void OnBtnDay();
  void OnBtnCode();
  void OnBtnRecSave();
  void OnBtnRecLoad();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageOthers>;
  void ShowRecTimes(int times);

  Weak<ListCtrlItem> account, adsVideo, adsDiamond, adsInter, moneyItem;
  Weak<TextCtrl> textRecTimes;
  Weak<SceneObject> goRec;
};
