// Colours, boxes, texts and measures of the interface, from Resources/Theme.json: the one place where the look is
// decided.
#pragma once
#include "Engine/Graphics/Painter.h"

namespace Theme {
void Load();  // at the first use by itself; templates that name colours need it before

// A style may have faces for the states of a control ("button-pressed", "tab-on-hovered"). Where one is missing the
// plainer style serves.
const BoxStyle& Box(std::string_view name, std::string_view face = "");

struct Letters {
  float size = 18;
  bool bold = false;
  float spacing = 0;  // between letters
  float lineSpacing = 1;
  float paragraph = 0;
  Color color;
};
const Letters& Text(std::string_view name, std::string_view face = "");

// Lengths that templates name instead of numbers ("inside", "gap"); none when the name is unknown.
const float* Measure(std::string_view name);

// The colours that code and data name for a dark screen (white, lime, pure red) as inks that read on paper. Others
// stay.
Color OnPaper(Color color);
// Pictures take colours as they are; the name "white", an ink for texts, leaves them untinted.
Color OnPicture(Color color);
}  // namespace Theme
