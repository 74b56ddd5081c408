/*
 * Starts, halts and ends one sound on the AudioSource of its object, with loop and volume from the
 * table. The state decides which calls count: Pause needs a playing sound, Resume a paused one,
 * and Stop takes either. Each frame adds to the time played until the clip's length is reached and
 * Stop follows.
 */
#include "Framework/System/Sound/SoundPlayer.h"

#include "Engine/Core/Clock.h"
#include "Framework/App/App.h"
#include "Framework/System/Config/ConfigSystem.h"

MEMBERS(SoundPlayer, BaseScript, id, AutoDestroy)

Found<AudioSource> SoundPlayer::Source() {
  if (!source_) source_ = Owner()->Get<AudioSource>();
  return source_.Get();
}

void SoundPlayer::Play(const std::string& soundId) {
  auto row = App::Config()->GetJson("sound", soundId);
  if (!row) return;
  state_ = PlayState::Playing;
  auto source = Source();
  source->loop = row->Int("loop") == 1;
  source->volume = row->Float("volume");
  source->Play();
}

void SoundPlayer::Play() {
  if (!IsPlaying()) Play(id);
}

void SoundPlayer::Stop() {
  if (state_ == PlayState::None) return;
  state_ = PlayState::None;
  playedTime_ = 0;
  if (auto source = Source()) source->Stop();
  if (AutoDestroy) Owner()->Destroy();
}

void SoundPlayer::Pause() {
  if (!IsPlaying()) return;
  state_ = PlayState::Paused;
  Source()->Pause();
}

void SoundPlayer::Resume() {
  if (!Paused()) return;
  state_ = PlayState::Playing;
  Source()->Resume();
}

void SoundPlayer::OnUpdateHook() {
  BaseScript::OnUpdateHook();
  auto source = Source();
  // A loop has no end of its own and goes on until Stop is called.
  if (!IsPlaying() || !source || !source->clip || source->loop) return;
  // At pitch 2 a clip of 10 seconds is over after 5.
  playedTime_ += Clock::UnscaledDelta() * source->pitch;  // a sound goes on while the game stands still
  if (playedTime_ >= source->clip->Length()) Stop();
}
