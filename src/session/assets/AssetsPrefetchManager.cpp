/*
 * Starts several prefetches side by side when the game starts and reports ready without waiting
 * for them. Gems and the player's pictures load on their own, while `Fetch` takes sounds, cults
 * and text sprites in turn and finally hands the text sprites over as fallbacks. `End` stops the
 * two routines it has kept, then disposes the parts.
 */
#include "data/caches/CacheManager.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/draw/TextSprites.h"
#include "engine/sound/AudioClip.h"
#include "framework/app/GameManagers.h"
#include "framework/config/UIResourceConsts.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "resources/bundles/TextSpriteSet.h"
#include "session/assets/AssetsPrefetch.h"
#include "session/assets/PreloaderFetcher.h"
#include "session/login/ServerTimeManager.h"
#include "session/user/UserManager.h"

namespace {

/// Loads what many screens need at once, while the game still starts: sounds, stones, pictures of the cults
/// and of the player. Nobody waits for it: a content server that can't be reached may hold up no start.
class AssetsPrefetchManager final : public GameManager, public ICombatGemsAssetsPrefetch {
 public:
  using GameManager::GameManager;

  Ref<SpriteAtlas> TryGetGemsSpriteAtlas(uint32_t setId) const override {
    // There is no `_gems` before `Start` and after `End`, so both give no atlas.
    return _gems ? _gems->TryGetGemsSpriteAtlas(setId) : Ref<SpriteAtlas>();
  }

 protected:
  void Start() override {
    _gems = Make<CombatGemsAssetsPrefetch>();
    _cults = Make<AssetsPrefetch>();
    _textSprites = Make<AssetsPrefetch>();
    _user = Make<UserAssetsPrefetch>(Game()->Get<UserManager>()->User(), Game()->Get<IDictProvider>());
    // Has to be set before `Fetch` starts, because `Fetch` awaits `_gemsFetch`.
    _gemsFetch = Routine::Start(_gems->Fetch(Game()->Get<IDictProvider>()));
    _fetch = Routine::Start(Fetch());
    _preloader = Make<PreloaderFetcher>();
    const uint64_t now = Game()->Get<ServerTimeManager>()->GetUnixTimeMilliseconds();
    Routine::Start(_preloader->Fetch(now, Game()->Get<IDictProvider>()));
    ReportReady();
  }
  void End() override {
    // Stopped before the parts are disposed, so that `Fetch` doesn't go on with disposed
    // prefetches and set fallbacks after the end. `_fetch` comes first, as it may be waiting for
    // `_gemsFetch`.
    for (const auto& fetch : {std::exchange(_fetch, {}), std::exchange(_gemsFetch, {})}) {
      if (fetch) {
        fetch->Stop();
      }
    }
    // The list is built in full before the loop begins, so all five fields are already empty when
    // the first part is disposed. A part is empty here if `Start` hasn't run.
    for (const Ref<Object>& part :
         {Ref<Object>(std::exchange(_gems, {})), Ref<Object>(std::exchange(_cults, {})),
          Ref<Object>(std::exchange(_textSprites, {})), Ref<Object>(std::exchange(_user, {})),
          Ref<Object>(std::exchange(_preloader, {}))}) {
      if (part) {
        part->Dispose();
      }
    }
  }

 private:
  Task<> Fetch() {
    const auto dicts = Game()->Get<IDictProvider>();
    FetchSounds(*dicts);
    co_await _cults->Fetch(CultAssets(*dicts));
    co_await _textSprites->Fetch({TextSpritesAsset(*dicts)});
    // No gems go into `sets`; this only puts off the fallbacks until each gem atlas has come or
    // failed.
    co_await _gemsFetch;
    std::vector<Ref<SpriteAtlas>> sets;
    // If the text sprites failed to load, there is no content and `SetFallbacks` gets an empty
    // list.
    for (const auto& set : _textSprites->GetContent<TextSpriteSet>()) {
      sets.push_back(set->Atlas());
    }
    TextSprites::Get().SetFallbacks(std::move(sets));
  }

  void FetchSounds(const IDictProvider& dicts) {
    std::vector<std::string> paths;
    for (const auto& row : dicts.D()->ui_sound_effects()) {
      // The cast to a reference throws `std::bad_cast` if the dictionary's provider isn't an
      // `IGameAssetProvider` too; the other helpers rely on the same.
      const std::string path = dynamic_cast<const IGameAssetProvider&>(dicts).GetAssetPath(row.asset_id());
      if (!path.empty()) {
        paths.push_back(path);
      }
    }
    // The callback ignores the clips and `Fetch` doesn't wait for them: the request is made for
    // the cache, and no member here holds the sounds.
    Game()->Get<CacheManager>()->AudioClipCache()->GetData([](int64_t, const std::vector<Ref<AudioClip>>&) {},
                                                           paths);
  }

  static AssetsPrefetch::AssetRow TextSpritesAsset(const IDictProvider& dicts) {
    const std::string id =
        DictExt::GetUIResourceAssetId(dicts.D(), UIResourceConsts::RICH_TEXT_DEFAUL_SPRITE_ASSET);
    return dynamic_cast<const IGameAssetProvider&>(dicts).GetAsset(id);
  }
  static std::vector<AssetsPrefetch::AssetRow> CultAssets(const IDictProvider& dicts) {
    std::vector<AssetsPrefetch::AssetRow> assets;
    // Generic, so that it takes the rows of both tables, as long as they have `assets()`. An asset
    // that two cults share is listed twice, and `AssetsPrefetch` then requests and releases it
    // twice.
    const auto add = [&](const auto& cults) {
      for (const auto& cult : cults) {
        for (const auto& asset : cult.assets()) {
          assets.push_back(dynamic_cast<const IGameAssetProvider&>(dicts).GetAsset(asset.asset_id()));
        }
      }
    };
    add(dicts.D()->cults());
    add(dicts.D()->clan_cults());
    return assets;
  }

  Ref<CombatGemsAssetsPrefetch> _gems;
  Ref<AssetsPrefetch> _cults;
  Ref<AssetsPrefetch> _textSprites;
  Ref<UserAssetsPrefetch> _user;
  Ref<PreloaderFetcher> _preloader;
  Ref<Routine> _gemsFetch;
  Ref<Routine> _fetch;
};

// Made known under the interface, since the class is in an unnamed namespace and can't be named by
// other sources.
const bool IS_KNOWN =
    GameManagers::Add<ICombatGemsAssetsPrefetch, AssetsPrefetchManager>("AssetsPrefetchManager");

}  // namespace
