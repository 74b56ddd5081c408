// Somebody strong.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Image;
class TextCtrl;

class UIRankItem : public ListCtrlItem {
 public:
  void OnInit() override;

 private:
  friend struct MembersOf<UIRankItem>;
  Weak<Image> icon;
  // num takes the power, rank the place counted from 1.
  Weak<TextCtrl> name, num, rank;
};
