// Fits a camera of the scene to the screen when it is made, and tells by which policy.
#pragma once
#include "Framework/App/App.h"

class Camera;

class CameraResolutionPolicy : public Component {
 public:
  // Of the scene that was opened last, else of the application.
  static ResolutionPolicy CurrentResolutionPolicy();

  // Set in the scene.
  Weak<Camera> theCamera;                                      // the one on its object, else the main one
  ResolutionPolicy resolutionPolicy = ResolutionPolicy::None;  // the application's
  bool adaptSmallerScreen = false;                             // shows all where the policy would cut something off

 protected:
  void Created() override;

 private:
  void Apply();
};
