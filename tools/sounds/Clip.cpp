/*
 * Mixes sounds into a stereo clip, gives it the echo of a room, brings it to a wanted loudness and
 * writes it as a WAV file of 16-bit samples. Both channels are kept at the same length, since most
 * loops index them together. Add comes first, as AddRoom and Finish work on what has been mixed so
 * far. Finish belongs right before Write, because it keeps samples below the limit and Write does
 * not.
 */
#include "Clip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <stdexcept>
#include <string>

namespace {

// Where even the loudest clip is too quiet to notice the cut.
constexpr float kInaudible = 0.0004f;

// Echoes of a room: eight delays that feed each other, duller with every pass.
class Room {
 public:
  // Each delay loses 60 dB in the given seconds, however often it goes round. If these are 5570
  // samples, the delay of 557 gets 10^-0.3, about 0.5, and ten passes leave a thousandth.
  explicit Room(double seconds) {
    for (size_t i = 0; i < kLengths.size(); ++i) {
      lines_[i].assign(kLengths[i], 0.0f);
      gains_[i] = float(std::pow(10.0, -3.0 * kLengths[i] / (seconds * kRate)));
    }
  }

  // Takes a sample of each channel and gives the echo's.
  std::array<float, 2> Step(float left, float right) {
    std::array<float, 8> out;
    float sum = 0;
    // All eight delays are read before one is written, because each takes back a share of their
    // sum.
    for (size_t i = 0; i < 8; ++i) {
      const float heard = lines_[i][places_[i]];
      dull_[i] += 0.55f * (heard - dull_[i]);
      out[i] = dull_[i] * gains_[i];
      sum += out[i];
    }
    for (size_t i = 0; i < 8; ++i) {
      // Taking off a quarter of the sum mixes the eight without changing their energy: a lone 1
      // becomes 0.75 and seven times -0.25, whose squares add up to 1. So the gains and the
      // dulling alone decide how the echo dies.
      lines_[i][places_[i]] = out[i] - 0.25f * sum + (i % 2 ? right : left);
      if (++places_[i] == lines_[i].size()) places_[i] = 0;
    }
    return {out[0] - out[2] + out[4] - out[6], out[1] - out[3] + out[5] - out[7]};
  }

 private:
  // In samples, and all prime, so that the echoes seldom fall together.
  static constexpr std::array<int, 8> kLengths{557, 661, 769, 877, 997, 1109, 1249, 1447};

  std::array<Samples, 8> lines_;
  std::array<size_t, 8> places_{};
  std::array<float, 8> gains_{}, dull_{};
};

// Leaves quiet samples alone and bends loud ones, so that none reaches the limit.
float Soften(float sample) {
  // The result stays within 0.6 + 0.35 = 0.95, and the curve leaves the knee without a bend: 0.95
  // becomes about 0.87.
  constexpr float kKnee = 0.6f, kRest = 0.35f;
  const float size = std::abs(sample);
  return size <= kKnee ? sample : std::copysign(kKnee + kRest * std::tanh((size - kKnee) / kRest), sample);
}

// Lowest byte first, as WAV wants it on any machine.
void Put(std::string& bytes, uint32_t value, int count) {
  for (int i = 0; i < count; ++i) bytes += char(value >> (8 * i));
}

}  // namespace

void Clip::Add(const Samples& sound, double second, double loudness, double pan) {
  const size_t start = size_t(std::lround(std::max(0.0, second) * kRate));
  if (left_.size() < start + sound.size()) {
    left_.resize(start + sound.size());
    right_.resize(start + sound.size());
  }
  // Turns a pan of -1 to 1 into a quarter circle, so the power stays the same on the way across;
  // in the middle each side gets about 0.71.
  const double angle = (pan + 1) * std::numbers::pi / 4;
  const float toLeft = float(loudness * std::cos(angle)), toRight = float(loudness * std::sin(angle));
  for (size_t i = 0; i < sound.size(); ++i) {
    left_[start + i] += toLeft * sound[i];
    right_[start + i] += toRight * sound[i];
  }
}

