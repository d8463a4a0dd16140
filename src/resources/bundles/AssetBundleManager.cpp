/*
 * Keeps one loader for each url in a map, from the first request until its counter has fallen to
 * zero and it has disposed itself.
 */
#include "resources/bundles/AssetBundleManager.h"

#include <map>

namespace {

std::map<std::string, Ref<AssetBundleLoader>>& Storage() {
  // Never destroyed: at the program's end the engine is gone before it.
  static auto& storage = *new std::map<std::string, Ref<AssetBundleLoader>>;
  return storage;
}

// Runs from the loader's `Dispose`, so a loader that still waits for its disposal can be found and
// taken up again.
void Forget(const std::string& url) { Storage().erase(url); }

}  // namespace

void AssetBundleManager::LoadAssetBundle(const std::string& url,
                                         AssetBundleLoader::SuccessCallback successCallback,
                                         AssetBundleLoader::FailCallback failCallback, bool cacheOnDevice) {
  if (const auto found = Storage().find(url); found != Storage().end()) {
    // Held because a callback may release the url and so erase the map's entry.
    const Ref<AssetBundleLoader> loader = found->second;
    loader->DontDisposeOnLoad();
    loader->AddCallback(std::move(successCallback), std::move(failCallback));
    return;
  }
  auto loader = Make<AssetBundleLoader>(AssetBundleSource::Default(), url, cacheOnDevice);
  // Stored before a callback can run, so that a nested request for the url finds this loader.
  Storage().emplace(url, loader);
  loader->AddCallback(std::move(successCallback), std::move(failCallback));
  loader->Load();
}

void AssetBundleManager::ReleaseAssetBundle(const std::string& url) {
  if (const auto found = Storage().find(url); found != Storage().end()) {
    const Ref<AssetBundleLoader> loader = found->second;
    if (loader->RemoveReference()) {
      loader->DisposeOnLoad(Callback<void(const std::string&)>(&Forget));
    }
  }
}
