#pragma once

#include <string_view>
#include <vector>

#include "Instruments.h"

// One player's part, written in numbered notation:
//
//     1 to 7   steps of the scale; after it , and ' lower and raise by an octave each
//     0        silence                              -   the note before goes on for another beat
//     _        half a beat (__ a quarter)           .   half as long again
//     /        before a note: drawn up into it      +   joins notes that are struck almost together
//     |        the end of a bar; each is counted
struct Voice {
  Instrument instrument;
  double loudness;
  double pan;
  std::string_view score;
};

struct Piece {
  double one;  // pitch of step 1 in Hz
  double beatsAMinute;
  int beatsInBar;
  std::vector<Voice> voices;
};

// Plays a piece as people would: the first beat weighs more, phrases of four bars breathe, the end takes its time.
// Throws when a bar is not full or the voices do not end together.
Clip Play(const Piece&);
