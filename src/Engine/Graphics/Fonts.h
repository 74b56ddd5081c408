// The shapes of the letters. Measured in parts of their size, so that a layout is the same on every screen, and drawn
// at the size in pixels that a screen needs.
#pragma once
#include <cstdint>
#include <vector>

namespace Fonts {
// Times the size of the text: how far a letter moves the next one, and how far a line reaches above and below its
// baseline. A Chinese character stands in the middle of its line.
float Advance(char32_t c, bool bold);
float Ascent();
float Descent();

// One letter as grey pixels; `left` and `top` lead from its place on the baseline to the upper left pixel, y downward.
struct Drawn {
  int left = 0, top = 0, width = 0, height = 0;
  std::vector<uint8_t> pixels;
};
// `quarter` moves the letter by quarters of a pixel to the right.
Drawn Draw(char32_t c, bool bold, float size, int quarter);
}  // namespace Fonts
