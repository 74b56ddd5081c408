/*
 * Shows the line in the normal style, measures it there, and takes the smaller style only when the
 * line is wider than its box.
 */
#include "UI/Common/FittingText.h"

#include "Engine/UI/Layout.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

void FittingText::Show(TextCtrl& text, const std::string& line) {
  const std::string suffix = "-long";
  auto letters = text.Owner()->Get<Text>();
  std::string style = letters->Style();
  // Back to the normal style first: a short line after a long one regains its size, and the suffix
  // is never added twice.
  if (style.ends_with(suffix)) style.erase(style.size() - suffix.size());
  letters->SetStyle(style);
  text.SetTextRaw(line);
  // Against a width of 0 even a short line would seem too long.
  if (text.Owner()->Size().x <= 0) LayoutGroup::RebuildNow(text.Owner()->Parent());  // it has only just been made
  if (letters->PreferredSize().x > text.Owner()->Size().x) letters->SetStyle(style + suffix);
}
