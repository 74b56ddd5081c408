#include "Engine/Scene/Camera.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Scenes.h"

MEMBERS(Camera, Component, orthographicSize)

Found<Camera> Camera::Main() {
  for (Camera* camera : Scenes::All<Camera>())
    if (camera->On()) return camera;
  return nullptr;
}

float Camera::PixelsPerUnit() const { return Screen::Size().y / (2 * orthographicSize); }

Vec3 Camera::WorldToScreenPoint(Vec3 world) const {
  const Vec3 from = Owner()->WorldPosition();
  const Vec2 at = Screen::Size() * 0.5f + (Vec2(world) - Vec2(from)) * PixelsPerUnit();
  return {at, world.z - from.z};
}

Vec3 Camera::ScreenToWorldPoint(Vec3 screen) const {
  const Vec3 from = Owner()->WorldPosition();
  const Vec2 at = Vec2(from) + (Vec2(screen) - Screen::Size() * 0.5f) * (1 / PixelsPerUnit());
  return {at, screen.z + from.z};
}
