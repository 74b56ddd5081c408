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
  void OnTab(int index);
  void Refresh();
  const Ref<::PlaceMember>& PlaceMember() const { return member; }

 private:
  friend struct MembersOf<UIPlaceRole>;
  bool IsMe() const;

  Weak<TextCtrl> textTitle;
  Weak<IconCtrl> icon;
  std::vector<Weak<SceneObject>> pages;  // two for another member, two for the player
  Weak<TabCtrl> tab;
  std::vector<Weak<TextCtrl>> btnNames;
  Ref<::PlaceMember> member;
};
