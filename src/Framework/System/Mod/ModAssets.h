// The systems that the game reads its assets from, with those of the enabled mods laid over its own.
#pragma once
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Script/ScriptSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/Texture/TextureSystem.h"

// Tables are merged row by row and cell by cell. A name that ends in "-" takes away: a table, a row or a cell. Merging
// waits until somebody asks, and leaves the game's own tables as they are.
class ModConfigSystem : public ConfigSystem {
 public:
  using Tables = OrderedMap<Ref<JsonObject>>;
  Ref<JsonObject> FindTable(const ::Name& name) const override;
  const Tables& Merged() const;
  // The mods have changed.
  void MergeAnew(bool withMods);

 protected:
  // A mod's slip costs the mod and never the game: an override mends what doesn't hold.
  virtual void Mend(Tables& merged) const {}

 private:
  void Merge() const;
  void Lay(const std::string& name, const JsonObject& table) const;

  bool withMods_ = false;
  mutable bool stale_ = false;
  mutable Tables merged_;
};

class ModScriptSystem : public ScriptSystem {
 public:
  std::string getScript(const std::string& path) override;
  bool hasScript(const std::string& path) override;
  std::string getScriptBase(const std::string& path) { return ScriptSystem::getScript(path); }
  bool hasScriptBase(const std::string& path) { return ScriptSystem::hasScript(path); }
};

class ModTextureSystem : public TextureSystem {
 public:
  Ref<Sprite> getSprite(const std::string& name) override;
};

class ModSoundSystem : public SoundSystem {
 public:
  Ref<AudioClip> GetPrefab(const std::string& name) override;
};
