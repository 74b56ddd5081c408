// Hands out sprites by name: "Icon/role/12" is the sprite "12" of the sheet "Icon/role".
#pragma once
#include "Engine/Graphics/Texture.h"
#include "Framework/System/Base/AssetBasedSystem.h"

class TextureSystem : public AssetBasedSystem<Sprite> {
 public:
  static inline Weak<TextureSystem> instance;  // the one that was made last

  // None when there is no such sheet or sprite.
  virtual Ref<Sprite> getSprite(const std::string& name) { return getSpriteBase(name); }
  Ref<Sprite> getSpriteBase(const std::string& name);

  // For a person who goes by somebody else's icon: in its colour, with the first character of their own name. A real
  // picture stays what it is.
  static Ref<Sprite> WithName(const Ref<Sprite>& icon, std::string_view name);

 protected:
  void OnAwake() override;
};
