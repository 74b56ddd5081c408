// Whether a text that comes from elsewhere is UTF-8 throughout.
#pragma once
#include <cstring>

#include "Engine/Core/Texts.h"

// Where the first damaged character begins; the length of the text when there is none. Whole records pass here, most of
// them plain letters.
inline size_t SoundLength(std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    uint64_t eight = 0x80;
    if (at + 8 <= text.size()) memcpy(&eight, text.data() + at, 8);
    if ((eight & 0x8080808080808080) == 0) {
      at += 8;
    } else if (static_cast<int8_t>(text[at]) >= 0) {
      ++at;
    } else {
      size_t from = at;
      if (NextChar(text, at) == 0xFFFD && text.substr(from, at - from) != "\uFFFD") return from;
    }
  }
  return text.size();
}
