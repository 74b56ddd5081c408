// What the enabled mods lay over the game's own assets.
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/System/Mod/ModAssets.h"
#include "Framework/System/Mod/ModSystem.h"

// Only throws away what was gathered and notes whether any mod is enabled; getCache and the tables
// gather anew when asked. Both go together, because the "Config" cache is filled from the merged
// tables. Before the app has started a call does nothing.
void ModSystem::rebuildCaches() {
  if (!App::Started()) return;
  active_ = !enabledMods().empty();
  hidesAnew_ = false;
  caches_.Clear();
  if (auto tables = dynamic_cast<ModConfigSystem*>(App::Config().Get())) tables->MergeAnew(active_);
}

// Its files are among the others already.
void ModSystem::modLoaded(Mod* mod) {
  // Hidden names are worked into the tables when these are merged, so a change to them since the
  // last rebuild needs another one. Otherwise the caches can stay.
  if (mod->loaded && hidesAnew_) rebuildCaches();
}

// Built when somebody asks, so that thirty mods that load one after the other cost no more than one.
const Mod::Assets* ModSystem::getCache(const std::string& kind) {
  // The pointer belongs to caches_ and ends with the next rebuildCaches, so don't keep it. Kinds
  // are compared exactly here, unlike in getBaseAsset.
  if (const Mod::Assets* built = caches_.Find(kind)) return built;
  if (!active_ || std::ranges::find(cacheDirs, kind) == cacheDirs.end()) return nullptr;
  // The entry is made before it is filled, so a kind for which no mod has files is remembered as
  // empty and not searched again.
  Mod::Assets& cache = caches_[kind];
  if (kind == "Config") {
    for (auto [name, table] : App::Config<ModConfigSystem>()->Merged().Each()) cache.At(name) = table;
    return &cache;
  }
  // As with the tables, a later mod's file replaces an earlier one of the same name.
  for (auto& mod : enabledMods())
    if (const Mod::Assets* files = mod->getAssets(kind))
      for (auto [name, asset] : files->Each()) cache.At(name) = asset;
  return &cache;
}

Value ModSystem::getAsset(const std::string& kind, const std::string& name) {
  if (const Mod::Assets* cache = getCache(kind))
    if (const Value* asset = cache->Find(name)) return *asset;
  // Hiding concerns the game's asset only: if "lamp" is hidden and a mod brings its own "lamp",
  // the lines above have returned that one already.
  return baseAssetRemoved(kind, name) ? Value() : getBaseAsset(kind, name);
}

Value ModSystem::getBaseAsset(const std::string& kind, const std::string& name) {
  const std::string plain = Lower(kind);
  if (plain == "config") return App::Config()->jsonObjects().Get(name);
  if (plain == "sound") return App::Sound()->GetPrefabLoaded(name);
  if (plain == "texture") return TextureSystem::instance->getSpriteBase(name);
  // The Base methods go past the overrides of ModScriptSystem, which would ask this system again
  // without end.
  if (auto scripts = dynamic_cast<ModScriptSystem*>(App::Script().Get()); scripts && plain == "script")
    return scripts->hasScriptBase(name) ? Value(scripts->getScriptBase(name)) : Value();
  return {};
}

Ref<JsonObject> ModSystem::getJson(const std::string& table) {
  auto rows = App::Config()->FindTable(table);
  // An empty table counts as missing, because one that is hidden or taken away stays in the merged
  // set as an empty object.
  if (rows && rows->Size() > 0) return rows;
  Log::Error("json table not found: {0}", {table});
  return nullptr;
}

Ref<JsonObject> ModSystem::getJson(const std::string& table, const std::string& id) {
  auto rows = getJson(table);
  auto row = rows ? rows->Object(id) : nullptr;
  // A missing table has been logged by the call above, so only a missing row is logged here.
  if (rows && !row) Log::Error("json data not found: {0}[{1}]", {table, id});
  return row;
}

Ref<AudioClip> ModSystem::getSound(const std::string& name) { return getAsset("Sound", name).To<AudioClip>(); }
Ref<Sprite> ModSystem::getSprite(const std::string& name) { return getAsset("Texture", name).To<Sprite>(); }
bool ModSystem::hasScript(const std::string& path) { return !getAsset("Script", path).IsNull(); }

// --- Hidden

void ModSystem::removeBaseAsset(const std::string& kind, const std::string& name) {
  // Sprites, sounds and scripts heed the change with the next getAsset; the merged tables only
  // after rebuildCaches.
  hidesAnew_ = true;
  auto& names = removedBaseAssets_[kind];
  if (std::ranges::find(names, name) == names.end()) names.push_back(name);
}
void ModSystem::addBaseAsset(const std::string& kind, const std::string& name) {
  hidesAnew_ = true;
  std::erase(removedBaseAssets_[kind], name);
}
void ModSystem::resetBaseAssets() {
  hidesAnew_ = true;
  removedBaseAssets_.Clear();
}
bool ModSystem::baseAssetRemoved(const std::string& kind, const std::string& name) const {
  const auto* names = removedBaseAssets_.Find(kind);
  // An empty name hides the whole kind. Adding a single name back doesn't lift that; it takes
  // addBaseAsset with the empty name, or resetBaseAssets.
  return names && std::ranges::any_of(*names, [&](auto& one) { return one.empty() || one == name; });
}
