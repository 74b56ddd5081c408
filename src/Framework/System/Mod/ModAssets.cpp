/*
 * Lays the assets of the enabled mods over the game's own where the game asks for them. Tables are
 * merged into a second set: MergeAnew marks it stale, and the next reader that comes through
 * FindTable or Merged has it built by Merge, which lays the mods over the game's tables and lets
 * Mend have the last word. Scripts, sprites and sounds aren't kept here but asked of ModSystem on
 * each call, as long as Active finds it.
 */
#include "Framework/System/Mod/ModAssets.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/LangTradition.h"
#include "Framework/System/Mod/ModSystem.h"

MEMBERS(ModConfigSystem, ConfigSystem)
MEMBERS(ModScriptSystem, ScriptSystem)
MEMBERS(ModTextureSystem, TextureSystem)
MEMBERS(ModSoundSystem, SoundSystem)

namespace {
constexpr const char* kTables = "Config";

// The mod system, while mods are on.
ModSystem* Active() {
  ModSystem* mods = ModSystem::instance.Get();
  return mods && mods->ok() ? mods : nullptr;
}

// What ends in the tag takes away what is named before it.
bool TakesAway(std::string& name) {
  // Cuts the caller's string in place, so callers pass a copy: with the tag "-", "lamp-" gives
  // true and leaves "lamp". An empty tag has to be ruled out, because every name ends in an empty
  // string.
  const std::string& tag = ModSystem::instance->removeIdTag;
  if (tag.empty() || !name.ends_with(tag)) return false;
  name.erase(name.size() - tag.size());
  return true;
}

// Rows of columns, lists and single cells.
bool AreOfAKind(const Value& a, const Value& b) {
  // A number and a string count as alike, since neither is an object nor an array; only a change
  // between columns, list and single cell is told apart.
  return !a.To<JsonObject>() == !b.To<JsonObject>() && !a.To<JsonArray>() == !b.To<JsonArray>();
}

// Better another language than none.
void FillLanguages(JsonObject& text) {
  // With only English given, the first pass changes nothing and the second copies it into the
  // Chinese column; when both are given, neither is touched.
  const std::string columns[] = {std::to_string(Language::English), std::to_string(Language::ChineseSimplified)};
  for (int i : {0, 1})
    if (text.Text(columns[i]).empty()) text.Set(columns[i], text.Text(columns[1 - i]));
}
}  // namespace

// --- Tables

Ref<JsonObject> ModConfigSystem::FindTable(const ::Name& name) const {
  return withMods_ ? Merged().Get(name) : ConfigSystem::FindTable(name);
}

const ModConfigSystem::Tables& ModConfigSystem::Merged() const {
  // The flag falls before Merge runs, so a Mend that reads tables through here gets the set being
  // built instead of starting another merge.
  if (std::exchange(stale_, false)) Merge();
  return withMods_ ? merged_ : jsonObjects();
}

// A merged table handed out earlier isn't updated: who keeps one goes on with the old rows until
// it asks again.
void ModConfigSystem::MergeAnew(bool withMods) {
  withMods_ = stale_ = withMods;
  if (!withMods) merged_.Clear();
  LangTradition::Forget();
}

void ModConfigSystem::Merge() const {
  const ModSystem& mods = *ModSystem::instance;
  merged_.Clear();
  for (auto [name, table] : jsonObjects().Each())  // who reads one that is hidden or taken away finds it empty
    merged_.At(name) = mods.baseAssetRemoved(kTables, name.Str()) ? Make<JsonObject>() : table;
  // For the same cell the last mod in the list wins. A table that one mod takes away is empty for
  // the mods after it, which may fill it again.
  for (auto& mod : mods.enabledMods())
    if (const Mod::Assets* tables = mod->getAssets(kTables))
      for (auto [name, table] : tables->Each()) {
        std::string plain = name.Str();
        if (TakesAway(plain))
          merged_[plain] = Make<JsonObject>();
        else if (auto rows = table.To<JsonObject>())
          Lay(plain, *rows);
      }
  Mend(merged_);
}

void ModConfigSystem::Lay(const std::string& name, const JsonObject& table) const {
  auto own = jsonObjects().Get(name);
  auto& target = merged_[name];
  if (!target) target = Make<JsonObject>();
  // Merge starts out sharing the game's table objects, so the first mod to touch a table copies
  // it. For the next mod target is no longer own, and it writes on the same copy.
  if (target == own) target = own->Copy();
  for (auto [id, value] : table.Each()) {
    std::string plain = id.Str();
    if (TakesAway(plain)) {
      target->Remove(plain);
      continue;
    }
    // Only a row that is there already sets the form; a new id may have any. Leaving out one row
    // still lets the rest of the table in.
    if (target->Has(id) && !AreOfAKind(target->Get(id), value)) {
      Log::Warning("A mod's row is left out. {0}.json [{1}]: it isn't written like that of the game.",
                   {name, id.View()});
      continue;
    }
    auto cells = value.To<JsonObject>();
    // A list or a single cell has no columns to merge, so it replaces the old value whole.
    if (!cells) {
      target->Set(id, value);
      continue;
    }
    auto row = target->Object(id);
    const bool isNew = !row;
    if (isNew) row = Make<JsonObject>();
    // The copied table may still hold the game's own rows, so a row is copied before its first
    // change. If two mods change row 7, the first copies it and the second finds a row that isn't
    // the game's any more.
    if (isNew || (own && row == own->Object(id))) target->Set(id, row = row->Copy());
    for (auto [column, cell] : cells->Each()) {
      std::string plainColumn = column.Str();
      if (TakesAway(plainColumn))
        row->Remove(plainColumn);
      else
        row->Set(column, cell);
    }
    // The key serves as the id when a new row doesn't name one; rows that were there before are
    // left as they are.
    if (isNew && !row->Has("id")) row->Set("id", id);
    if (isNew && name == "lang") FillLanguages(*row);
  }
}

// --- Scripts, pictures, sounds

std::string ModScriptSystem::getScript(const std::string& path) {
  ModSystem* mods = Active();
  return mods ? mods->getScript(path) : getScriptBase(path);
}
bool ModScriptSystem::hasScript(const std::string& path) {
  // No second try with the base here: ModSystem::hasScript falls back to the game's script itself,
  // and says no to one that is hidden.
  ModSystem* mods = Active();
  return mods ? mods->hasScript(path) : hasScriptBase(path);
}

Ref<Sprite> ModTextureSystem::getSprite(const std::string& name) {
  ModSystem* mods = Active();
  auto sprite = mods ? mods->getSprite(name) : nullptr;
  return sprite ? sprite : TextureSystem::getSprite(name);
}

Ref<AudioClip> ModSoundSystem::GetPrefab(const std::string& name) {
  ModSystem* mods = Active();
  auto clip = mods ? mods->getSound(name) : nullptr;
  return clip ? clip : SoundSystem::GetPrefab(name);
}
