// The base of the controls: knows its window and hears when the player changes the language.
#pragma once
#include "Framework/App/BaseScript.h"

class ContentSizeFitter;
class LayoutElement;
class UIWindow;

class BaseCtrl : public BaseScript {
 public:
  // The nearest window that it stands in, or none.
  Found<UIWindow> Window() const;
  // The same when it is of that kind: pages take from it what they are about.
  template <class T>
  Found<T> WindowAs() const {
    return dynamic_cast<T*>(Window().Get());
  }
  // The texts of the interface are others from now on; the argument is the new language.
  virtual void OnLangChange(Args& args) {}

  // Gives an element a size of its own that layouts keep: the one that it has now.
  static LayoutElement* AddLayoutElement(SceneObject* element);
  // Makes an element as large as its content wants.
  static ContentSizeFitter* FitContentSize(SceneObject* element);

 protected:
  void OnAwake() override;

 private:
  mutable Weak<UIWindow> window_;
};
