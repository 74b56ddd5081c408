// Turns what the window tells (or a test does) into events of the objects under the pointer, and keeps the selection.
//
// Release over the pressed object: up, then click. End of a drag: drop on what lies below, then end on what was
// dragged. A drag begins once the pointer has moved by the threshold; no click follows it. The nearest handler upward
// takes an event.
//
// By keyboard: Tab and the arrows move the selection, Enter and Space press what is selected, the page keys scroll,
// Escape cancels. A text field that is being edited takes all keys first.
//
// A second press that follows at once counts only for what took the first: not for a button that has come, or come to
// light, under the finger or the selection since then.
#pragma once
#include "Engine/Scene/SceneObject.h"

class EventSystem {
 public:
  // Reads the window's events; the main loop's input.
  static void Poll();

  // The same by hand, for the driver and for tests. Positions in interface pixels from the lower left.
  static void Move(Vec2 position);
  static void Press(Vec2 position);
  static void Release(Vec2 position);
  static void Wheel(Vec2 steps);
  static Vec2 Pointer();  // where it is now; far outside when it points at nothing
  static void Type(std::string_view text);
  static void Compose(std::string_view text);  // what the input method is still putting together
  enum class Key {
    None,
    Enter,
    Escape,
    Tab,
    Left,
    Right,
    Up,
    Down,
    Space,
    Backspace,
    Delete,
    Home,
    End,
    PageUp,
    PageDown,
    F1,
    F2,
    F3,
    F4,
    F5,
    F12,
    Letter
  };
  static void KeyDown(Key key, bool shift = false, bool control = false, char letter = 0, bool alt = false);
  static void KeyUp(Key key, char letter = 0);
  static Key KeyNamed(std::string_view name);  // "Enter", "PageUp"; None when there is no such key

  static Found<SceneObject> Selected();
  static void Select(SceneObject* object);
  // The keyboard was used last, so what is selected shows it.
  static bool ShowsSelection();
  static void SetDragThreshold(int pixels);
  static constexpr double kDoubleClick = 0.35;  // seconds

  // Sends one event to an object: to the nearest component upward that takes it, or (exactly) only to its own.
  static Found<SceneObject> Send(SceneObject* object, PointerKind kind, PointerData& data, bool exactly = false);
  static Found<SceneObject> HandlerOf(SceneObject* object, PointerKind kind);
  // A point where a press meets the object and not something above it. False when it is covered, invisible or outside
  // the screen, or when nothing there takes such events.
  static bool FindPoint(SceneObject* object, PointerKind kind, Vec2& point);

  // True in the one frame that follows the press. What a control took for itself, such as the Escape that ends typing,
  // is not seen here.
  static bool WentDown(Key key, char letter = 0);
  static bool IsDown(Key key, char letter = 0);

  // Named axes and buttons that keyboard and on-screen controls share. Absent ones read as 0 and not pressed; the last
  // axis registered under a name counts. The arrow keys move "Horizontal" and "Vertical" while no control does.
  static float Axis(std::string_view name);
  static void SetAxis(std::string_view name, float value);
  static void RemoveAxis(std::string_view name);
  static void PressButton(std::string_view name);
  static void ReleaseButton(std::string_view name);
  static bool ButtonWentDown(std::string_view name);  // like WentDown; release and press in one call is a fresh press
  static bool ButtonIsDown(std::string_view name);

  static void Reset();
};
