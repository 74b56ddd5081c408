/*
 * Plays clicks, effects and music through the sound system of a launched app, and steps the main
 * loop by hand so that whole clips pass in one call. Effects get sources that vanish once they
 * have ended; music prefers a source which the scene already has under the given name. The number
 * of sources in the scenes shows whether anything was left behind, so the destructor clears them
 * after each test.
 */
#include "Framework/System/Sound/SoundSystem.h"

#include <gtest/gtest.h>

#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Sound/SoundPlayer.h"
#include "tests/Expected.h"

namespace {
struct SoundSystemTest : testing::Test {
  SoundSystemTest() {
    App::Launch();
    while (!App::Started()) MainLoop::Step(0.02);
    sound = App::Sound().Get();
  }
  ~SoundSystemTest() override { Scenes::Clear(); }
  static size_t Sources() { return Scenes::All<AudioSource>().size(); }

  // Weak, as the app owns the system.
  Weak<SoundSystem> sound;
};
}  // namespace

TEST_F(SoundSystemTest, EffectsEndByThemselves) {
  Weak<AudioSource> first = sound->Click(), second = sound->PlayEffect(7);
  ASSERT_TRUE(first && second);
  EXPECT_NE(first, second);
  EXPECT_TRUE(first->IsPlaying());
  App::ChangeScene("login");  // they go on
  float length = std::max(first->clip->Length(), second->clip->Length());
  MainLoop::Step(0.02);
  sound->Pause();
  // Longer than either clip, so both would have ended here were they not paused.
  MainLoop::Step(length + 1);
  EXPECT_TRUE(first && second);
  sound->Resume();
  MainLoop::Step(length);
  MainLoop::Step(0.02);
  EXPECT_FALSE(first || second);

  Expected::Error("json data not found: sound[none]");
  EXPECT_FALSE(sound->PlayEffect("none"));
  // A null prefab under the name of the click turns it off: no source is made, and no error is
  // expected.
  sound->AddPrefab("tap", nullptr);
  EXPECT_FALSE(sound->Click());
  EXPECT_EQ(Sources(), 0u);
}

TEST_F(SoundSystemTest, MusicStaysOnTheSourceOfTheScene) {
  auto object = SceneObject::New("bgm");
  auto* bgm = object->Add<AudioSource>();
  EXPECT_EQ(sound->PlayMusic(101, "bgm"), bgm);
  EXPECT_EQ(sound->PlayMusic(2, "bgm"), bgm);
  EXPECT_TRUE(bgm->loop);
  EXPECT_FLOAT_EQ(bgm->volume, 0.6f);
  // Far beyond the piece, to show that it loops.
  MainLoop::Step(1000);
  EXPECT_TRUE(bgm->IsPlaying());
  EXPECT_EQ(object->name, "bgm");

  sound->SetMusicEnabled(false);
  EXPECT_FALSE(bgm->IsPlaying());
  EXPECT_FALSE(sound->PlayMusic(2, "bgm"));
  EXPECT_TRUE(sound->Enabled());
  // The 7 is only a default: music_en was written as 0, while effect_en was never stored and gives
  // the 7 back.
  EXPECT_EQ(EncryptedPrefs::GetInt("music_en", 7), 0);
  EXPECT_EQ(EncryptedPrefs::GetInt("effect_en", 7), 7);
  sound->SetMusicEnabled(true);

  // Without one, two pieces never play at once.
  object->Destroy();
  // The destroyed source must be gone before music looks for one by that name.
  MainLoop::Step(0.02);
  sound->PlayMusic(101, "bgm");
  sound->PlayMusic(102, "bgm");
  EXPECT_EQ(Sources(), 1u);
  sound->StopMusic();
  MainLoop::Step(0.02);
  EXPECT_EQ(Sources(), 0u);
}
