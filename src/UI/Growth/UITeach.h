// Somebody whom the player teaches. Opens with their id. For an animal there is more to do: UIPet.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class IconCtrl;
class Role;
class TextCtrl;

class UITeach : public UIWindow {
 public:
  Ref<Role> Pupil() const { return pupil; }
  void OnShowBefore() override;
  void OnShow() override;

 protected:
  void OnAwake() override;
  virtual bool Fits(Role& role) const;
  virtual void Refresh();

 private:
  friend struct MembersOf<UITeach>;
  void OnChange();
  void OnLeave();

  Weak<TextCtrl> textTitle, textPower;
  Weak<IconCtrl> icon;
  Ref<Role> pupil;
};
