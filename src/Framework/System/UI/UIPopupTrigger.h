// Explains something while the player holds a button down. Listeners of `onShow` say what, just before it is shown.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/App/BaseScript.h"

class ButtonCtrl;

class UIPopupTrigger : public BaseScript {
 public:
  static inline std::string desc;  // what the next one shows
  BoundEvent onShow;

  bool ShowDesc() const;
  void ShowDesc(bool show);

 protected:
  void OnStartHook() override;
  void OnDestroyed() override;

 private:
  friend struct MembersOf<UIPopupTrigger>;
  void Open() { ShowDesc(true); }
  void CloseIt() { ShowDesc(false); }

  Weak<ButtonCtrl> btnPop;         // the one on its own object when none is given
  Weak<SceneObject> tipContainer;  // its parent when none is given
};
