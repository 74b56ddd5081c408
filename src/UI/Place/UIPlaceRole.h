// One member of a place: post and orders of those whom the player leads, post and errands of the player.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class IconCtrl;
class PlaceMember;
class TabCtrl;
class TextCtrl;

class UIPlaceRole : public UIWindow {
 public:
  void OnShowBefore() override;
  void OnShow() override;
  void Refresh();
  const Ref<::PlaceMember>& PlaceMember() const { return member; }

 private:
  friend struct MembersOf<UIPlaceRole>;
  bool IsMe() const;

  Weak<TextCtrl> textTitle;
  Weak<IconCtrl> icon;
  Weak<TabCtrl> tab;
  Ref<::PlaceMember> member;
  int wanted = -1;  // the tab that this showing asks for
};
