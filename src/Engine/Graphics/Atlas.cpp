/*
 * Packs letters, rounded boxes, outlines and shadows into one texture, each made once and then
 * found again by a key. A request builds its key and goes to Find, which on a miss has the pixels
 * made, lets Add place and upload them, and remembers the piece. When there is no room the request
 * returns false, and only Clear makes space again. Clear also has to run before the first piece,
 * as it creates the texture, and it makes pieces handed out earlier invalid.
 */
#include "Engine/Graphics/Atlas.h"

#include <SDL.h>

#include "Engine/Graphics/Fonts.h"

namespace {
constexpr int kSmallest = 1024, kLargest = 4096, kGap = 1;
constexpr int kWhite = 3;  // white pixels in the first corner; the middle one is drawn from

enum Kind : uint64_t { kLetter, kInside, kOutline, kShadow };
// Sizes go into keys in steps of 1/16 pixel within 16 bits: 13.5 becomes 216.
uint64_t Sixteenths(float pixels) { return static_cast<uint64_t>(std::lround(pixels * 16)) & 0xFFFF; }

// How far a pixel of a square lies outside the rounded square in its middle, `inset` from its border.
float Outside(int x, int y, int side, float inset, float radius) {
  // The result is a signed distance from the pixel's centre to the edge: negative inside, 0 on the
  // edge, positive outside.
  float half = static_cast<float>(side) / 2;
  float dx = std::abs(static_cast<float>(x) + 0.5f - half) - (half - inset - radius);
  float dy = std::abs(static_cast<float>(y) + 0.5f - half) - (half - inset - radius);
  return std::hypot(std::max(dx, 0.f), std::max(dy, 0.f)) + std::min(std::max(dx, dy), 0.f) - radius;
}
// The edge is blurred over one pixel: a centre on the edge gives 0.5, half a pixel further in 1,
// half a pixel further out 0.
float Covered(float outside) { return std::clamp(0.5f - outside, 0.f, 1.f); }

// The pixels of a square, each made by `shade` from its place.
template <class Shade>
std::vector<uint8_t> Square(int side, Shade shade) {
  std::vector<uint8_t> pixels;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) pixels.push_back(static_cast<uint8_t>(std::lround(255 * shade(x, y))));
  return pixels;
}
}  // namespace

Atlas::~Atlas() {
  if (texture_) SDL_DestroyTexture(texture_);
}

void Atlas::Clear(bool grow) {
  pieces_.clear();
  // The first shelf starts behind the white corner and its gap, so no piece can overwrite it.
  shelves_.assign(1, {0, kWhite, kWhite + kGap});
  // Growing doubles the side up to 4096; at that size the texture is only emptied.
  if (!texture_ || (grow && side_ < kLargest)) {
    if (texture_) SDL_DestroyTexture(texture_);
    side_ = std::max(kSmallest, side_ * 2);
    texture_ = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, side_, side_);
    SDL_SetTextureBlendMode(texture_, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture_, SDL_ScaleModeLinear);
  }
  // Empty pixels are transparent white, not black, so that linear filtering does not darken the
  // edges of pieces.
  std::vector<uint32_t> pixels(static_cast<size_t>(side_ * side_), 0x00FFFFFF);
  for (int i = 0; i < kWhite * kWhite; ++i) pixels[static_cast<size_t>(i / kWhite * side_ + i % kWhite)] = 0xFFFFFFFF;
  SDL_UpdateTexture(texture_, nullptr, pixels.data(), side_ * 4);
}

bool Atlas::Add(Piece& piece, std::span<const uint8_t> coverage) {
  if (piece.width == 0) return true;
  auto fits = [&](const Shelf& s) {
    // A piece may waste at most a quarter of the shelf's height: a shelf 20 high takes pieces from
    // 15 to 20.
    return piece.height <= s.height && piece.height * 4 >= s.height * 3 && s.used + piece.width <= side_;
  };
  auto shelf = std::find_if(shelves_.begin(), shelves_.end(), fits);
  if (shelf == shelves_.end()) {
    const int y = shelves_.back().y + shelves_.back().height + kGap;
    if (y + piece.height > side_ || piece.width > side_) return false;
    shelf = shelves_.insert(shelves_.end(), {y, piece.height, 0});
  }
  piece.x = shelf->used;
  piece.y = shelf->y;
  shelf->used += piece.width + kGap;

  std::vector<uint32_t> pixels;
  for (uint8_t c : coverage) pixels.push_back(static_cast<uint32_t>(c) << 24 | 0xFFFFFF);
  SDL_Rect to{piece.x, piece.y, piece.width, piece.height};
  SDL_UpdateTexture(texture_, &to, pixels.data(), piece.width * 4);
  return true;
}

