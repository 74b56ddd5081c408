/*
 * Starts music and effects from rows of the table, keeps a switch for each kind in the preferences
 * and stops sounds by kind. Play takes a source, found by name or copied from the prefab, marks
 * the kind in the last letter of its object's name and hands over to a SoundPlayer. StopAll finds
 * the sources again by that letter alone. Prepare has to run before a new source is needed, since
 * it loads the prefab when none is set.
 */
#include "Framework/System/Sound/SoundSystem.h"

#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Sound/SoundPlayer.h"

MEMBERS(AssetBasedSystem<AudioClip>, SystemBase, prefabDir, prefabInitPreload)
MEMBERS(SoundSystem, AssetBasedSystem<AudioClip>, prefabAudioSource, clickEffectId)

namespace {
constexpr char kMusic = 'm', kEffect = 'e';
}

Routine SoundSystem::Prepare() {
  musicEnabled_ = EncryptedPrefs::GetInt("music_en", 1) == 1;
  effectEnabled_ = EncryptedPrefs::GetInt("effect_en", 1) == 1;
  if (!prefabAudioSource) {
    co_await LoadPrefabAsync("AudioSource");
    prefabAudioSource = As<SceneObject>(asyncObject);
  }
  co_await PreloadAll();
  co_await SystemBase::Prepare();
}

void SoundSystem::SetMusicEnabled(bool enabled) {
  // The new value is stored in any case, but setting the same one again neither writes the
  // preference nor stops anything.
  if (std::exchange(musicEnabled_, enabled) == enabled) return;
  EncryptedPrefs::SetInt("music_en", enabled);
  if (!enabled) StopMusic();
}

void SoundSystem::SetEffectEnabled(bool enabled) {
  if (std::exchange(effectEnabled_, enabled) == enabled) return;
  EncryptedPrefs::SetInt("effect_en", enabled);
  if (!enabled) StopEffect();
}

void SoundSystem::SetEnabled(bool enabled) {
  SetMusicEnabled(enabled);
  SetEffectEnabled(enabled);
  Common::Emit("common.sound");
}

// --- Playing

Found<AudioSource> SoundSystem::PlayMusic(const std::string& id, const std::string& sourceName) {
  return musicEnabled_ ? Play(id, sourceName, kMusic) : nullptr;
}
Found<AudioSource> SoundSystem::PlayEffect(const std::string& id, const std::string& sourceName) {
  return effectEnabled_ ? Play(id, sourceName, kEffect) : nullptr;
}

Found<AudioSource> SoundSystem::Play(const std::string& id, const std::string& sourceName, char kind) {
  auto row = App::Config()->GetJson("sound", id);
  Ref<AudioClip> clip = row ? GetPrefab(row->Text("path")) : nullptr;
  if (!clip) return nullptr;

  auto source = GetAudioSource(sourceName);
  bool made = !source;
  if (made) {
    // An effect outlives the scene: the tap that leaves it is heard to its end.
    auto object = prefabAudioSource->Copy(kind == kEffect ? Owner() : nullptr);
    if (!sourceName.empty()) object->name = sourceName;  // the next one of that name takes its place
    source = object->Get<AudioSource>();
    // A source that destroyed itself at its end leaves an empty entry behind, which goes when the
    // next one is added.
    std::erase_if(sources_, [](auto& old) { return !old; });
    sources_.push_back(source);
  }
  // Added at the end because GetAudioSource compares beginnings. "bgm" already ends in "m" and
  // stays; an effect played on it makes it "bgme", which is still found as "bgm".
  if (!source->Owner()->name.ends_with(kind)) source->Owner()->name += kind;
  source->clip = clip;

  auto* player = source->Owner()->GetOrAdd<SoundPlayer>();
  player->id = id;
  // Must come before Stop: a source that an earlier Play made would otherwise destroy its object
  // just as it is used again. The player of a new source has not started, so Stop returns at once.
  player->AutoDestroy = made;
  // Needed because Play() does nothing while the player is still playing.
  player->Stop();
  player->Play();
  return source;
}

Found<AudioSource> SoundSystem::GetAudioSource(const std::string& name) {
  // Every name starts with the empty text, so without this check a sound without a source name
  // would take over the first source in the scene.
  if (!name.empty())
    for (AudioSource* source : Scenes::All<AudioSource>())
      if (source->Owner()->name.starts_with(name)) return source;
  return nullptr;
}

// --- All that sounds

void SoundSystem::Stop(AudioSource* source) {
  if (!source) return;
  source->Stop();
  // A source of the scene is only silenced and keeps its object; one that Play made also loses it.
  if (!std::erase(sources_, source)) return;
  source->Owner()->name.clear();  // it stays until the frame ends, and must not be found again
  source->Owner()->Destroy();
}

void SoundSystem::StopAll(char kind) {
  for (AudioSource* source : Scenes::All<AudioSource>())
    if (source->Owner()->name.ends_with(kind)) Stop(source);
}

void SoundSystem::StopMusic() { StopAll(kMusic); }
void SoundSystem::StopEffect() { StopAll(kEffect); }
void SoundSystem::Stop() {
  StopMusic();
  StopEffect();
}

void SoundSystem::Pause() {
  for (SoundPlayer* player : Scenes::All<SoundPlayer>()) player->Pause();
}
void SoundSystem::Resume() {
  for (SoundPlayer* player : Scenes::All<SoundPlayer>()) player->Resume();
}
