#include "Engine/Audio/AudioSource.h"

#include <SDL_mixer.h>

#include "Engine/Core/Clock.h"

MEMBERS(AudioSource, Component, clip, loop, volume)

namespace {
constexpr int kFadeOut = 30;  // milliseconds: an abrupt end clicks

// Who began the sound of a channel last. Only compared.
std::vector<const AudioSource*>& Channels() {
  static auto& channels = *new std::vector<const AudioSource*>(static_cast<size_t>(Mix_AllocateChannels(-1)));
  return channels;
}
}  // namespace

bool AudioSource::Sounds() const {
  return sounded_ && channel_ >= 0 && Channels()[static_cast<size_t>(channel_)] == this && Mix_Playing(channel_);
}

// Begins to be heard as soon as the clip is decoded.
void AudioSource::Sound() {
  int loudness = static_cast<int>(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME);
  if (Sounds()) Mix_Volume(channel_, loudness);
  if (sounded_) return;
  Mix_Chunk* chunk = clip ? clip->Decoded() : nullptr;
  if (!chunk) return;
  sounded_ = true;
  channel_ = Mix_GroupAvailable(-1);
  if (channel_ < 0) return;  // so many play already that nobody would hear it
  Channels()[static_cast<size_t>(channel_)] = this;
  Mix_Volume(channel_, loudness);
  Mix_PlayChannel(channel_, chunk, loop ? -1 : 0);
}

void AudioSource::Play() {
  Stop();
  playing_ = true;
  Sound();
}

void AudioSource::Stop() {
  if (Sounds()) {
    if (paused_)
      Mix_HaltChannel(channel_);
    else
      Mix_FadeOutChannel(channel_, kFadeOut);
    Channels()[static_cast<size_t>(channel_)] = nullptr;
  }
  playing_ = paused_ = sounded_ = false;
  time_ = 0;
}

void AudioSource::Pause() {
  if (!playing_ || std::exchange(paused_, true)) return;
  if (Sounds()) Mix_Pause(channel_);
}

void AudioSource::Resume() {
  if (!std::exchange(paused_, false)) return;
  if (Sounds()) Mix_Resume(channel_);
}

void AudioSource::Frame() {
  if (!IsPlaying()) return;
  Sound();
  time_ += Clock::UnscaledDelta();
  if (clip && !loop && time_ >= clip->Length()) playing_ = false;  // the last notes end by themselves
}

void AudioSource::SwitchedOn(bool on) {
  if (!on) Stop();
}
