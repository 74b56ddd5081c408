// Turns what the window tells (or a test does) into events of the objects under the pointer, and keeps the selection.
//
// Release over the pressed object: up, then click. End of a drag: drop on what lies below, then end on what was dragged. A
// drag begins once the pointer has moved by the threshold; no click follows it. The nearest handler upward takes an event.
#pragma once
#include "Engine/Scene/SceneObject.h"
#include "Engine/UI/Graphic.h"

class EventSystem {
 public:
  // Reads the window's events; the main loop's input.
  static void Poll();

  // The same by hand, for the driver and for tests. Positions in interface pixels from the lower left.
  static void Move(Vec2 position);
  static void Press(Vec2 position);
  static void Release(Vec2 position);
  static void Wheel(Vec2 steps);
  static void Type(std::string_view text);
  enum class Key { None, Enter, Escape, Tab, Left, Right, Up, Down, Space, Backspace, Delete, Home, End, PageUp, PageDown, F1, F2, F3, F4, F5, F12, Letter };
  static void KeyDown(Key key, bool shift = false, bool control = false, char letter = 0);
  static void KeyUp(Key key);

  static Found<SceneObject> Selected();
  static void Select(SceneObject* object);
  static int DragThreshold();
  static void SetDragThreshold(int pixels);

  // Sends one event to an object: to the nearest component upward that takes it, or (exactly) only to its own.
  static Found<SceneObject> Send(SceneObject* object, PointerKind kind, PointerData& data, bool exactly = false);
  static Found<SceneObject> HandlerOf(SceneObject* object, PointerKind kind);

  // Asked once a frame.
  static bool WentDown(Key key);
  static bool IsDown(Key key);

  // Named axes and buttons that keyboard and on-screen controls share. Absent ones read as 0 and not pressed; the last axis
  // registered under a name counts.
  static float Axis(std::string_view name);
  static void SetAxis(std::string_view name, float value);
  static void RemoveAxis(std::string_view name);
  static void PressButton(std::string_view name);
  static void ReleaseButton(std::string_view name);
  static bool ButtonWentDown(std::string_view name);  // in this frame; release and press in one call is a fresh press

  static void Reset();
};
