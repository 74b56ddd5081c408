// Plays music and effects by their number in the table "sound".
//
//   App::Sound()->PlayEffect(7);              on a source of its own, which goes when it is over
//   App::Sound()->PlayMusic(101, "bgm");      on the scene's source of that name, which stays
//
// The names of the sources end in "m" while they play music and in "e" while they play an effect.
#pragma once
#include "Engine/Audio/AudioSource.h"
#include "Framework/System/Base/AssetBasedSystem.h"

class SoundSystem : public AssetBasedSystem<AudioClip> {
 public:
  Routine Prepare() override;

  // What the player wants to hear; kept among the preferences.
  bool MusicEnabled() const { return musicEnabled_; }
  void SetMusicEnabled(bool enabled);
  bool EffectEnabled() const { return effectEnabled_; }
  void SetEffectEnabled(bool enabled);
  bool Enabled() const { return musicEnabled_ || effectEnabled_; }
  void SetEnabled(bool enabled);

  // The source that plays; none when that kind is off or there is no such sound.
  Found<AudioSource> PlayMusic(const std::string& id, const std::string& sourceName = "");
  Found<AudioSource> PlayMusic(int id, const std::string& name = "") { return PlayMusic(std::to_string(id), name); }
  Found<AudioSource> PlayEffect(const std::string& id, const std::string& sourceName = "");
  Found<AudioSource> PlayEffect(int id, const std::string& name = "") { return PlayEffect(std::to_string(id), name); }
  Found<AudioSource> Click() { return PlayEffect(clickEffectId); }

  void Stop(AudioSource* source);
  void Stop();
  void StopMusic();
  void StopEffect();
  void Pause();  // everything that sounds
  void Resume();

  // The first active one in the scene whose name begins like this.
  virtual Found<AudioSource> GetAudioSource(const std::string& name);
  Found<AudioSource> Bgm() { return GetAudioSource("bgm"); }

  // Set in the template "App".
  Weak<SceneObject> prefabAudioSource;
  std::string clickEffectId = "1";

 private:
  friend struct MembersOf<SoundSystem>;
  Found<AudioSource> Play(const std::string& id, const std::string& sourceName, char kind);
  void StopAll(char kind);

  bool musicEnabled_ = true, effectEnabled_ = true;
  std::vector<Weak<AudioSource>> sources_;  // its own, not the scene's
};
