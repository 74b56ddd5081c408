/*
 * Plays a short sound through AudioSource and checks that playing follows the time given to
 * MainLoop::Step, even while the game's clock stands still. SDL_mixer works in real time beside
 * that, so where its channels are counted the test waits for them, for 2000 tries at most.
 */
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <thread>

#include "AssetFolders.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Core/Clock.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"

namespace {
struct AudioTest : testing::Test {
  void SetUp() override { Assets::SetFolders({ASSETS, MADE_ASSETS}); }
  void TearDown() override {
    Clock::SetScale(1);
    Scenes::Clear();
  }
};
}  // namespace

TEST_F(AudioTest, ASoundLastsAsLongAsItsClip) {
  auto template_ = Templates::Parse(R"({"AudioSource": {"clip": "Sound/tap", "volume": 0.5}})", "Source.json");
  auto object = template_->Copy();
  AudioSource* source = object->Get<AudioSource>();
  ASSERT_TRUE(source->clip);
  float length = source->clip->Length();
  EXPECT_GT(length, 0.02f);
  EXPECT_LT(length, 2);

  source->Play();
  Clock::SetScale(0);  // a paused game doesn't stop it
  MainLoop::Step(length / 2);
  EXPECT_TRUE(source->IsPlaying());
  source->Pause();
  MainLoop::Step(length);
  EXPECT_FALSE(source->IsPlaying());
  source->Resume();
  EXPECT_TRUE(source->IsPlaying());
  // Half the clip ran before the pause and 0.6 of it runs now, which makes 1.1 lengths; the step
  // during the pause doesn't count.
  MainLoop::Step(length * 0.6);
  EXPECT_FALSE(source->IsPlaying());

  // Stops what still sounds on the channels, so that the counts below see this source alone.
  Mix_HaltChannel(-1);
  source->loop = true;
  source->Play();
  MainLoop::Step(length * 3);
  EXPECT_TRUE(source->IsPlaying());
  for (int i = 0; i < 2000 && Mix_Playing(-1) != 1; ++i) {  // the one before fades
    MainLoop::Step(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(Mix_Playing(-1), 1);
  object->SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  for (int i = 0; i < 2000 && Mix_Playing(-1); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_EQ(Mix_Playing(-1), 0);
}

TEST_F(AudioTest, WhatIsNoSoundGivesNone) {
  EXPECT_FALSE(AudioClip::Load("Sound/none"));
  EXPECT_FALSE(AudioClip::FromBytes(""));
  EXPECT_FALSE(AudioClip::FromBytes("RIFF....WAVE and then nothing of the kind"));
  // Without a clip there is no length to reach, so the source counts as playing until Stop.
  auto silent = SceneObject::New("silent")->Add<AudioSource>();
  silent->Play();
  MainLoop::Step(1);
  EXPECT_TRUE(silent->IsPlaying());
  silent->Stop();
}
