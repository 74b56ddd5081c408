// The one bubble that explains what the player holds a finger on. Whoever shows it moves it to himself.
#pragma once
#include "Framework/App/BaseScript.h"

class TextCtrl;

class UIPopupTip : public BaseScript {
 public:
  // Above the anchor, or above its new parent without one, and always inside the screen.
  static UIPopupTip* Show(const std::string& text, SceneObject* parent, SceneObject* anchor = nullptr);
  static void Hide();
  static bool IsShowing();
  static UIPopupTip* Instance();

  void Text(const std::string& text);

 protected:
  void OnEnabledChanged(bool enabled) override;

 private:
  friend struct MembersOf<UIPopupTip>;
  void PlaceAbove(const SceneObject& element);
  Weak<TextCtrl> textCtrl;
};
