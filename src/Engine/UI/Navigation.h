// Where the keyboard's selection goes next. Only what a pointer could reach takes part, so a window covers what lies
// below it; what has scrolled out of its list can be reached and is scrolled into sight. Every stop shows that it is
// selected: a control whose style has no look for that is passed over, such as one that only covers the screen.
#pragma once
#include "Engine/Core/Geometry.h"

class ScrollView;
class SceneObject;

namespace Navigation {
bool Go(Vec2 direction);   // to the nearest control in that direction
bool Step(bool backward);  // to the next one in reading order, from the last to the first
// Leads the selection into what has just opened (Canvas::Keys), and back to where it was once that is gone. True when
// it has moved. Runs in every frame while the keyboard leads, else before the first key.
bool Attend();
void Remember(SceneObject& selected);
// The view that the page keys move: around the selection, else under the pointer, else the first in front.
Found<ScrollView> ScrollViewForKeys();
}  // namespace Navigation
