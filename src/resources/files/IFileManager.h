#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Callback.h"

class FileDownloadLogger;

class IFileInfo {
 public:
  virtual ~IFileInfo() = default;
  virtual const std::string& Path() const = 0;
  virtual bool CacheOnDevice() const = 0;
  /// Of the server's answer; none if it is missing or empty, and for a copy from the device.
  virtual std::optional<std::string> TryGetResponseHeader(std::string_view key) const = 0;
};

/// What a load ended with.
class IFileContent {
 public:
  virtual ~IFileContent() = default;
  virtual const IFileInfo& FileInfo() const = 0;
  /// The file's bytes, which may be many; none if the load failed.
  virtual std::shared_ptr<const std::string> TryGetContent() const = 0;
};

using FileCallback = Callback<void(const IFileContent&)>;

/// Gives files of the content server, from the device if a copy is there. Each callback is called exactly
/// once, on the main thread and never inside `Load`.
class IFileManager {
 public:
  virtual ~IFileManager() = default;

  /// `path` is resolved against `baseUri`, so a base whose own path counts ends with "/". `cacheOnDevice`
  /// keeps a copy of what is downloaded.
  virtual void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                    FileCallback callback) = 0;
  /// Always downloads, even if the device has a copy, and tells the logger how that goes.
  virtual void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                    FileCallback callback, Ref<FileDownloadLogger> fileDownloadLogger) = 0;
};
