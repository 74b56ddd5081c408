// The traits of a person: the one whose id it is opened with, or the player's.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class RoleSheet;

class UIProperty : public UIWindow {
 public:
  void OnShowBefore() override;
  void OnShow() override;
  void OnBtnRelation();

 private:
  friend struct MembersOf<UIProperty>;
  bool IsMine() const;
  Weak<RoleSheet> sheet;
  Weak<SceneObject> btnStar, btnTitle;  // for the player alone
};
