/*
 * Works out how the world lies on the screen and has it drawn that way. Cameras enter a list when
 * switched on and leave it when switched off; the first in it is the main one, so the next takes
 * over when it goes. Look makes a new Sight at each call, and both conversions use it.
 */
#include "Engine/World/Camera.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/World/WorldGraphic.h"

MEMBERS(Camera, Component, orthographicSize, covered_)

namespace {
std::vector<Camera*>& Cameras() {
  static auto& cameras = *new std::vector<Camera*>;
  return cameras;
}
}  // namespace

void Camera::SwitchedOn(bool on) {
  if (on)
    Cameras().push_back(this);
  else
    std::erase(Cameras(), this);
  SceneObject::Redraw();
}

Rect Sight::Visible() const {
  const Vec2 from = InWorld({}), size = Screen::Size() * (1 / pixels);
  return {from.x, from.y, size.x, size.y};
}

Found<Camera> Camera::Main() { return Cameras().empty() ? nullptr : Cameras().front(); }

Found<Camera> Camera::Named(std::string_view object) {
  for (Camera* camera : Cameras())
    if (camera->Owner()->name == object) return camera;
  return nullptr;
}

void Camera::DrawWorld(Painter& painter) {
  if (!WorldGraphic::Any()) return;
  if (auto camera = Main()) WorldGraphic::DrawAll(painter, camera->Look());
}

void Camera::SetCovered(const Rect& margins) {
  if (covered_ == margins) return;
  covered_ = margins;
  SceneObject::Redraw();
}

Sight Camera::Look() const {
  // The margins are left and below in x and y, right and above in width and height. On a screen of
  // 1280 by 720 with 200 covered at the left, the middle is at (200 + 1280) / 2 = 740.
  const Vec2 screen = Screen::Size(), low = covered_.Min(), high = screen - covered_.Size();
  const float pixels = screen.y / (2 * orthographicSize);
  return {(low + high) * 0.5f - Vec2(Owner()->WorldPosition()) * pixels, pixels};
}

Vec3 Camera::WorldToScreenPoint(Vec3 world) const {
  return {Look().OnScreen(Vec2(world)), world.z - Owner()->WorldPosition().z};
}

Vec3 Camera::ScreenToWorldPoint(Vec2 screen) const { return Look().InWorld(screen); }
