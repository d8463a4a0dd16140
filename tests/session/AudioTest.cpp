/*
 * Checks which music and effects reach the engine's sound when lists change, are switched off or
 * load late. The controller picks tracks from the dictionaries, gets their clips from a scripted
 * loader, and the mediator passes them to the engine, where Music reads the name of what is
 * playing. Time moves only through Advance, so changes that take a while need it before they can
 * be checked.
 */
#include <gmock/gmock.h>

#include "data/player/UserSettings.h"
#include "engine/testing/TestEngine.h"
#include "session/audio/AudioSourceMediator.h"
#include "tests/data/GivenDicts.h"

namespace {

/// Clips that arrive when the test says so, or at once.
class ScriptedClips final : public Object, public AudioModel::Clips {
 public:
  float Ttl() const override { return 0; }
  // Answers before it returns unless isSlow is set; otherwise the callback waits for Arrive. Only
  // the first path is used, so the list must not be empty.
  int64_t GetData(ResultCallback callback, const std::vector<std::string>& paths) override {
    if (!isSlow) {
      callback(0, {Clip(paths.front())});
      return 0;
    }
    waiting.emplace_back(std::move(callback), paths.front());
    return static_cast<int64_t>(waiting.size());
  }
  int32_t Reset(const std::vector<std::string>&) override { return 0; }
  // Late ones come all the same: a sound that is cancelled may have been on its way.
  bool Cancel(int64_t) override { return false; }

  void Arrive() {
    // The list is emptied before the callbacks run, so a callback that asks for another clip adds
    // to the new list and doesn't disturb this loop.
    for (const auto& [callback, path] : std::exchange(waiting, {})) {
      callback(1, {Clip(path)});
    }
  }

  bool isSlow = false;
  std::vector<std::pair<ResultCallback, std::string>> waiting;

 private:
  // Every clip has the same sound but bears its path as name, which is how tests tell "day" from
  // "arena".
  static Ref<AudioClip> Clip(const std::string& path) {
    return AudioClip::Read(
        std::make_shared<const std::string>(Assets::Get().Read("sounds/button-click-1.ogg").value_or("")),
        path);
  }
};

class GivenAssets final : public Object, public IGameAssetProvider {
 public:
  explicit GivenAssets(Dicts dicts) : _dicts(std::move(dicts)) {}

  Row<protocol::dic::AssetDic> GetAsset(const std::string& assetId) const override {
    for (const auto& row : _dicts->assets()) {
      if (row.asset_id() == assetId) {
        return PartOf(_dicts, row);
      }
    }
    return {};
  }
  std::string GetAssetPath(const std::string&) const override { return {}; }

 private:
  Dicts _dicts;
};

class AudioTest : public testing::Test {
 protected:
  // Running the controller already starts the main theme, so a test begins with music unless it
  // stops it.
  AudioTest() { audio->Run(); }
  ~AudioTest() override {
    audio->End();
    speaker->Dispose();
  }

  std::string Music() const { return test.sound.playingMusic ? test.sound.playingMusic->Name() : "none"; }

  TestEngine test;
  Ref<GivenDicts> dicts = Make<GivenDicts>(R"(
      assets { asset_id: "a" path: "day" } assets { asset_id: "b" path: "evening" }
      assets { asset_id: "c" path: "arena" } assets { asset_id: "d" path: "click" }
      sound_playlists { name: "MAIN_THEME" track_asset_ids: ["a", "b"] }
      sound_playlists { name: "ARENA_COMBAT_THEME" track_asset_ids: ["c", "c"] }
      sound_playlists { name: "COMBAT_WITH_MONSTER_THEME" }
      ui_sound_effects { key: "BUTTON_CLICK_1" asset_id: "d" })");
  Ref<UserSettingsStub> settings = Make<UserSettingsStub>();
  Ref<ScriptedClips> clips = Make<ScriptedClips>();
  Ref<AudioController> audio = Make<AudioController>(
      Make<AudioModel>(settings, clips, dicts, Make<GivenAssets>(dicts->D()), Ref<UserData>()),
      Make<AudioEvents>());
  Ref<AudioSourceMediator> speaker = Make<AudioSourceMediator>(audio);
};

TEST_F(AudioTest, TracksFollowEachOtherAndListsGiveWay) {
  // Either track of the list may come first, so the test goes by the one it finds.
  const std::string first = Music();
  EXPECT_THAT(first, testing::AnyOf("day", "evening"));
  audio->PlayMusic(PlayLists::MAIN_THEME);
  // Asking for the list that is already playing doesn't start it anew.
  EXPECT_EQ(Music(), first);
  test.Advance(0.1);
  EXPECT_EQ(Music(), first == "day" ? "evening" : "day");

  // A list with the same track twice, and one without any.
  audio->PlayMusic(PlayLists::ARENA_COMBAT_THEME);
  test.Advance(0.5);
  EXPECT_EQ(Music(), "arena");
  // The volume has to be back at full once the new list has taken over.
  EXPECT_EQ(Sound::Get().MusicVolume(), Sound::FULL);
  audio->PlayMusic(PlayLists::COMBAT_WITH_MONSTER_THEME);
  audio->StopMusic();
  test.Advance(0.5);
  EXPECT_EQ(Music(), "none");
}

TEST_F(AudioTest, WhatIsSwitchedOffIsSilent) {
  audio->SetMusicEnabled(false);
  audio->SetSoundFXEnabled(false);
  test.Advance(0.5);
  audio->PlayMusic(PlayLists::ARENA_COMBAT_THEME);
  audio->PlaySound(Sounds::BUTTON_CLICK_1);
  EXPECT_EQ(Music(), "none");
  EXPECT_TRUE(test.sound.effects.empty());

  // The arena list asked for while music was off is remembered and starts now, without another
  // PlayMusic.
  audio->SetMusicEnabled(true);
  audio->SetSoundFXEnabled(true);
  audio->PlaySound(Sounds::BUTTON_CLICK_1);
  audio->PlaySound(Sounds::TIMER_TEASER);
  EXPECT_EQ(Music(), "arena");
  // One effect: the click made while effects were off isn't caught up on, and TIMER_TEASER has no
  // row in the dictionaries.
  EXPECT_EQ(test.sound.effects.size(), 1u);
}

TEST_F(AudioTest, TracksThatComeTooLateAreDropped) {
  audio->StopMusic();
  test.Advance(0.5);
  // Set after the fixture has loaded its first track at once, and after the music has stopped, so
  // that just the lists below are waiting.
  clips->isSlow = true;
  audio->PlayMusic(PlayLists::MAIN_THEME);
  audio->PlayMusic(PlayLists::ARENA_COMBAT_THEME);
  // Both lists deliver, the main theme first, but the one asked for last is what plays.
  clips->Arrive();
  EXPECT_EQ(Music(), "arena");
  audio->PlayMusic(PlayLists::MAIN_THEME);
  audio->StopMusic();
  clips->Arrive();
  test.Advance(0.5);
  EXPECT_EQ(Music(), "none");
}

}  // namespace
