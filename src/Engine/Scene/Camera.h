// Looks at the world, whose lengths are units: how many interface pixels one takes depends on how much is in sight.
#pragma once
#include "Engine/Scene/Component.h"

class Camera : public Component {
 public:
  static Found<Camera> Main();  // the first that is on

  float orthographicSize = 3.6f;  // half the visible height, in units

  // From the lower left corner of the screen, in interface pixels; z is the distance in front of the camera.
  Vec3 WorldToScreenPoint(Vec3 world) const;
};
