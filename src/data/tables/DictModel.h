#pragma once

#include <string>

#include "data/login/AuthData.h"
#include "data/tables/DictFile.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class FileDownloadLogger;
class IFileManager;
class IPlatformConfigurationProvider;

/// The static data and where they come from.
class DictModel final : public AbstractModel {
 public:
  DictModel(Ref<IFileManager> fileManager, Ref<IAuthDataProvider> authDataProvider,
            Ref<IPlatformConfigurationProvider> configurationProvider,
            Ref<::FileDownloadLogger> fileDownloadLogger);
  ~DictModel() override;
  void Dispose() override;

  /// Empty until the first file is ready.
  const Dicts& RawData() const { return _rawData; }
  /// Empty if there is no such asset.
  Row<protocol::dic::AssetDic> FindAsset(const std::string& assetId) const;
  void SetData(std::shared_ptr<const DictFile> file);

  /// Of the newest file, on the content server.
  std::string DownloadPath() const;

  Ref<IFileManager> FileManager;
  Ref<IAuthDataProvider> AuthDataProvider;
  Ref<IPlatformConfigurationProvider> ConfigurationProvider;
  Ref<::FileDownloadLogger> FileDownloadLogger;
  /// Of the file that is on its way; "" if there is none.
  std::string CurrentDownloadPath;

 private:
  std::shared_ptr<const DictFile> _file;
  Dicts _rawData;
};

class DictEvents final : public AbstractMVCEvents {
 public:
  /// Once for each file that has become ready.
  Event<> DictChangedEvent;
};
