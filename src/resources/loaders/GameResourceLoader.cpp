/*
 * Asks for the bundle, lets the subclass take its asset out, and has the waiting requests
 * answered. Each `Load` takes one reference to the bundle, which `LoadAgain` or `Dispose` gives
 * back.
 */
#include "resources/loaders/GameResourceLoader.h"

#include "resources/GameResourcesManager.h"

void AbstractGameResourceLoader::Load() {
  AssetBundleManager::LoadAssetBundle(_url, {this, &AbstractGameResourceLoader::AssetBundleSuccessHandler},
                                      {this, &AbstractGameResourceLoader::AssetBundleFailHandler},
                                      _cacheOnDevice);
}

void AbstractGameResourceLoader::LoadAgain() {
  // Cleared before `Load`, which may report a new failure inside the call.
  _failed = false;
  _assetBundle = nullptr;
  AssetBundleManager::ReleaseAssetBundle(_url);
  Load();
}

void AbstractGameResourceLoader::AssetBundleSuccessHandler(const Ref<AssetBundle>& bundle) {
  if (_isDisposed) {
    return;
  }
  // Not inside the bundle's round of answers.
  _assetBundle = bundle;
  _delayedCall.Kill();
  _delayedCall = DelayedCall(0, {this, &AbstractGameResourceLoader::OnAssetBundleReady}).RealTime();
}

void AbstractGameResourceLoader::AssetBundleFailHandler() {
  if (_isDisposed) {
    return;
  }
  _failed = true;
  CheckIfReady();
}

void AbstractGameResourceLoader::OnAssetBundleReady() {
  // Copied because a callback in `CheckIfReady` may let go of this loader; no member is touched
  // after that call.
  const std::string url = _url;
  _failed = !TakeAsset(*_assetBundle);
  const bool isThere = !_failed;
  CheckIfReady();
  if (isThere) {
    GameResourcesManager::RetryEvent()(url);
  }
}

void AbstractGameResourceLoader::Dispose() {
  if (std::exchange(_isDisposed, true)) {
    return;
  }
  _delayedCall.Kill();
  _assetBundle = nullptr;
  // Those who still wait get no answer.
  ForgetRequests();
  AssetBundleManager::ReleaseAssetBundle(_url);
}
