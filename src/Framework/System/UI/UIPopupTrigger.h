// Explains something while the player holds it down: a word whose explanation is always the same names it by `textId`;
// for all else listeners of `onShow` say what, just before it is shown. Goes on a button, or on anything at all.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/App/BaseScript.h"

class ButtonCtrl;

class UIPopupTrigger : public BaseScript {
 public:
  static inline std::string desc;  // what the next one shows
  std::string textId;              // set in the template
  BoundEvent onShow;

  bool ShowDesc() const;
  void ShowDesc(bool show);

  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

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
