#pragma once

#include <filesystem>
#include <vector>

// Samples a second of everything that is made here: half of what sound cards run at. Strings, wood and water hold
// nothing above the 12000 Hz that it can carry.
inline constexpr int kRate = 24000;

// One channel of sound, as an instrument returns it.
using Samples = std::vector<float>;

// A stereo sound under work: instruments are mixed in, a room is added, the whole is levelled and written.
class Clip {
 public:
  // Mixes a sound in; pan runs from -1 (left) to 1 (right).
  void Add(const Samples& sound, double second, double loudness = 1, double pan = 0);

  // Fades the clip out from a moment on, over so many seconds, and ends it there.
  void FadeOut(double from, double seconds);

  // Lets the clip sound in a room of wood and paper walls, whose echo takes so many seconds to die away.
  void AddRoom(double amount, double seconds);

  // Brings the loudest stretch of so many seconds to a level in decibels (0 is a full square wave), softens what still
  // stands out, and cuts the clip where its end can no longer be heard.
  void Finish(double level, double stretch);

  // Writes a WAV file of 16 bits; throws when that fails.
  void Write(const std::filesystem::path& file) const;

 private:
  double LoudestStretch(double seconds) const;

  Samples left_, right_;
};
