// What the input system tells about a pointer, a key or a change of selection.
#pragma once
#include "Engine/Core/Geometry.h"

class SceneObject;
class Camera;

// The kinds of events that components can take.
enum class PointerKind : uint8_t {
  Enter,
  Exit,
  Down,
  Up,
  Click,
  InitDrag,
  BeginDrag,
  Drag,
  EndDrag,
  Drop,
  Scroll,
  UpdateSelected,
  Select,
  Deselect,
  Move,
  Submit,
  Cancel
};

constexpr uint32_t Bit(PointerKind kind) { return 1u << static_cast<int>(kind); }

struct PointerData {
  Vec2 position;              // on the screen, in interface pixels from the lower left
  Vec2 delta;                 // since the last event of this pointer
  Vec2 pressPosition;         // where the press began
  Vec2 scroll;                // wheel steps
  Vec2 direction;             // of a Move: (-1, 0), (0, 1) ...
  Weak<SceneObject> pressed;  // the object that took the press
  Weak<SceneObject> dragged;  // who gets the drag; handlers may write it, also to none
  Weak<SceneObject> hit;      // the frontmost object under the pointer
  bool dragging = false;
  int clicks = 1;     // 2 for a double click, 0 for a press by a key
  bool used = false;  // set by who took a wheel step, a move or a cancel for itself: nobody else gets it
};
