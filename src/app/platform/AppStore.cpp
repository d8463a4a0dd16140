/*
 * Joins the store's address, a fixed path and the package's id into a link; `StoreUri` is expected
 * without a slash at its end.
 */
#include "app/platform/AppStore.h"

#include "app/platform/SettingsAssets.h"
#include "engine/io/Assets.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/config/ResourcesConfigPaths.h"

void AppStore::OpenAppPage() {
  const auto& settings =
      Assets::Get().Settings<DistributionSettingsDataAsset>(ResourcesConfigPaths::DistributionSettings);
  ExternAppMethods::OpenURL(settings.StoreUri + "/store/apps/details?id=" + settings.PackageId);
}