template <class Make>
bool Atlas::Find(uint64_t key, Piece& to, Make make) {
  if (auto it = pieces_.find(key); it != pieces_.end()) return to = it->second, true;
  // `make` also writes the size into `to`, which Add needs, so it has to run first. A piece that
  // finds no room is not remembered.
  std::vector<uint8_t> pixels = make();
  if (!Add(to, pixels)) return false;
  pieces_.emplace(key, to);
  return true;
}

bool Atlas::Letter(char32_t c, bool bold, float size, int quarter, Piece& to) {
  // The kind takes bits 0 and 1, the size 2 to 17, the quarter 18 and 19, bold 20 and the letter
  // the rest. A quarter above 3 would spill into bold.
  uint64_t key = kLetter | Sixteenths(size) << 2 | static_cast<uint64_t>(quarter) << 18 |
                 static_cast<uint64_t>(bold) << 20 | static_cast<uint64_t>(c) << 21;
  return Find(key, to, [&] {
    auto drawn = Fonts::Draw(c, bold, size, quarter);
    to = {0, 0, drawn.width, drawn.height, drawn.left, drawn.top};
    return std::move(drawn.pixels);
  });
}

bool Atlas::Inside(float radius, int line, int corner, Piece& to) {
  return Find(
      kInside | Sixteenths(radius) << 2 | static_cast<uint64_t>(line) << 18 | static_cast<uint64_t>(corner) << 34, to,
      [&] {
        to = {0, 0, 2 * corner, 2 * corner, 0, 0};
        return Square(2 * corner, [&](int x, int y) {
          // The outline comes on top: together they cover the box exactly.
          float whole = Covered(Outside(x, y, 2 * corner, 0, radius));
          auto width = static_cast<float>(line);
          float inside = line == 0 ? whole : Covered(Outside(x, y, 2 * corner, width, std::max(0.f, radius - width)));
          // Solves outline + (1 - outline) * x = whole, with outline = whole - inside. For whole
          // 0.8 and inside 0.3 the outline is 0.5 and x is 0.6, and 0.5 + 0.5 * 0.6 is 0.8 again.
          // The check for 0 avoids 0 / 0 where the outline covers the pixel fully.
          return inside <= 0 ? 0 : inside / (1 - whole + inside);
        });
      });
}

bool Atlas::Outline(float radius, int line, int corner, Piece& to) {
  return Find(
      kOutline | Sixteenths(radius) << 2 | static_cast<uint64_t>(line) << 18 | static_cast<uint64_t>(corner) << 34, to,
      [&] {
        to = {0, 0, 2 * corner, 2 * corner, 0, 0};
        return Square(2 * corner, [&](int x, int y) {
          auto width = static_cast<float>(line);
          // What the outer shape covers minus what the inner one covers leaves the ring; a line of
          // 0 leaves nothing.
          return std::max(0.f, Covered(Outside(x, y, 2 * corner, 0, radius)) -
                                   Covered(Outside(x, y, 2 * corner, width, std::max(0.f, radius - width))));
        });
      });
}

float Atlas::Shade(float distance, float reach) {
  // A smooth fall from 1 at -reach over 0.5 on the edge to 0 at +reach; `reach` must be above 0.
  float t = std::clamp((distance / reach + 1) / 2, 0.f, 1.f);
  return 1 - t * t * (3 - 2 * t);
}

bool Atlas::Shadow(float radius, float reach, int corner, Piece& to) {
  return Find(
      kShadow | Sixteenths(radius) << 2 | Sixteenths(reach) << 18 | static_cast<uint64_t>(corner) << 34, to, [&] {
        // The square grows on each side by the reach, rounded up, so the fade is not cut off:
        // corner 8 and reach 5.5 give 6 more and a side of 28.
        const int more = static_cast<int>(std::ceil(reach)), side = 2 * (corner + more);
        to = {0, 0, side, side, 0, 0};
        return Square(
            side, [&](int x, int y) { return Shade(Outside(x, y, side, static_cast<float>(more), radius), reach); });
      });
}
