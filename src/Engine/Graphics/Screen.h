// The window, or a picture in memory that stands for it. One interface pixel is what 1280 x 720 fits into the window; a
// window of another shape shows more, never less.
#pragma once
#include <functional>
#include <string>

#include "Engine/Graphics/Painter.h"

namespace Screen {
constexpr Vec2 kDesign{1280, 720};

// Opens the window; false with the reason in the log. `visible` false draws into memory only.
bool Open(const std::string& title, bool visible);
void Close();
bool IsOpen();
bool Visible();

Vec2 Size();                         // in interface pixels
Vec2 PixelSize();                    // in screen pixels
float Scale();                       // screen pixels in one interface pixel
float Dpi();                         // of interface pixels; never 0
Vec2 FromWindow(float x, float y);   // a point of the window (y down) in interface pixels (y up)
void Resize(int width, int height);  // of the picture in memory, for tests
void Resized();                      // the window has another size now

// Draws one picture with the painter and shows it.
void Draw(const std::function<void(Painter&)>& draw, Color background);
// The last picture as a PNG file; false when it cannot be written.
bool Save(const std::string& path);

// A message of the system's own, for when the program's windows cannot be relied on. Waits until it is read.
void Tell(const std::string& text);

void SetCursor(bool hand);
void StartTextInput(const Rect& caret);  // where the system's input method puts its list
void StopTextInput();
std::string Clipboard();
void SetClipboard(const std::string& text);
}  // namespace Screen
