/*
 * Makes the file manager with the configured time-out, forwards loads to it and enters itself as
 * the default source for asset bundles. The time-out is taken once in `Init`, so the configuration
 * must be there by then, while the content server's address is looked up at each call.
 */
#include "app/managers/FilesAppManager.h"

#include "app/managers/ConfigurationManager.h"
#include "framework/app/IApp.h"
#include "resources/bundles/AssetBundleLoader.h"
#include "resources/files/FileDownloadLogger.h"
#include "resources/files/FileManager.h"
#include "resources/GameResourcesManager.h"

void FilesAppManager::Init() {
  const ConfigRecord& config = _application.Get<ConfigurationManager>()->Provider().Config();
  _fileManagerImpl = Make<FileManager>(config.FileTimeout);
  AssetBundleSource::Default() = {
      .fileManager = []() -> IFileManager* {
        // Bundles may ask when the application is gone; they then get null.
        return IApp::IsThere() ? IApp::Instance().Get<FilesAppManager>().Get() : nullptr;
      },
      .cdnUri = [] { return IApp::Instance().Get<ConfigurationManager>()->Provider().Config().CdnUri; }};
  InitCompleteEvent(*this);
}

void FilesAppManager::Deinit() {
  // Comes first, while the bundle source and the file manager are still in place.
  GameResourcesManager::ForgetUnused();
  AssetBundleSource::Default() = {};
  _fileManagerImpl = nullptr;
  DeinitCompleteEvent(*this);
}

void FilesAppManager::Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                           FileCallback callback) {
  // Needs the inner manager, so loads belong between `Init` and `Deinit`.
  _fileManagerImpl->Load(baseUri, path, cacheOnDevice, std::move(callback));
}

void FilesAppManager::Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                           FileCallback callback, Ref<FileDownloadLogger> fileDownloadLogger) {
  _fileManagerImpl->Load(baseUri, path, cacheOnDevice, std::move(callback), std::move(fileDownloadLogger));
}
