/*
 * Holds the current data file together with the services and login data needed to fetch the next
 * one. `SetData` swaps in a newer file, while rows handed out before keep the older one alive.
 */
#include "data/tables/DictModel.h"

#include "framework/config/IPlatformConfigurationProvider.h"
#include "resources/files/FileDownloadLogger.h"
#include "resources/files/IFileManager.h"

DictModel::DictModel(Ref<IFileManager> fileManager, Ref<IAuthDataProvider> authDataProvider,
                     Ref<IPlatformConfigurationProvider> configurationProvider,
                     Ref<::FileDownloadLogger> fileDownloadLogger)
    : AbstractModel(nullptr),
      FileManager(std::move(fileManager)),
      AuthDataProvider(std::move(authDataProvider)),
      ConfigurationProvider(std::move(configurationProvider)),
      FileDownloadLogger(std::move(fileDownloadLogger)) {}

DictModel::~DictModel() = default;

void DictModel::Dispose() {
  AuthDataProvider = nullptr;
  ConfigurationProvider = nullptr;
  _rawData = nullptr;
  _file = nullptr;
  AbstractModel::Dispose();
}

Row<protocol::dic::AssetDic> DictModel::FindAsset(const std::string& assetId) const {
  const auto* asset = _file ? _file->FindAsset(assetId) : nullptr;
  // The row points at the asset but shares ownership of the whole file.
  return asset ? Row<protocol::dic::AssetDic>(_file, asset) : nullptr;
}

void DictModel::SetData(std::shared_ptr<const DictFile> file) {
  // `file` must not be null. It is shared here before the next line moves it away and leaves it
  // empty.
  _rawData = Dicts(file, &file->Tables());
  _file = std::move(file);
}

std::string DictModel::DownloadPath() const {
  const Ref<AuthData> login = AuthDataProvider->AuthData();
  // The name is read at each call, so the path follows a newer one.
  return login->DictPath + login->DictNameSource->GetValue();
}
