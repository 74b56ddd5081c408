// Rich text broken into lines and placed. Chinese breaks between any two characters but not before closing punctuation
// or after opening punctuation; English breaks between words only, and a word longer than a line breaks where it must.
//
// Tags: <b>, <i> (drawn quiet, not slanted), <size=20>, <color=name>, <color=#rrggbb[aa]>, <a href=target>,
// <link=target> or <link id="target"> for links, <seal=字,color> for a small seal in the line. Tags nest; unknown ones
// are shown as they stand.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"

enum class TextAlign { Left, Center, Right };

struct TextStyle {
  float size = 18;  // in interface pixels
  bool bold = false;
  bool rich = true;   // reads tags
  bool links = true;  // marks links
  Color color = {0, 0, 0, 1};
  TextAlign align = TextAlign::Left;
  float width = 0;                // wraps at this width; 0 never wraps
  float lineSpacing = 1;          // in line heights
  float paragraph = 0;            // more room where the source breaks the line, in line heights
  float spacing = 0;              // between letters, as headings have it
  int maxLines = 0;               // more are cut after a whole sentence, or with "…"; 0 shows all
  Color (*ink)(Color) = nullptr;  // how the colours that tags name are printed; as they are without it
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

class TextLayout {
 public:
  TextLayout() = default;
  TextLayout(std::string_view text, const TextStyle& style);

  // The widest line and the height of all; an empty text is one line high.
  Vec2 Size() const { return size_; }
  int LineCount() const { return static_cast<int>(lines_.size()); }
  // The visible letters without tags, with the line breaks of the source.
  const std::string& Plain() const { return plain_; }

  // Places are relative to the upper left corner of the text, y upward (so they are 0 or below).
  // The link under a point, or -1; its target by number.
  int LinkAt(Vec2 point) const;
  const std::string& LinkTarget(int link) const { return links_.at(static_cast<size_t>(link)); }
  int LinkCount() const { return static_cast<int>(links_.size()); }
  // The middle of a link's first piece: where a finger would tap.
  Vec2 LinkCenter(int link) const;
  // For input fields: the place of the caret before the byte `at` of the plain text, and the byte nearest to a point.
  Rect Caret(size_t at) const;
  size_t ByteAt(Vec2 point) const;

  struct Glyph {
    char32_t character;
    uint32_t at;  // byte in the plain text
    float x, advance;
    float size;
    Color color;
    bool bold;
    int16_t link;  // -1: none
    int16_t seal;  // -1: a letter; else a seal with this colour number
  };
  struct Line {
    float top, height, baseline;  // y of the upper edge (0 or below) and distances from it
    float left, width;
    uint32_t at, end;  // its bytes in the plain text
    std::vector<Glyph> glyphs;
  };
  const std::vector<Line>& Lines() const { return lines_; }
  const Color& SealColor(int number) const { return sealColors_.at(static_cast<size_t>(number)); }

 private:
  std::vector<Line> lines_;
  std::vector<std::string> links_;
  std::vector<Color> sealColors_;
  std::string plain_;
  Vec2 size_;
};
