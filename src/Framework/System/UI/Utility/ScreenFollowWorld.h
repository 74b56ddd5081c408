// Keeps an element of the interface over something in the world.
#pragma once
#include "Engine/Scene/SceneObject.h"

class ScreenFollowWorld : public Component {
 public:
  ScreenFollowWorld() : Component(kLateFrame) {}

  enum class FollowType { ScreenOverlay, ScreenCamera };
  FollowType followType = FollowType::ScreenOverlay;  // the other kind stands in the world itself
  Weak<SceneObject> target;
  Vec3 offset{0, 1, 0};  // from the target, in units of the world
  Vec3 followPos;        // where it was placed last

  // At once: also for whoever has just set the target.
  void UpdateTarget();

 protected:
  void LateFrame() override { UpdateTarget(); }
};
