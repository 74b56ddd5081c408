// The stores of a place: what its members may take for their merit. The parameter is the place's own role.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Place;
class PlaceMember;
class TextCtrl;
class UIPageBag;

class UIPlaceBag : public UIWindow {
 public:
  void OnShowBefore() override;
  void OnShow() override;
  const Ref<::Place>& ItsPlace() const { return place; }

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlaceBag>;
  void ShowMerit();
  void ShowTip();

  Weak<UIPageBag> page;
  Weak<TextCtrl> textContri, textSure;
  Ref<::Place> place;
};
