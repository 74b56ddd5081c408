// Plays one sound. It keeps the time by the frames, paused game or not, and falls silent when it is switched off.
#pragma once
#include "Engine/Audio/AudioClip.h"
#include "Engine/Scene/Component.h"

class AudioSource : public Component {
 public:
  AudioSource() : Component(kFrame) {}

  Ref<AudioClip> clip;
  bool loop = false;
  float volume = 1;                  // 0 to 1; may change while it plays
  static constexpr float pitch = 1;  // the library plays everything at its own speed

  void Play();  // from the beginning
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const { return playing_ && !paused_; }  // a sound that is over plays no more
  float Time() const { return time_; }

 protected:
  void Frame() override;
  void SwitchedOn(bool on) override;

 private:
  void Sound();
  bool Sounds() const;  // the channel is still its own

  bool playing_ = false, paused_ = false, sounded_ = false;
  float time_ = 0;
  int channel_ = 0;
};
