// Leaves the objects for development out of a scene and shows those of the released game.
#pragma once
#include "Framework/App/BaseScript.h"

class PublishCtrl : public BaseScript {
 public:
  std::vector<Weak<SceneObject>> debugShowObjects, publishShowObjects;

 protected:
  void OnAwake() override;
};
