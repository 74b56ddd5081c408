#include "Framework/System/Texture/TextureSystem.h"

#include "Framework/System/Texture/SpriteAtlas.h"

MEMBERS(AssetBasedSystem<Sprite>, SystemBase, prefabDir, prefabInitPreload)
MEMBERS(TextureSystem, AssetBasedSystem<Sprite>)

void TextureSystem::OnAwake() {
  AssetBasedSystem::OnAwake();
  instance = this;
}

Ref<Sprite> TextureSystem::getSpriteBase(const std::string& name) {
  size_t slash = name.rfind('/');
  if (slash == name.npos || slash == 0) return nullptr;
  auto atlas = As<SpriteAtlas>(::App::Asset()->Load("res://Texture/" + name.substr(0, slash)));
  return atlas ? atlas->GetSprite(name.substr(slash + 1)) : nullptr;
}

Ref<Sprite> TextureSystem::WithName(const Ref<Sprite>& icon, std::string_view name) {
  auto seal = As<SealSprite>(icon);
  return seal && !name.empty() ? Make<SealSprite>(std::string(CutChars(name, 0, 1)), seal->GetColor()) : icon;
}
