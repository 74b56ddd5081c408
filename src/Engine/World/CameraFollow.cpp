/*
 * Puts its object at the target's x and y in each frame and keeps the object's own z.
 */
#include "Engine/World/CameraFollow.h"

MEMBERS(CameraFollow, Component, target)

void CameraFollow::Frame() {
  if (!target) return;
  const Vec3 at = target->WorldPosition();
  Owner()->SetWorldPosition({at.x, at.y, Owner()->WorldPosition().z});
}
