#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/caches/ICache.h"
#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/audio/IGameAudio.h"

class AudioClip;
class IDictProvider;
class IGameAssetProvider;
class IUserSettings;

/// What the game plays, and where it finds it.
class AudioModel final : public AbstractModel {
 public:
  using AssetRow = Row<protocol::dic::AssetDic>;
  /// By the paths of assets.
  using Clips = ICache<std::string, Ref<AudioClip>>;

  AudioModel(Ref<IUserSettings> userSettings, Ref<Clips> audioCache, Ref<IDictProvider> dicts,
             Ref<IGameAssetProvider> assets, Ref<UserData> user);
  ~AudioModel() override;

  /// None if the static data has no such effect.
  AssetRow TryGetSoundAsset(Sounds sound);
  /// Those of its tracks that there are; none for an unknown list.
  const std::vector<AssetRow>& TryGetPlayListAssets(PlayLists playList);

  const Ref<IUserSettings> UserSettings;
  const Ref<Clips> AudioCache;
  /// The one that was chosen last, also while the music is off.
  PlayLists CurrentPlayList = PlayLists::UNKNOWN;
  /// None while there is no music.
  AssetRow CurrentMusic;

 private:
  Ref<IDictProvider> _dicts;
  Ref<IGameAssetProvider> _assets;
  std::map<Sounds, AssetRow> _soundAssetsCacheByKey;
  std::map<PlayLists, std::vector<AssetRow>> _playListAssetsCacheByName;
};

class AudioEvents final : public AbstractMVCEvents {
 public:
  Event<const Ref<AudioClip>&> PlaySoundEvent;
  Event<const Ref<AudioClip>&> PlayMusicEvent;
  Event<> StopMusicEvent;
};
