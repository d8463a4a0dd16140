/*
 * Declares a manager that is a file manager for its callers and passes their loads to an inner
 * one, which it holds from `Init` to `Deinit`.
 */
#pragma once

#include "framework/app/IBaseManager.h"
#include "resources/files/IFileManager.h"

class IApp;

/// The application's way to the content server, with the configured time-out.
class FilesAppManager final : public Object, public IBaseManager, public IFileManager {
 public:
  explicit FilesAppManager(IApp& application) : _application(application) {}

  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "FilesAppManager"; }

  void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
            FileCallback callback) override;
  void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice, FileCallback callback,
            Ref<FileDownloadLogger> fileDownloadLogger) override;

 private:
  // Only referred to, so the application must outlive this object.
  IApp& _application;
  // Empty outside that span, and both forms of `Load` use it without asking.
  Ref<IFileManager> _fileManagerImpl;
};
