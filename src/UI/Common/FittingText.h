// Shows a line in the letters of a text, or in smaller ones when it is too long for them: beside a style "year" the
// theme has "year-long".
#pragma once
#include <string>

class TextCtrl;

namespace FittingText {
void Show(TextCtrl& text, const std::string& line);
}
