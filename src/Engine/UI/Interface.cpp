/*
 * Hooks polling, layout and drawing into the main loop, and paints only when a redraw was asked
 * for, as a new pixel size does.
 */
#include "Engine/UI/Interface.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/Theme.h"
#include "Engine/World/Camera.h"

void Interface::Install() {
  Theme::Load();
  MainLoop::input = EventSystem::Poll;
  MainLoop::layout = LayoutGroup::RebuildAll;
  MainLoop::draw = Draw;
}

void Interface::Draw() {
  static Vec2 pixels;
  if (!Screen::IsOpen()) return;
  if (std::exchange(pixels, Screen::PixelSize()) != pixels) SceneObject::Redraw();
  LayoutGroup::RebuildAll();  // what was destroyed at the end of the frame leaves no gap
  // Asked last, so a redraw that the layout pass calls for is still painted in this frame.
  if (SceneObject::TakeRedraw()) Picture();
}

void Interface::Picture() {
  Screen::Draw(
      [](Painter& painter) {
        Camera::DrawWorld(painter);
        Canvas::DrawAll(painter);
      },
      Color::Named("ground"));
}