void Clip::FadeOut(double from, double seconds) {
  const size_t start = size_t(from * kRate), length = size_t(seconds * kRate);
  for (Samples* channel : {&left_, &right_}) {
    // The clip also ends where the fade does; a shorter one is not lengthened.
    channel->resize(std::min(channel->size(), start + length));
    for (size_t i = start; i < channel->size(); ++i)
      (*channel)[i] *= float(0.5 + 0.5 * std::cos(std::numbers::pi * double(i - start) / double(length)));
  }
}

void Clip::AddRoom(double amount, double seconds) {
  constexpr size_t kFirstEcho = size_t(0.012 * kRate);
  const size_t dry = left_.size();
  left_.resize(dry + size_t(seconds * kRate));
  right_.resize(left_.size());
  Room room(seconds);
  // The echo is fed from copies. Read from the channels themselves, what was just added would
  // enter the room again.
  const Samples left = left_, right = right_;
  for (size_t i = kFirstEcho; i < left.size(); ++i) {
    const auto echo = room.Step(left[i - kFirstEcho], right[i - kFirstEcho]);
    left_[i] += float(amount) * echo[0];
    right_[i] += float(amount) * echo[1];
  }
}

double Clip::LoudestStretch(double seconds) const {
  const size_t length = std::min(left_.size(), size_t(seconds * kRate));
  double sum = 0, loudest = 0;
  for (size_t i = 0; i < left_.size(); ++i) {
    sum += left_[i] * left_[i] + right_[i] * right_[i];
    // Drops the sample that leaves the stretch, so the sum is had in one pass.
    if (i >= length) sum -= left_[i - length] * left_[i - length] + right_[i - length] * right_[i - length];
    loudest = std::max(loudest, sum);
  }
  return std::sqrt(loudest / (2.0 * double(length)));
}

void Clip::Finish(double level, double stretch) {
  // The level is in decibels: -20 asks for 0.1, so a loudest stretch of 0.05 is doubled.
  const float gain = float(std::pow(10.0, level / 20) / LoudestStretch(stretch));
  for (Samples* channel : {&left_, &right_})
    for (float& sample : *channel) sample = Soften(gain * sample);

  size_t end = left_.size();
  while (end > 0 && std::max(std::abs(left_[end - 1]), std::abs(right_[end - 1])) < kInaudible) --end;
  left_.resize(end);
  right_.resize(end);
  // At most a quarter of what is left: a clip of 0.4 s fades for 0.1 s.
  const double fade = std::min(0.2, double(end) / kRate / 4);
  FadeOut(double(end) / kRate - fade, fade);
}

void Clip::Write(const std::filesystem::path& file) const {
  constexpr int kChannels = 2, kBytes = 2;
  const uint32_t size = uint32_t(left_.size() * kChannels * kBytes);
  std::string bytes;
  bytes.reserve(44 + size);
  bytes += "RIFF";
  // Counts what follows this field: the 44 bytes of header less the first 8, and the samples.
  Put(bytes, 36 + size, 4);
  bytes += "WAVEfmt ";
  Put(bytes, 16, 4);
  Put(bytes, 1, 2);  // plain samples
  Put(bytes, kChannels, 2);
  Put(bytes, kRate, 4);
  Put(bytes, kRate * kChannels * kBytes, 4);
  Put(bytes, kChannels * kBytes, 2);
  Put(bytes, 8 * kBytes, 2);
  bytes += "data";
  Put(bytes, size, 4);
  for (size_t i = 0; i < left_.size(); ++i)
    for (const float sample : {left_[i], right_[i]}) Put(bytes, uint32_t(std::lround(sample * 32767)), kBytes);

  std::ofstream out(file, std::ios::binary);
  out.write(bytes.data(), std::streamsize(bytes.size()));
  // Closed before the check, so that a failure to write out the last bytes is noticed too.
  out.close();
  if (!out) throw std::runtime_error("cannot write " + file.string());
}
