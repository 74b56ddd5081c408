// What a place has for whoever dares; for those whose post opens it the forbidden ground, too. The parameter is the
// place.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;

class UIPlaceLevel : public UIWindow {
 public:
  void OnShow() override;

 private:
  friend struct MembersOf<UIPlaceLevel>;
  Weak<ListCtrl> list;
  Weak<TextCtrl> textTitle;
};
