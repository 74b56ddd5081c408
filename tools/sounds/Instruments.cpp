#include "Instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace {

constexpr double kTurn = 2 * std::numbers::pi;

// Noise that is the same on every machine.
class Noise {
 public:
  explicit Noise(unsigned seed) : state_(seed * 2654435761u + 1) {}

  // From -1 to 1.
  float Next() {
    state_ ^= state_ << 13;
    state_ ^= state_ >> 17;
    state_ ^= state_ << 5;
    return float(int32_t(state_)) / 2147483648.0f;
  }

 private:
  uint32_t state_;
};

// What a string is made of and how it is touched. The times say how long a partial takes to fade by 60 decibels.
struct StringKind {
  double ring;        // at 200 Hz
  double brightRing;  // at 2500 Hz
  double touch;       // seconds that the finger needs to let go: longer is softer
  double place;       // where it is plucked, as a part of the length
};

constexpr double kBright = 2500;

// The loss that a wave takes on its way along the string and back: a one-pole low-pass and a gain.
struct Loss {
  double pole, gain;

  static double Size(double pole, double pitch) {
    const double w = kTurn * pitch / kRate;
    return (1 - pole) / std::sqrt(1 - 2 * pole * std::cos(w) + pole * pole);
  }

  // The loss with which a string of this pitch rings as long as asked at the two ends of its range.
  static Loss For(double pitch, double ring, double brightRing) {
    const double wanted = std::pow(10.0, -3 / pitch * (1 / brightRing - 1 / ring));
    double low = 0, high = 0.95;
    for (int i = 0; i < 30; ++i) {
      const double middle = (low + high) / 2;
      (Size(middle, std::max(kBright, 2 * pitch)) / Size(middle, pitch) > wanted ? low : high) = middle;
    }
    return {low, std::min(0.99995, std::pow(10.0, -3 / (pitch * ring)) / Size(low, pitch))};
  }

  // Samples by which the low-pass delays the string's pitch.
  double Delay(double pitch) const {
    const double w = kTurn * pitch / kRate;
    return std::atan2(pole * std::sin(w), 1 - pole * std::cos(w)) / w;
  }
};

// The pitch at a moment, as a part of the tone's own: drawn from its start, then rocked a little.
double Bend(const Tone& tone, double second) {
  constexpr double kSlide = 0.16, kRockAfter = 0.45, kRocksASecond = 4.6, kDepth = 0.0045;
  double bend = 1;
  if (second < kSlide && tone.slideFrom != 1) {
    const double way = 0.5 - 0.5 * std::cos(std::numbers::pi * second / kSlide);
    bend = tone.slideFrom + (1 - tone.slideFrom) * way;
  }
  if (tone.vibrato && second > kRockAfter) {
    const double since = second - kRockAfter;
    bend *= 1 + kDepth * std::min(1.0, since / 0.4) * std::exp(-since / 1.2) * std::sin(kTurn * kRocksASecond * since);
  }
  return bend;
}

// Sends the finger's push round the string and adds what is heard.
void Vibrate(Samples& out, const Samples& push, const Tone& tone, double detune, double ring, double brightRing) {
  constexpr size_t kSize = 1024, kMask = kSize - 1, kStep = 4;
  std::array<float, kSize> line{};
  const double pitch = tone.pitch * detune;
  const Loss loss = Loss::For(pitch, ring, brightRing);
  const double delay = loss.Delay(pitch);
  const float pass = float(1 - loss.pole), gain = float(loss.gain);
  const bool bends = tone.vibrato || tone.slideFrom != 1;
  float dull = 0;
  size_t whole = 0;
  std::array<float, 4> weight{};  // of the four samples round the place that is read
  for (size_t i = 0; i < out.size(); ++i) {
    if (i == 0 || (bends && i % kStep == 0)) {
      const double period = kRate / (pitch * Bend(tone, double(i) / kRate)) - delay;
      whole = size_t(period);
      const float d = float(period - double(whole));
      weight = {-d * (d - 1) * (d - 2) / 6, (d + 1) * (d - 1) * (d - 2) / 2, -(d + 1) * d * (d - 2) / 2,
                (d + 1) * d * (d - 1) / 6};
    }
    const size_t at = i + kSize - whole;
    const float heard = weight[0] * line[(at + 1) & kMask] + weight[1] * line[at & kMask] +
                        weight[2] * line[(at - 1) & kMask] + weight[3] * line[(at - 2) & kMask];
    dull += pass * (heard - dull);
    const float now = gain * dull + (i < push.size() ? push[i] : 0.0f);
    line[i & kMask] = now;
    out[i] += now;
  }
}

void FadeOut(Samples& sound, double seconds) {
  const size_t fade = std::min(sound.size(), size_t(seconds * kRate));
  for (size_t i = 0; i < fade; ++i)
    sound[sound.size() - 1 - i] *= float(0.5 - 0.5 * std::cos(std::numbers::pi * double(i) / double(fade)));
}

