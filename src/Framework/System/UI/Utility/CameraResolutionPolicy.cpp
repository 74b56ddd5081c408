/*
 * Sets the orthographic size of a camera from the screen's shape, on creation and again whenever
 * the pixel size changes. The policy is the component's own or, where that is None, the
 * application's. The component created last also answers for the current policy, as long as it
 * exists.
 */
#include "Framework/System/UI/Utility/CameraResolutionPolicy.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/World/Camera.h"
#include "Framework/System/UI/Utility/ScreenAdapt.h"

MEMBERS(CameraResolutionPolicy, Component, theCamera, resolutionPolicy, adaptSmallerScreen)

namespace {
Weak<CameraResolutionPolicy> active;
}

ResolutionPolicy CameraResolutionPolicy::CurrentResolutionPolicy() {
  if (active && active->resolutionPolicy != ResolutionPolicy::None) return active->resolutionPolicy;
  return App::Instance() ? App::Instance()->resolutionPolicy : ResolutionPolicy::None;
}

void CameraResolutionPolicy::Created() {
  active = this;
  if (!theCamera) theCamera = Owner()->Get<Camera>();
  if (!theCamera) theCamera = Camera::Main();
  if (theCamera) Apply();
}

void CameraResolutionPolicy::Frame() {
  if (theCamera && fitted_ != Screen::PixelSize()) Apply();
}

void CameraResolutionPolicy::Apply() {
  fitted_ = Screen::PixelSize();
  ResolutionPolicy policy = resolutionPolicy;
  if (policy == ResolutionPolicy::None)
    policy = App::Instance() ? App::Instance()->resolutionPolicy : ResolutionPolicy::ShowAll;
  // A FixedHeight policy on a screen narrower than the design would lose the sides; ShowAll fits
  // the width instead.
  if (adaptSmallerScreen && ScreenAdapt::CropsDesign(policy)) policy = ResolutionPolicy::ShowAll;
  const float size = ScreenAdapt::CalcOrthographicSize(policy);
  // Without an application the size is 0, and the camera keeps its own.
  if (size > 0) theCamera->orthographicSize = size;
}
