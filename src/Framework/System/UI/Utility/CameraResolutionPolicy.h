// Fits a camera of the scene to the screen, and tells by which policy.
#pragma once
#include "Framework/App/App.h"

class Camera;

class CameraResolutionPolicy : public Component {
 public:
  CameraResolutionPolicy() : Component(kFrame) {}

  // Of the scene that was opened last, else of the application.
  static ResolutionPolicy CurrentResolutionPolicy();

  // Set in the scene.
  Weak<Camera> theCamera;                                      // the one on its object, else the main one
  ResolutionPolicy resolutionPolicy = ResolutionPolicy::None;  // the application's
  bool adaptSmallerScreen = false;                             // shows all where the policy would cut something off

 protected:
  void Created() override;
  void Frame() override;  // the window may have another shape now

 private:
  void Apply();
  Vec2 fitted_;  // to so many pixels
};
