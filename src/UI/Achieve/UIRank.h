// The strongest of the country, and where the player stands among them.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;

class UIRank : public UIWindow {
 public:
  struct RankData : Object {
    std::string tid;
    int64_t power = 0;
    int rank = 0;  // from 0
  };
  int showNum = 20;

  void OnShow() override;

 private:
  friend struct MembersOf<UIRank>;
  Weak<ListCtrl> list;
  Weak<TextCtrl> textMy;
};
