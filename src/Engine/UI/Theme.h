// Colours, boxes, texts and measures of the interface, from Resources/Theme.json: the one place where the look is decided.
#pragma once
#include "Engine/Graphics/Painter.h"

namespace Theme {
void Load();  // at the first use by itself
const BoxStyle& Box(const std::string& name);
struct Letters {
  float size = 18;
  bool bold = false;
  Color color;
};
const Letters& Text(const std::string& name);
float Measure(const std::string& name);
// The colours that code and data name for a dark screen (white, lime, pure red) as inks that read on paper. Others stay.
Color OnPaper(Color color);
}  // namespace Theme
