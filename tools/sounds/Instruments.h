#pragma once

#include "Clip.h"

// One sound of an instrument. What a field means to strings is said here; the others take what suits them.
struct Tone {
  double pitch = 220;    // in Hz
  double seconds = 2;    // until the finger stops it; it also fades by itself
  double slideFrom = 1;  // the pitch it is drawn up or down from, as a part of its own
  bool vibrato = false;  // the left hand rocks once the tone stands
  unsigned grain = 1;    // chance, for what is never twice the same
};

// An instrument turns a tone into sound, about equally loud at every pitch.
using Instrument = Samples (*)(const Tone&);

Samples SilkString(const Tone&);   // long and dark, plucked with the flesh of the finger
Samples ShortString(const Tone&);  // brighter and soon over, plucked with the nail
Samples Harmonic(const Tone&);     // a string barely touched: a small clear bell
Samples Wood(const Tone&);         // a hollow block, tapped
Samples Drum(const Tone&);         // a low skin under the flat hand
Samples Drop(const Tone&);         // water falling into water
Samples Paper(const Tone&);        // a sheet turned, as long as the tone; a higher pitch is thinner paper

// Lets a sound of strings resound in the wooden box below them.
void AddBody(Samples& sound);
