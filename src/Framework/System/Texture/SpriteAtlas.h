// A sheet of sprites by name: a file "Resources/Texture/Icon/role.atlas" that says which table of seals it shows.
#pragma once
#include "Engine/Core/Json.h"
#include "Engine/Graphics/Texture.h"

class SpriteAtlas : public Object {
 public:
  static Ref<SpriteAtlas> Load(const std::string& path);  // the same one each time; none when there is no such file
  // "Icon/role/12", from the sheet "Icon/role".
  static Ref<Sprite> FindSprite(const std::string& path);

  Ref<Sprite> GetSprite(const std::string& name);  // none when it has no such sprite

 private:
  Ref<JsonObject> seals_;
  OrderedMap<Ref<Sprite>> sprites_;  // that somebody has asked for
};
