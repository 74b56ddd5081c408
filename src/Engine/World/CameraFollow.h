// Keeps its object, a camera, over another one.
#pragma once
#include "Engine/Scene/SceneObject.h"

class CameraFollow : public Component {
 public:
  CameraFollow() : Component(kFrame) {}

  static inline Weak<CameraFollow> active;  // the one that was made last: whoever begins with it finds it
  Weak<SceneObject> target;                 // none, or gone: it stays where it is

 protected:
  void Created() override { active = this; }
  void Frame() override;
};
