// One layer of the screen: it holds the windows of one level, and every window of a higher level lies in front of them.
// UISystem makes it when the first window of its level comes; a scene may hold one with windows in it already.
#pragma once
#include "Framework/App/BaseScript.h"

class Canvas;

class UIContainer : public BaseScript {
 public:
  static constexpr int levelSpan = 1000;
  static inline int currentContainerLevel = 0;  // of the container that is being made

  bool pad = true;           // leaves the margins free that the screen or the player asks for
  bool dontDestroy = false;  // stays when the scene changes

  int Level() const;
  void SetLevel(int level);
  ::Canvas* Canvas() const { return canvas_.Get(); }
  // Where windows are placed.
  SceneObject* container() const;

  void setPadding(float left, float right, float top, float bottom);  // in interface pixels
  void Clear();
  void HideAll();

 protected:
  void OnAwake() override;
  void OnStartHook() override;
  void OnDestroyed() override;

 private:
  Weak<::Canvas> canvas_;
  Weak<SceneObject> padHolder_;  // carries the windows while there are margins
};
