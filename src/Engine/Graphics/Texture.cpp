/*
 * Turns PNG and JPEG bytes into surfaces of one pixel format and draws them, or seals, through the
 * painter. Decode checks the size claimed in the head before it unpacks, then Take converts the
 * result.
 */
#include "Engine/Graphics/Texture.h"

#include <SDL_image.h>

#include "Engine/Graphics/Painter.h"

namespace {
uint64_t BigEndian(std::string_view bytes, size_t at, size_t count) {
  uint64_t number = 0;
  // Stops at the end of the bytes, so a file cut short gives a smaller number and no read beyond
  // it.
  for (size_t i = at; i < at + count && i < bytes.size(); ++i) number = number << 8 | static_cast<uint8_t>(bytes[i]);
  return number;
}

// As the file's head says, before anything is unpacked; 0 when it is neither PNG nor JPEG.
uint64_t Pixels(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG")) return BigEndian(bytes, 16, 4) * BigEndian(bytes, 20, 4);
  if (!bytes.starts_with("\xFF\xD8")) return 0;
  // A segment is a mark of two bytes and a length that counts itself: one at 2 with length 16 is
  // followed by the next at 20.
  for (size_t at = 2; at + 9 < bytes.size(); at += 2 + BigEndian(bytes, at + 2, 2)) {
    const uint64_t mark = BigEndian(bytes, at, 2);
    if (mark < 0xFF00) return 0;
    // These marks start a frame, which holds height and width; C4, C8 and CC lie in the same range
    // but do not.
    if (mark >= 0xFFC0 && mark <= 0xFFCF && mark != 0xFFC4 && mark != 0xFFC8 && mark != 0xFFCC)
      return BigEndian(bytes, at + 5, 2) * BigEndian(bytes, at + 7, 2);
  }
  return 0;
}
}  // namespace

std::unique_ptr<Texture> Texture::Decode(std::string_view bytes) {
  constexpr uint64_t kMost = 4096 * 4096;  // a small file may claim to be as large as it likes
  if (const uint64_t pixels = Pixels(bytes); pixels == 0 || pixels > kMost) return nullptr;
  static const int ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // by one thread only
  return ready ? Take(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1)) : nullptr;
}

// Owns the surface from here on and frees it even when the conversion fails.
std::unique_ptr<Texture> Texture::Take(SDL_Surface* surface) {
  if (!surface) return nullptr;
  auto texture = std::make_unique<Texture>();
  texture->surface_ = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_ARGB8888, 0);
  SDL_FreeSurface(surface);
  if (!texture->surface_) return nullptr;
  return texture;
}

Texture::~Texture() { SDL_FreeSurface(surface_); }
Texture::OnScreen::~OnScreen() {
  // A destroyed renderer has already freed its textures.
  if (!renderer.expired()) SDL_DestroyTexture(texture);
}

int Texture::Width() const { return surface_->w; }
int Texture::Height() const { return surface_->h; }

PictureSprite::PictureSprite(Ref<Texture> texture, Rect part, Rect border)
    : texture_(std::move(texture)), part_(part), border_(border) {
  // An empty part means the whole picture.
  if (part_.width <= 0 || part_.height <= 0)
    part_ = {0, 0, static_cast<float>(texture_->Width()), static_cast<float>(texture_->Height())};
}

void PictureSprite::Draw(Painter& painter, const Rect& to, Color tint) const {
  if (border_ == Rect{}) return painter.Picture(*texture_, to, part_, tint);
  // left, bottom, right, top: smaller when the target has no room for them
  const auto& [left, bottom, right, top] = border_;
  // One factor for both directions keeps the corners in proportion: borders of 20 and 20 in a
  // target 30 wide give 0.75, so each takes 15.
  float small = std::min({1.f, to.width / std::max(1.f, left + right), to.height / std::max(1.f, bottom + top)});
  const float fromX[] = {part_.x, part_.x + left, part_.Right() - right, part_.Right()};
  // Rows run from the top down in both arrays, but y grows downward in the picture and upward in
  // the target.
  const float fromY[] = {part_.y, part_.y + top, part_.Top() - bottom, part_.Top()};
  const float toX[] = {to.x, to.x + left * small, to.Right() - right * small, to.Right()};
  const float toY[] = {to.Top(), to.Top() - top * small, to.y + bottom * small, to.y};
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x)
      painter.Picture(*texture_, {toX[x], toY[y + 1], toX[x + 1] - toX[x], toY[y] - toY[y + 1]},
                      {fromX[x], fromY[y], fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]}, tint);
}

void SealSprite::Draw(Painter& painter, const Rect& to, Color tint) const {
  painter.Seal(to, write ? write(character_) : character_, color_, tint);
}
