/*
 * Finds sprites by path, making each from its row in the sheet's table of seals when it is first
 * asked for. Sheets and sprites that were found are kept, so later calls get the same object. At
 * start-up the search is also registered with Templates, which lets templates name such sprites.
 */
#include "Framework/System/Texture/SpriteAtlas.h"

#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Templates.h"

namespace {
const bool forTemplates = [] {
  Templates::AddAssets([](const std::string& path, bool (*fits)(Object*)) -> Ref<Object> {
    auto sprite = SpriteAtlas::FindSprite(path);
    return sprite && fits(sprite.Get()) ? sprite : nullptr;
  });
  return true;
}();

Ref<JsonObject> ReadObject(const std::string& file) {
  auto text = Assets::Read(file);
  return text ? Json::ParseObject(*text, file) : nullptr;
}
}  // namespace

Ref<SpriteAtlas> SpriteAtlas::Load(const std::string& path) {
  static auto& atlases = *new OrderedMap<Ref<SpriteAtlas>>;
  if (auto* known = atlases.Find(path)) return *known;
  auto file = ReadObject("Resources/" + path + ".atlas");
  // A miss is not kept, so the file is looked for again at the next call.
  if (!file) return nullptr;
  auto atlas = Make<SpriteAtlas>();
  atlas->seals_ = ReadObject(file->Text("seals"));
  return atlases[path] = atlas;
}

Ref<Sprite> SpriteAtlas::FindSprite(const std::string& path) {
  // "Icon/role/12" loads "Texture/Icon/role" and asks it for "12". A path without a slash names no
  // sheet and finds nothing.
  size_t slash = path.rfind('/');
  auto atlas = slash == path.npos ? nullptr : Load("Texture/" + path.substr(0, slash));
  return atlas ? atlas->GetSprite(path.substr(slash + 1)) : nullptr;
}

Ref<Sprite> SpriteAtlas::GetSprite(const std::string& name) {
  if (auto* made = sprites_.Find(name)) return *made;
  auto row = seals_ ? seals_->Object(name) : nullptr;
  if (!row) return nullptr;
  Color color;
  Color::Parse(row->Text("color"), color);
  auto sprite = Make<SealSprite>(row->Text("seal"), color);
  sprite->name = name;
  return sprites_[name] = sprite;
}
