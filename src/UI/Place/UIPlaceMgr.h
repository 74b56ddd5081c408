// Where the founder of a place runs it: a page for each side of that.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Place;
class TabCtrl;
class TextCtrl;

class UIPlaceMgr : public UIWindow {
 public:
  // For whoever founded it: at once where one lives this year, from elsewhere by a messenger who has a price.
  static void Visit(const std::string& placeId);

  void OnShowBefore() override;
  void OnShow() override;
  void OnHide() override;
  const Ref<::Place>& Place() const { return place; }  // none while the window is hidden

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlaceMgr>;
  void ShowName();

  Weak<TextCtrl> textTitle;
  Weak<TabCtrl> tab;
  Ref<::Place> place;
  int tabIndex = -1;  // asked for by this showing, -1 for the one that was open last
};
