#pragma once

#include "resources/bundles/AssetBundleLoader.h"

/// Shares one loader for each resource among all who ask for it. Each request is balanced by one release.
namespace AssetBundleManager {

/// The first request decides whether the device keeps a copy.
void LoadAssetBundle(const std::string& url, AssetBundleLoader::SuccessCallback successCallback,
                     AssetBundleLoader::FailCallback failCallback, bool cacheOnDevice);
void ReleaseAssetBundle(const std::string& url);

}  // namespace AssetBundleManager