Samples Pluck(const Tone& tone, const StringKind& kind) {
  constexpr double kRelease = 0.18;
  const double ring = kind.ring * std::pow(200 / tone.pitch, 0.5);
  Samples sound(size_t((std::min(tone.seconds, ring) + kRelease) * kRate));

  // A soft push at the plucked place runs both ways and comes back reversed from the near end.
  const double period = kRate / tone.pitch;
  const double width = kind.touch * kRate + 0.04 * period, back = kind.place * period;
  const double strength = 1 / std::sqrt(0.75 * width / period);
  Samples push(size_t(width + back) + 2);
  const auto wave = [&](double at) { return at <= 0 || at >= width ? 0.0 : 0.5 - 0.5 * std::cos(kTurn * at / width); };
  for (size_t i = 0; i < push.size(); ++i) push[i] = float(strength * (wave(double(i)) - wave(double(i) - back)));

  // A string swings across the board and along it, at not quite the same pitch; across, it tires sooner.
  Samples along(sound.size());
  Vibrate(sound, push, tone, 1, ring * 0.6, kind.brightRing);
  Vibrate(along, push, tone, 1.0006, ring, kind.brightRing);
  for (size_t i = 0; i < sound.size(); ++i) sound[i] = 0.6f * sound[i] + 0.4f * along[i];
  FadeOut(sound, kRelease);
  return sound;
}

// One way in which a struck body swings.
struct Swing {
  double ratio, loudness, seconds;
};

Samples Strike(double pitch, double softness, std::initializer_list<Swing> swings) {
  double longest = 0;
  for (const Swing& swing : swings) longest = std::max(longest, swing.seconds);
  Samples sound(size_t(longest * kRate));
  for (const Swing& swing : swings) {
    for (size_t i = 0; i < sound.size(); ++i) {
      const double t = double(i) / kRate;
      const double push = t < softness ? 0.5 - 0.5 * std::cos(std::numbers::pi * t / softness) : 1;
      sound[i] +=
          float(push * swing.loudness * std::exp(-6.9 * t / swing.seconds) * std::sin(kTurn * pitch * swing.ratio * t));
    }
  }
  FadeOut(sound, 0.1 * longest);
  return sound;
}

}  // namespace

Samples SilkString(const Tone& tone) { return Pluck(tone, {6.5, 0.9, 0.0004, 0.17}); }

Samples ShortString(const Tone& tone) { return Pluck(tone, {4.2, 0.8, 0.00025, 0.13}); }

Samples Harmonic(const Tone& tone) { return Pluck(tone, {5.5, 0.6, 0.0004, 0.31}); }

Samples Wood(const Tone& tone) {
  return Strike(tone.pitch, 0.0015, {{1, 1, 0.11}, {1.51, 0.45, 0.07}, {2.76, 0.3, 0.045}, {4.1, 0.12, 0.025}});
}

Samples Drum(const Tone& tone) {
  return Strike(tone.pitch, 0.004, {{1, 1, 0.6}, {1.59, 0.5, 0.3}, {2.14, 0.3, 0.2}, {2.92, 0.15, 0.1}});
}

Samples Drop(const Tone& tone) {
  // The bubble that the drop leaves shrinks, so its voice climbs.
  Samples sound(size_t(0.22 * kRate));
  double turn = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    const double t = double(i) / kRate;
    turn += tone.pitch * (1 + 0.5 * (1 - std::exp(-t / 0.05))) / kRate;
    sound[i] = float((1 - std::exp(-t / 0.004)) * std::exp(-t / 0.032) * std::sin(kTurn * turn));
  }
  FadeOut(sound, 0.05);
  return sound;
}

Samples Paper(const Tone& tone) {
  Noise noise(tone.grain);
  Samples sound(size_t(tone.seconds * kRate));
  float low = 0, band = 0, crease = 0, soft = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    const double way = double(i) / double(sound.size());
    // The fibres give way in small jerks, most of them while the sheet is bent furthest.
    if (noise.Next() > 0.988f) crease = 0.5f + 0.5f * std::abs(noise.Next());
    crease *= 0.993f;
    const double swell = std::pow(std::sin(std::numbers::pi * std::pow(way, 0.7)), 2);
    const float tune = float(2 * std::sin(std::numbers::pi * tone.pitch * (0.7 + 0.6 * way) / kRate));
    low += tune * band;
    band += tune * (noise.Next() - low - 1.1f * band);
    soft += 0.3f * ((0.2f + 0.8f * crease) * band - soft);
    sound[i] = float(swell) * soft;
  }
  return sound;
}

void AddBody(Samples& sound) {
  // The wave runs about in the box before it comes out, which rounds the sharp edge of every pluck.
  for (const size_t way : {size_t(19), size_t(43), size_t(71)}) {
    constexpr float kBack = 0.5f;
    Samples inside(sound.size());
    for (size_t i = 0; i < sound.size(); ++i) {
      const float late = i < way ? 0.0f : inside[i - way];
      inside[i] = sound[i] + kBack * late;
      sound[i] = late - kBack * inside[i];
    }
  }

  struct Mode {
    double pitch, width;
    float loudness;
  };
  const Samples dry = sound;
  for (const Mode& mode : {Mode{118, 22, 0.5f}, {214, 30, 0.45f}, {367, 45, 0.35f}, {590, 80, 0.25f}}) {
    const double radius = std::exp(-std::numbers::pi * mode.width / kRate);
    const float back1 = float(2 * radius * std::cos(kTurn * mode.pitch / kRate)), back2 = float(-radius * radius);
    const float in = mode.loudness * float(1 - radius * radius) / 2;
    float last = 0, before = 0;
    for (size_t i = 0; i < dry.size(); ++i) {
      const float now = in * (dry[i] - (i > 1 ? dry[i - 2] : 0.0f)) + back1 * last + back2 * before;
      before = last;
      last = now;
      sound[i] += now;
    }
  }
}
