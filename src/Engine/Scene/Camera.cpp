/*
 * Finds the active camera and maps world points to the screen.
 */
#include "Engine/Scene/Camera.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Scenes.h"

MEMBERS(Camera, Component, orthographicSize)

Found<Camera> Camera::Main() {
  for (Camera* camera : Scenes::All<Camera>())
    if (camera->On()) return camera;
  return nullptr;
}

Vec3 Camera::WorldToScreenPoint(Vec3 world) const {
  const Vec3 from = Owner()->WorldPosition();
  // With a height of 720 and a size of 3.6, a unit takes 720 / 7.2 = 100 pixels.
  const float pixelsPerUnit = Screen::Size().y / (2 * orthographicSize);
  const Vec2 at = Screen::Size() * 0.5f + (Vec2(world) - Vec2(from)) * pixelsPerUnit;
  return {at, world.z - from.z};
}
