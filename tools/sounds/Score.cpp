/*
 * Turns a written piece into a stereo clip. Play first reads the voices into notes placed by beat,
 * then builds one clock for them to share, which needs the length of the piece to know where the
 * slowing at the end begins. Voice by voice, the instrument sounds the notes, which are laid into
 * one track, given the resonance of the body and mixed into the clip. Room and level are left to
 * the caller.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <sstream>
#include <stdexcept>
#include <string>

namespace {

constexpr int kBarsInPhrase = 4;

struct Note {
  double start, beats;
  std::vector<double> pitches;  // none: silence
  bool drawn;
};

[[noreturn]] void Refuse(const std::string& why, const std::string& where) {
  throw std::runtime_error("score: " + why + " at \"" + where + "\"");
}

// Reads one pitch off the front of a word.
double ReadPitch(std::string_view& word, double one) {
  constexpr double kSemitones[] = {0, 2, 4, 5, 7, 9, 11};
  if (word.empty() || word[0] < '1' || word[0] > '7') Refuse("no step of the scale", std::string(word));
  double semitones = kSemitones[word[0] - '1'];
  word.remove_prefix(1);
  // What is taken off here leaves a + or the length marks at the front for the caller. 5,, gives 7
  // - 24 = -17 semitones, about 0.375 times the pitch of step 1.
  for (; !word.empty() && (word[0] == ',' || word[0] == '\''); word.remove_prefix(1))
    semitones += word[0] == ',' ? -12 : 12;
  return one * std::pow(2.0, semitones / 12);
}

// Gets what is left of a word after its pitches, so 5,_ passes and 5_, is refused. Marks multiply:
// _. makes 0.5 * 1.5 = 0.75 beats.
double ReadBeats(std::string_view marks) {
  double beats = 1;
  for (const char mark : marks) {
    if (mark != '_' && mark != '.') Refuse("unknown mark", std::string(marks));
    beats *= mark == '_' ? 0.5 : 1.5;
  }
  return beats;
}

std::vector<Note> Read(std::string_view score, const Piece& piece) {
  std::vector<Note> notes;
  std::istringstream words{std::string(score)};
  double beat = 0;
  int bars = 0;
  for (std::string text; words >> text;) {
    if (text == "|") {
      // Halves and their multiples are exact in a double, so the comparison needs no tolerance. A
      // last bar without a closing | is not checked here and may be short.
      if (beat != ++bars * piece.beatsInBar) Refuse("bar " + std::to_string(bars) + " is not full", std::string(score));
      continue;
    }
    if (text == "-") {
      if (notes.empty()) Refuse("nothing to go on with", std::string(score));
      // Also reaches back over a bar line, since | adds no note; after a 0 it lengthens the
      // silence.
      notes.back().beats += 1;
      beat += 1;
      continue;
    }
    std::string_view word = text;
    // The slash stands once before joined notes and draws all of them.
    Note note{beat, 0, {}, word[0] == '/'};
    if (note.drawn) word.remove_prefix(1);
    if (word.starts_with('0')) {
      word.remove_prefix(1);
    } else {
      note.pitches.push_back(ReadPitch(word, piece.one));
      while (word.starts_with('+')) {
        word.remove_prefix(1);
        note.pitches.push_back(ReadPitch(word, piece.one));
      }
    }
    note.beats = ReadBeats(word);
    beat += note.beats;
    notes.push_back(note);
  }
  return notes;
}

// When each beat comes. Phrases slow down a little towards their end, the last bar more.
class Time {
 public:
  // Entry n is the second at which beat n starts; one more marks the end. With 16 beats in bars of
  // four, beat 15 has breath 0.75 and last 1, so it takes 1 + 0.06 + 0.2 = 1.26 times its plain
  // length.
  Time(const Piece& piece, int beats) : seconds_{0} {
    const int phrase = kBarsInPhrase * piece.beatsInBar;
    for (int beat = 0; beat < beats; ++beat) {
      const double breath = std::max(0.0, double(beat % phrase + piece.beatsInBar - phrase) / piece.beatsInBar);
      const double last = std::max(0.0, double(beat + piece.beatsInBar - beats + 1) / piece.beatsInBar);
      seconds_.push_back(seconds_.back() + 60 / piece.beatsAMinute * (1 + 0.08 * breath + 0.2 * last));
    }
  }

  double At(double beat) const {
    // The end of the piece is read as the far edge of the last beat: with 6 beats, At(6) starts
    // from entry 5 and goes one whole beat on. This needs at least one beat.
    const size_t whole = std::min(size_t(beat), seconds_.size() - 2);
    return seconds_[whole] + (beat - double(whole)) * (seconds_[whole + 1] - seconds_[whole]);
  }

 private:
  std::vector<double> seconds_;
};

// How strongly a note is played for its place in the bar and in the phrase.
double Weight(double beat, const Piece& piece) {
  const double inBar = std::fmod(beat, piece.beatsInBar);
  const double phrase = kBarsInPhrase * piece.beatsInBar;
  const double accent = inBar == 0 ? 1 : inBar != std::floor(inBar) ? 0.76 : inBar == 2 ? 0.9 : 0.83;
  // The swell peaks in the middle of a phrase: in bars of four, beat 0 weighs 0.82 and beat 8
  // weighs 1.
  return accent * (0.82 + 0.18 * std::sin(std::numbers::pi * std::fmod(beat, phrase) / phrase));
}

// Small irregularities of a hand, from -1 to 1 and always the same for a note.
double Waver(size_t note, size_t voice) { return std::sin(double(note) * 12.9898 + double(voice) * 78.233); }

}  // namespace

Clip Play(const Piece& piece) {
  constexpr double kLastBeats = 2.5;  // after the last bar, until all strings are still
  constexpr double kStrum = 0.045, kOverlap = 0.12, kDrawnFrom = 0.8909;  // a whole step below
  std::vector<std::vector<Note>> parts;
  for (const Voice& voice : piece.voices) parts.push_back(Read(voice.score, piece));
  const double beats = parts[0].back().start + parts[0].back().beats;
  const Time time(piece, int(std::ceil(beats)));

  Clip clip;
  for (size_t part = 0; part < parts.size(); ++part) {
    const std::vector<Note>& notes = parts[part];
    const Voice& voice = piece.voices[part];
    if (notes.back().start + notes.back().beats != beats) Refuse("voices end apart", std::string(voice.score));

    Samples sound;
    for (size_t i = 0; i < notes.size(); ++i) {
      const Note& note = notes[i];
      // Strings ring on through the silence after them, until they are needed again.
      size_t next = i + 1;
      while (next < notes.size() && notes[next].pitches.empty()) ++next;
      const double start = time.At(note.start) + 0.005 * Waver(i, part);
      // The last note gets more time than a string rings, so it dies away by itself or in the fade
      // below.
      const double rings = next < notes.size() ? time.At(notes[next].start) - start + kOverlap : 30;
      for (size_t string = 0; string < note.pitches.size(); ++string) {
        const Samples tone = voice.instrument({.pitch = note.pitches[string],
                                               .seconds = rings,
                                               .slideFrom = note.drawn ? kDrawnFrom : 1,
                                               .vibrato = note.beats >= 2,
                                               .grain = unsigned(i + 1)});
        // Waver can put a first note just before 0, which must not reach the unsigned index.
        const size_t at = size_t((std::max(0.0, start) + kStrum * double(string)) * kRate);
        // Dividing by the root keeps a chord about as strong as a single note: three strings sound
        // at 0.58 each.
        const float loudness =
            float(Weight(note.start, piece) * (1 + 0.05 * Waver(i + 7, part)) / std::sqrt(double(note.pitches.size())));
        if (sound.size() < at + tone.size()) sound.resize(at + tone.size());
        for (size_t k = 0; k < tone.size(); ++k) sound[at + k] += loudness * tone[k];
      }
    }
    // Once for the whole voice, so that the body's resonance carries on from note to note.
    AddBody(sound);
    clip.Add(sound, 0, voice.loudness, voice.pan);
  }
  clip.FadeOut(time.At(beats), kLastBeats * 60 / piece.beatsAMinute);
  return clip;
}
