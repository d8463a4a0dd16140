/*
 * Looks up effects and playlists in the static data by the names of their enum values, and
 * remembers each answer for the life of the model.
 */
#include "session/audio/AudioModel.h"

#include "data/player/UserSettings.h"
#include "data/tables/IDictProvider.h"
#include "engine/EnumNames.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"

AudioModel::AudioModel(Ref<IUserSettings> userSettings, Ref<Clips> audioCache, Ref<IDictProvider> dicts,
                       Ref<IGameAssetProvider> assets, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      UserSettings(std::move(userSettings)),
      AudioCache(std::move(audioCache)),
      _dicts(std::move(dicts)),
      _assets(std::move(assets)) {}

AudioModel::~AudioModel() = default;

AudioModel::AssetRow AudioModel::TryGetSoundAsset(Sounds sound) {
  // The empty entry goes in before the search, so an effect that isn't found is remembered as none
  // and not searched for again.
  const auto [known, isNew] = _soundAssetsCacheByKey.try_emplace(sound);
  if (isNew) {
    for (const auto& row : _dicts->D()->ui_sound_effects()) {
      if (row.key() == EnumName(sound)) {
        known->second = _assets->GetAsset(row.asset_id());
        break;
      }
    }
  }
  return known->second;
}

// The reference points into the map and stays valid when other lists are added, since `std::map`
// does not move its entries.
const std::vector<AudioModel::AssetRow>& AudioModel::TryGetPlayListAssets(PlayLists playList) {
  const auto [known, isNew] = _playListAssetsCacheByName.try_emplace(playList);
  if (isNew) {
    for (const auto& row : _dicts->D()->sound_playlists()) {
      if (row.name() == EnumName(playList)) {
        for (const auto& assetId : row.track_asset_ids()) {
          // Ids without an asset are left out: of three ids with the second unknown, two tracks
          // remain.
          if (const auto asset = _assets->GetAsset(assetId)) {
            known->second.push_back(asset);
          }
        }
        break;
      }
    }
  }
  return known->second;
}
