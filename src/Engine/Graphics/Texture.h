// Pictures in memory, and what images show of them.
#pragma once
#include <memory>

#include "Engine/Core/Geometry.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
class Painter;

// A picture in memory. Loaded once and shared; the painter keeps its copy for the screen beside it.
class Texture : public Object {
 public:
  // From the bytes of a PNG or JPEG file; none when they are no picture, or one that nobody could show.
  static Ref<Texture> FromBytes(std::string_view bytes) { return Decode(bytes).release(); }
  static std::unique_ptr<Texture> Decode(std::string_view bytes);                            // the same for any thread
  static Ref<Texture> FromSurface(SDL_Surface* surface) { return Take(surface).release(); }  // takes it over
  ~Texture() override;

  int Width() const;
  int Height() const;
  SDL_Surface* Surface() const { return surface_; }  // 32 bits a pixel: opacity, red, green, blue

 private:
  friend class Painter;
  static std::unique_ptr<Texture> Take(SDL_Surface* surface);
  // The painter's copy. It goes with the renderer, if that goes first.
  struct OnScreen {
    std::weak_ptr<SDL_Renderer> renderer;
    SDL_Texture* texture;
    ~OnScreen();
  };
  SDL_Surface* surface_ = nullptr;
  std::unique_ptr<OnScreen> onScreen_;
};

// What an image shows: a picture, a part of one, or something drawn by code. Sharp at any size where it can be.
class Sprite : public Object {
 public:
  virtual void Draw(Painter& painter, const Rect& to, Color tint) const = 0;
  virtual Vec2 Size() const = 0;  // in interface pixels

  std::string name;
};

// A picture or a part of one. With a border (left, bottom, right, top) the corners keep their size when it is
// stretched.
class PictureSprite : public Sprite {
 public:
  PictureSprite(Ref<Texture> texture, Rect part = {}, Rect border = {});
  void Draw(Painter& painter, const Rect& to, Color tint) const override;
  Vec2 Size() const override { return part_.Size(); }

 private:
  Ref<Texture> texture_;
  Rect part_, border_;  // y downward, as pictures have it
};

// A seal: a rounded square in one colour with a character that names the thing. One look for a thousand things.
class SealSprite : public Sprite {
 public:
  SealSprite(std::string character, Color color) : character_(std::move(character)), color_(color) {}
  void Draw(Painter& painter, const Rect& to, Color tint) const override;
  Vec2 Size() const override { return {64, 64}; }
  const std::string& Character() const { return character_; }
  Color GetColor() const { return color_; }
  static inline std::string (*write)(std::string_view character) = nullptr;  // as it is written now

 private:
  std::string character_;
  Color color_;
};
