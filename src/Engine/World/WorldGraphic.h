// Something in the world that is seen: the camera draws it beneath the interface.
#pragma once
#include "Engine/Scene/SceneObject.h"
#include "Engine/World/Camera.h"

class WorldGraphic : public Component {
 public:
  // What has more lies over what has less. Of the same order, what stands lower lies over what stands behind it.
  int order = 0;

  // The painter stands at the lower left corner of the screen.
  virtual void Draw(Painter& painter, const Sight& sight) = 0;

  static bool Any();
  static void DrawAll(Painter& painter, const Sight& sight);

 protected:
  explicit WorldGraphic(int hooks = kNoFrames) : Component(hooks) {}
  void SwitchedOn(bool on) override;
};
