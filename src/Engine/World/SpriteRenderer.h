// Shows a sprite in the world, around its object's place. A hundred pixels of it are one unit.
#pragma once
#include "Engine/Graphics/Texture.h"
#include "Engine/World/WorldGraphic.h"

class SpriteRenderer : public WorldGraphic {
 public:
  static constexpr float kPixelsPerUnit = 100;
  SpriteRenderer() { order = 20; }

  Ref<Sprite> GetSprite() const { return sprite_; }
  void SetSprite(Ref<Sprite> sprite);
  // A line around it; a clear colour: none.
  void SetFrame(Color color);
  Rect WorldBox() const;

  void Draw(Painter& painter, const Sight& sight) override;

 private:
  friend struct MembersOf<SpriteRenderer>;
  Ref<Sprite> sprite_;
  Color frame_{0, 0, 0, 0};
  float frameWidth_ = 4;  // interface pixels
};
