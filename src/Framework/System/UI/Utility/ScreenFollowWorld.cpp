/*
 * Places its object at the target plus an offset late in each frame, converted to screen
 * coordinates for an overlay. Without a target or camera it stays put.
 */
#include "Framework/System/UI/Utility/ScreenFollowWorld.h"

#include "Engine/World/Camera.h"

MEMBERS(ScreenFollowWorld, Component, followType, target, offset)

void ScreenFollowWorld::UpdateTarget() {
  auto camera = Camera::Named("UICamera");
  if (!camera) camera = Camera::Main();
  if (!target || !camera) return;
  Vec3 at = target->WorldPosition() + offset;
  if (followType == FollowType::ScreenOverlay) at = camera->WorldToScreenPoint(at);
  // Only x and y follow; the element keeps its own depth.
  at.z = Owner()->WorldPosition().z;
  followPos = at;
  Owner()->SetWorldPosition(at);
}
