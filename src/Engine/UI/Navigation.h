// Where the keyboard's selection goes next. Only what a pointer could reach takes part, so a window covers what lies
// below it; what has scrolled out of its list can be reached and is scrolled into sight.
#pragma once
#include "Engine/Core/Geometry.h"

class ScrollView;

namespace Navigation {
bool Go(Vec2 direction);   // to the nearest control in that direction
bool Step(bool backward);  // to the next one in reading order, from the last to the first
// The view that the page keys move: around the selection, else under the pointer, else the first in front.
Found<ScrollView> ScrollViewForKeys();
}  // namespace Navigation
