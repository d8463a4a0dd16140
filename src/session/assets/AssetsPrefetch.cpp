/*
 * Loads assets ahead of use and holds them until disposal. `Request` turns the resource manager's
 * callbacks into something a coroutine can await, and `AssetsPrefetch` collects what comes and
 * releases each row it asked for. The two other classes build on it: one keeps a prefetch for each
 * set of gems in use, the other swaps its prefetch whenever the player's look changes.
 */
#include "session/assets/AssetsPrefetch.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictWrappers.h"
#include "data/tables/IDictProvider.h"
#include "engine/scene/Component.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "resources/GameResourcesManager.h"

namespace {

using protocol::dic::AssetDic;
using Load = CompletionSource<Ref<Object>>;

template <class T>
GameResourcesManager::ReadyDelegate<T> Ready(const Ref<Load>& load) {
  return [load](const Ref<T>& content, const std::string&) { load->Complete(content); };
}

/// Answers with the content, or with none.
Ref<Load> Request(const AssetDic& asset) {
  const auto load = Make<Load>();
  // A failure completes the load as well, with no content. Otherwise `Fetch` would wait for it
  // without end.
  const auto failed = [load](const std::string&) { load->Complete({}); };
  switch (asset.asset_kind_id()) {
    case AssetDic::IMAGE:
      GameResourcesManager::GetTexture(asset.path(), Ready<Texture>(load), failed, true);
      break;
    case AssetDic::ANIMATION:
      // Only the resource stays; each who shows it gets a copy.
      GameResourcesManager::GetAnimation(
          asset.path(),
          [load](const Ref<IGameAnimation>& animation, const std::string&) {
            animation->GetComponent().GetObject().Destroy();
            // Completed with none, so `GetContent` doesn't find animations; the row held by
            // `Fetch` is what keeps the resource until `Dispose`.
            load->Complete({});
          },
          failed, true);
      break;
    case AssetDic::SOUND:
      GameResourcesManager::GetAudioClip(asset.path(), Ready<AudioClip>(load), failed, true);
      break;
    case AssetDic::ATLAS:
      GameResourcesManager::GetSpriteAtlas(asset.path(), Ready<SpriteAtlas>(load), failed, true);
      break;
    case AssetDic::RICH_TEXT_SPRITE_ATLAS:
      GameResourcesManager::GetRichTextSpriteAsset(asset.path(), Ready<TextSpriteSet>(load), failed, true);
      break;
    default:
      // Nothing was requested for another kind, so there is no load: `Fetch` then neither waits
      // for the row nor holds it for release.
      return {};
  }
  return load;
}

}  // namespace

Task<> AssetsPrefetch::Fetch(std::vector<AssetRow> assets) {
  // The coroutine itself has only a plain `this`; this reference keeps the object alive while it
  // waits, even if its owner has let go of it.
  const Ref<AssetsPrefetch> alive(this);
  std::vector<Ref<Load>> loads;
  for (const auto& asset : assets) {
    if (const auto load = asset && !_isDisposed ? Request(*asset) : Ref<Load>()) {
      // Held from the request on, not from the arrival, so `Dispose` also releases what is still
      // loading or has failed.
      _held.push_back(asset);
      loads.push_back(load);
    }
  }
  // All requests are out before the first wait, so a slow asset doesn't delay the start of the
  // others. The content ends up in the order of the rows, not of arrival.
  for (const auto& load : loads) {
    const Ref<Object> content = co_await load->Result();
    // `Dispose` may have run during the wait. The row is released by then, so late content mustn't
    // be kept.
    if (content && !_isDisposed) {
      _content.push_back(content);
    }
  }
}

void AssetsPrefetch::Dispose() {
  _isDisposed = true;
  _content.clear();
  for (const auto& asset : std::exchange(_held, {})) {
    GameResourcesManager::Release(*asset);
  }
}

Task<> CombatGemsAssetsPrefetch::Fetch(Ref<IDictProvider> dicts) {
  const Ref<CombatGemsAssetsPrefetch> alive(this);
  const Dicts tables = dicts->D();
  const auto assets = As<IGameAssetProvider>(dicts);
  std::vector<Ref<Routine>> loads;
  for (const auto& set : tables->game_field_gems()) {
    // Only the default sets and those that some row of `combat_gem_sets` refers to are loaded.
    const bool isUsed = set.is_default() ||
                        std::ranges::any_of(tables->combat_gem_sets(),
                                            [&](const auto& row) { return row.set_id() == set.set_id(); });
    if (isUsed) {
      const auto atlas = Make<AssetsPrefetch>();
      // Entered before its load starts, so `TryGetGemsSpriteAtlas` may already find the prefetch,
      // but gets no atlas from it until that has come.
      _gemsSpriteAtlas[set.set_id()] = atlas;
      loads.push_back(Routine::Start(atlas->Fetch({assets->GetAsset(AssetOf(set, set.ATLAS))})));
    }
  }
  for (const auto& load : loads) {
    co_await load;
  }
}

Ref<SpriteAtlas> CombatGemsAssetsPrefetch::TryGetGemsSpriteAtlas(uint32_t setId) const {
  const auto found = _gemsSpriteAtlas.find(setId);
  const auto atlases = found != _gemsSpriteAtlas.end() ? found->second->GetContent<SpriteAtlas>()
                                                       : std::vector<Ref<SpriteAtlas>>();
  return atlases.empty() ? Ref<SpriteAtlas>() : atlases.front();
}

void CombatGemsAssetsPrefetch::Dispose() {
  for (const auto& [id, atlas] : std::exchange(_gemsSpriteAtlas, {})) {
    atlas->Dispose();
  }
}

void UserAssetsPrefetch::OnMade() {
  _user->OnUserAprChangedEvent += {this, &UserAssetsPrefetch::HandleAprChanged};
  // The event tells only later changes, so the current look is loaded by hand.
  HandleAprChanged(_user->Apr());
}

// Without a look the list stays empty: the new prefetch then loads nothing, and the former
// pictures are still released.
void UserAssetsPrefetch::HandleAprChanged(const Ref<AprDicWrapper>& apr) {
  std::vector<AssetsPrefetch::AssetRow> assets;
  if (apr) {
    const auto& row = *apr->Data();
    for (const std::string& id : {AprDicExt::Get128AssetId(row), AprDicExt::Get256AssetId(row),
                                  AprDicExt::Get1024AssetId(row), AprDicExt::Get1024CombatAssetId(row)}) {
      // An empty id becomes an empty row, which `Fetch` leaves out.
      assets.push_back(id.empty() ? AssetsPrefetch::AssetRow()
                                  : As<IGameAssetProvider>(_dicts)->GetAsset(id));
    }
  }
  // The new ones first: what both looks share isn't loaded again.
  const auto before = std::exchange(_pictures, Make<AssetsPrefetch>());
  Routine::Start(_pictures->Fetch(std::move(assets)));
  if (before) {
    before->Dispose();
  }
}

void UserAssetsPrefetch::Dispose() {
  // Unsubscribed first, as a change of look after this would start a new prefetch that nobody
  // disposes.
  _user->OnUserAprChangedEvent -= {this, &UserAssetsPrefetch::HandleAprChanged};
  if (const auto pictures = std::exchange(_pictures, {})) {
    pictures->Dispose();
  }
}
