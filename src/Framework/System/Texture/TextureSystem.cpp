/*
 * Passes sprite names on to SpriteAtlas and makes seals for people without a picture of their own.
 */
#include "Framework/System/Texture/TextureSystem.h"

#include "Framework/System/Texture/SpriteAtlas.h"

MEMBERS(AssetBasedSystem<Sprite>, SystemBase, prefabDir, prefabInitPreload)
MEMBERS(TextureSystem, AssetBasedSystem<Sprite>)

void TextureSystem::OnAwake() {
  AssetBasedSystem::OnAwake();
  instance = this;
}

Ref<Sprite> TextureSystem::getSpriteBase(const std::string& name) { return SpriteAtlas::FindSprite(name); }

// An empty name returns the icon as it is, even none. Without an icon the seal takes the colour
// "seal-red".
Ref<Sprite> TextureSystem::WithName(const Ref<Sprite>& icon, std::string_view name) {
  auto seal = As<SealSprite>(icon);
  if (name.empty() || (icon && !seal)) return icon;
  return Make<SealSprite>(std::string(CutChars(name, 0, 1)), seal ? seal->GetColor() : Color::Named("seal-red"));
}
