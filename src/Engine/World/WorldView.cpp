/*
 * Turns pointer events over an interface element into places in the world, and tells the main
 * camera how much of the screen lies outside that element.
 */
#include "Engine/World/WorldView.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/World/Camera.h"

MEMBERS(WorldView, Graphic, onTap)

bool WorldView::Pointed(Vec2& world) const {
  auto camera = under_ ? Camera::Main() : nullptr;
  if (camera) world = camera->ScreenToWorldPoint(EventSystem::Pointer());
  return camera;
}

void WorldView::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (kind == PointerKind::Enter || kind == PointerKind::Exit) under_ = kind == PointerKind::Enter;
  if (kind != PointerKind::Click) return;
  if (auto camera = Camera::Main()) onTap.Invoke({ToValue(Vec2(camera->ScreenToWorldPoint(data.position)))});
}

void WorldView::SwitchedOn(bool on) {
  // An Exit may not arrive while this is off, so the pointer counts as elsewhere until the next
  // Enter.
  under_ = false;
  if (on) LateFrame();
}

void WorldView::LateFrame() {
  auto camera = Camera::Main();
  if (!camera) return;
  const Rect area = Owner()->WorldArea();
  const Vec2 screen = Screen::Size();
  // Margins at the left, bottom, right and top: an area from x 100 to 1100 on a screen 1280 wide
  // leaves 100 and 180.
  camera->SetCovered({area.x, area.y, screen.x - area.Right(), screen.y - area.Top()});
}
