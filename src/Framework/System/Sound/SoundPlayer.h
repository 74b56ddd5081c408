// Plays a sound of the table "sound" on the source beside it, and ends when it is over.
#pragma once
#include "Engine/Audio/AudioSource.h"
#include "Framework/App/BaseScript.h"

enum class PlayState { None, Playing, Paused };

class SoundPlayer : public BaseScript {
 public:
  SoundPlayer() { UseFrames(kFrame); }

  void Play(const std::string& soundId);
  void Play();  // its `id`, unless it plays already
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const { return state_ == PlayState::Playing; }
  bool Paused() const { return state_ == PlayState::Paused; }

  Found<AudioSource> Source();

  std::string id;
  bool AutoDestroy = false;  // its object goes when it stops

 protected:
  void OnUpdateHook() override;

 private:
  Weak<AudioSource> source_;
  PlayState state_ = PlayState::None;
  float playedTime_ = 0;
};
