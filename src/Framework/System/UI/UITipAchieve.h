// Good news that slides down from the upper edge, stays a moment and goes again. Those of the same moment stand below
// one another.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Text;

class UITipAchieve : public UIWindow {
 public:
  static void ShowTip(const std::string& text, WindowLevel level = WindowLevel::Framework);
  static void ShowTip(int textId, WindowLevel level = WindowLevel::Framework);

  void OnShow() override;

 private:
  friend struct MembersOf<UITipAchieve>;
  size_t TakeLine();
  void Recycle();

  Weak<::Text> text;
  Weak<SceneObject> bg, t;  // t slides
  size_t line_ = 0;
  static inline std::string shown_;                      // by the one that is being made
  static inline std::vector<Weak<UITipAchieve>> lines_;  // from the upper edge down
};
