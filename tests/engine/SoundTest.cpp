#include <gtest/gtest.h>

#include "engine/motion/Tween.h"
#include "engine/sound/MixerSound.h"
#include "engine/testing/TestEngine.h"

namespace {

Ref<AudioClip> Clip(const std::string& name) {
  return AudioClip::Read(
      std::make_shared<const std::string>(Assets::Get().Read("sounds/" + name + ".ogg").value_or("")), name);
}

TEST(SoundTest, ClipsKnowTheirLength) {
  TestEngine test;
  EXPECT_NEAR(Clip("isle-day")->Length(), 80.6, 0.1);
  EXPECT_NEAR(Clip("button-click-1")->Length(), 0.08, 0.01);
  // What is no sound gives an empty reference and one line in the log, not an exception.
  EXPECT_FALSE(AudioClip::Read(std::make_shared<const std::string>("no sound"), "broken"));
  EXPECT_EQ(test.log.size(), 1u);
}

TEST(SoundTest, MusicVolumeFades) {
  TestEngine test;
  Sound& sound = Sound::Get();
  sound.SetMusic(Clip("isle-day"));
  sound.PlayMusic();
  Tween::To(sound, &Sound::MusicVolume, &Sound::SetMusicVolume, Sound::SILENT, 0.3f).OnComplete([&] {
    sound.StopMusic();
  });
  test.Advance(0.15);
  EXPECT_LT(sound.MusicVolume(), -40);
  EXPECT_TRUE(test.sound.playingMusic);
  test.Advance(0.15);
  EXPECT_EQ(sound.MusicVolume(), Sound::SILENT);
  EXPECT_FALSE(test.sound.playingMusic);
  // Louder than allowed is cut back to FULL.
  sound.SetMusicVolume(20);
  EXPECT_EQ(sound.MusicVolume(), Sound::FULL);
}

// The mixer runs on a thread of its own: clips may go, come back and overlap while it plays.
TEST(SoundTest, MixerBearsClipsThatGo) {
  TestEngine test;
  MixerSound sound;
  for (int i = 0; i < 40; ++i) {
    // The clip is held only by this temporary, so the mixer must keep what it still plays. Later,
    // empty references are passed for effect and music, and neither may be logged.
    sound.PlayEffect(Clip(i % 2 ? "button-click-1" : "add-mana"));
  }
  sound.SetMusic(Clip("isle-day"));
  sound.PlayMusic();
  sound.SetMusic(Clip("isle-evening"));
  sound.PlayMusic();
  sound.PlayEffect(nullptr);
  sound.SetMusic(nullptr);
  test.Advance(0.1);
  EXPECT_TRUE(test.log.empty());
}

}  // namespace
