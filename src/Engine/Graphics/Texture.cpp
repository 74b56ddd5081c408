#include "Engine/Graphics/Texture.h"

#include <SDL_image.h>

#include "Engine/Graphics/Painter.h"

Ref<Texture> Texture::FromBytes(std::string_view bytes) {
  return FromSurface(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1));
}

Ref<Texture> Texture::FromSurface(SDL_Surface* surface) {
  if (!surface) return nullptr;
  auto texture = Make<Texture>();
  texture->surface_ = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_ARGB8888, 0);
  SDL_FreeSurface(surface);
  return texture->surface_ ? texture : nullptr;
}

Texture::~Texture() { SDL_FreeSurface(surface_); }
Texture::OnScreen::~OnScreen() {
  if (!renderer.expired()) SDL_DestroyTexture(texture);
}

int Texture::Width() const { return surface_->w; }
int Texture::Height() const { return surface_->h; }

PictureSprite::PictureSprite(Ref<Texture> texture, Rect part, Rect border)
    : texture_(std::move(texture)), part_(part), border_(border) {
  if (part_.width <= 0 || part_.height <= 0)
    part_ = {0, 0, static_cast<float>(texture_->Width()), static_cast<float>(texture_->Height())};
}

void PictureSprite::Draw(Painter& painter, const Rect& to, Color tint) const {
  if (border_ == Rect{}) return painter.Picture(*texture_, to, part_, tint);
  // left, bottom, right, top: smaller when the target has no room for them
  const auto& [left, bottom, right, top] = border_;
  float small = std::min({1.f, to.width / std::max(1.f, left + right), to.height / std::max(1.f, bottom + top)});
  const float fromX[] = {part_.x, part_.x + left, part_.Right() - right, part_.Right()};
  const float fromY[] = {part_.y, part_.y + top, part_.Top() - bottom, part_.Top()};
  const float toX[] = {to.x, to.x + left * small, to.Right() - right * small, to.Right()};
  const float toY[] = {to.Top(), to.Top() - top * small, to.y + bottom * small, to.y};
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x)
      painter.Picture(*texture_, {toX[x], toY[y + 1], toX[x + 1] - toX[x], toY[y] - toY[y + 1]},
                      {fromX[x], fromY[y], fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]}, tint);
}

void SealSprite::Draw(Painter& painter, const Rect& to, Color tint) const {
  painter.Seal(to, character_, color_, tint);
}
