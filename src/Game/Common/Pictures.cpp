/*
 * Finds sprites by a path of folder, atlas and name; the atlas of an icon follows from the number
 * in its name.
 */
#include "Game/Common/Pictures.h"

#include "Framework/System/Texture/TextureSystem.h"
#include "Game/Common/ModUtil.h"

namespace GameUtil {
Ref<Sprite> GetSprite(const std::string& name, const std::string& atlas, const std::string& folder) {
  auto* textures = TextureSystem::instance.Get();
  return textures ? textures->getSprite(folder + "/" + atlas + "/" + name) : nullptr;
}

Ref<Sprite> HeadIcon(const std::string& name) {
  int n = ModUtil::IdNumber(name);
  // A name without a number counts as 0 and falls to "role"; "hero.1005" counts as 1005 and falls
  // to "skill".
  return GetSprite(name, n < 1000 ? "role" : n < 2000 ? "skill" : n < 3000 ? "equip" : "item", "Icon");
}

Ref<Sprite> NamedIcon(const std::string& icon, std::string_view name) {
  return TextureSystem::WithName(HeadIcon(icon), name);
}
}  // namespace GameUtil
