/*
 * Picks the preloader row that holds at the given time, has its background image fetched, and
 * keeps the image's path, the end date and the colour as JSON in the local props. `Fetch` reads
 * the tables and the stored note first, then waits for the image, and writes the new note only
 * after that wait. `Dispose` sets a flag which `Fetch` checks once the wait is over.
 */
#include "session/assets/PreloaderFetcher.h"

#include "app/start/PreloaderBackgroundLoader.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/io/Json.h"
#include "framework/LocalProps.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicInterface.pb.h"
#include "session/assets/AssetsPrefetch.h"

namespace {

using Background = PreloaderBackgroundLoader::PreloaderBackgroundDto;

constexpr auto SCOPE = LocalProps::Scopes::Application;
constexpr auto NAME = LocalProps::Names::PreloaderSkinJson;

/// The one that has begun first, of those that hold now.
const protocol::dic::PreloaderDic* FindCurrent(const protocol::dic::Dictionaries& tables, uint64_t now) {
  const protocol::dic::PreloaderDic* current = nullptr;
  for (const auto& row : tables.preloaders()) {
    // The end is exclusive: with rows 100-200 and 200-300, only the second holds at 200. On equal
    // starts the row that comes first in the table stays.
    if (row.start_date() <= now && now < row.end_date() &&
        (!current || row.start_date() < current->start_date())) {
      current = &row;
    }
  }
  return current;
}

}  // namespace

PreloaderFetcher::PreloaderFetcher() : _assetsPrefetch(Make<AssetsPrefetch>()) {}

Task<> PreloaderFetcher::Fetch(uint64_t now, Ref<IDictProvider> dicts) {
  // Members are used again after the wait, so the object must outlive it even if its owner lets
  // go.
  const Ref<PreloaderFetcher> alive(this);
  const Dicts tables = dicts->D();
  const auto props = Make<LocalProps>("Application")->Load();
  const auto* row = FindCurrent(*tables, now);
  if (!row) {
    // With no row for now, an old note would go on dressing the next start.
    props->Remove(SCOPE, NAME)->Commit();
    co_return;
  }
  const auto asset =
      As<IGameAssetProvider>(dicts)->GetAsset(PreloaderDicExt::GetBackgroundImageAssetId(*row));
  std::string stored;
  Background background;
  props->TryGetProp(SCOPE, NAME, stored);
  // What can't be read counts as none.
  FromJson(stored, background);
  if (!asset || asset->path() == background.AssetPath) {
    co_return;
  }
  co_await _assetsPrefetch->Fetch({asset});
  if (!_isDisposed) {
    background = {asset->path(), static_cast<int64_t>(row->end_date()), row->html_background_color()};
    // Others may have written to this storage meanwhile.
    Make<LocalProps>("Application")->Load()->SetProp(SCOPE, NAME, ToJson(background))->Commit();
  }
}

void PreloaderFetcher::Dispose() {
  _isDisposed = true;
  _assetsPrefetch->Dispose();
}
