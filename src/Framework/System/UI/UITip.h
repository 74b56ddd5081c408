// A short message that rises and disappears by itself. Many may come at once: they follow each other, and equal ones
// become one with their number.
//
//   UITip::ShowTip(3388);   UITip::ShowTip(text);
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Text;

class UITip : public UIWindow {
 public:
  static void ShowTip(const std::string& text, WindowLevel level = WindowLevel::Framework);
  static void ShowTip(int textId, WindowLevel level = WindowLevel::Framework);
  static void _ShowTip(const std::string& text, WindowLevel level = WindowLevel::Framework);  // at once, past the queue

  static inline Weak<UIWindow> waitsFor;  // to be closed: nothing passes over it

  void OnShow() override;

 protected:
  friend struct MembersOf<UITip>;
  Weak<::Text> text;
  Weak<SceneObject> bg;
  int lineCharCount = 20;  // 0: the text breaks its lines where its room ends

 private:
  static constexpr float kInterval = 0.6f;  // between the starts of two tips
  static void PumpQueue();
  static void PumpAfter(float seconds);
  void Recycle();

  struct Entry {
    std::string text;
    WindowLevel level;
  };
  static std::vector<Entry>& Queue();
  static inline Weak<Object> pumping_;  // the application, while tips follow each other
  static inline std::string shown_;     // by the tip that is being made
};
