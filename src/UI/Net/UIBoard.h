// A board of the game's server: a tab for each kind, best first. Whoever opens a tab enters what they have reached.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TabCtrl;
class TextCtrl;
struct RankData;

class UIBoard : public UIWindow {
 public:
  struct Kind {
    const char* key;          // as the server knows it
    int numText;              // how a row says its score
    int64_t (*score)();       // the player's own
    std::string (*record)();  // that goes with it; none for most
    bool versioned = true;    // begins anew with each version of the rules
  };

  void OnShow() override;
  void OnHide() override;
  void OnTab(int index);

  std::string MyRid;      // the player's account
  int MyRank = -1;        // from 0; below it the player is on no board
  int RankItemNumId = 0;  // of the tab that is shown

 protected:
  friend struct MembersOf<UIBoard>;
  UIBoard(std::vector<Kind> kinds, int firstSession) : kinds_(std::move(kinds)), firstSession_(firstSession) {}
  void OnAwake() override;

 private:
  void OnNetList(Args& args);

  Weak<ListCtrl> list;
  Weak<TabCtrl> tab;
  Weak<TextCtrl> textMy, textNobody;
  int asked_ = -1;  // the tab that was asked about last; tabs report themselves more than once
  const std::vector<Kind> kinds_;
  const int firstSession_;  // answers are told apart by it, and by their tab
};
