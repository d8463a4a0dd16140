#pragma once

#include <vector>

#include "engine/io/Http.h"
#include "resources/files/FileDownloadLogger.h"
#include "resources/files/IFileManager.h"

/// One download with its attempts, and everybody who waits for it.
class RemoteFileRequest final : public Object, public IFileInfo, public IFileContent {
 public:
  static constexpr int MAX_NUM_ATTEMPTS = 20;

  RemoteFileRequest(std::string uri, std::string path, bool cacheOnDevice, int timeout);

  const std::string& Path() const override { return _path; }
  bool CacheOnDevice() const override { return _cacheOnDevice; }
  std::optional<std::string> TryGetResponseHeader(std::string_view key) const override;
  const IFileInfo& FileInfo() const override { return *this; }
  std::shared_ptr<const std::string> TryGetContent() const override { return _content; }

  const std::string& Uri() const { return _request->message.url; }
  int Attempt() const { return _attempt; }
  bool IsExpired() const { return _attempt > MAX_NUM_ATTEMPTS; }
  HttpRequest& Request() const { return *_request; }
  Ref<HttpRequest> BeginAttempt();
  void EndAttempt();

  /// The outcome as the log names it.
  std::string_view ResultName() const;
  /// Seconds until the next attempt; none if the last one was good, or another one is of no use.
  std::optional<double> RetryDelay() const;
  std::string ToString() const;

  Ref<FileDownloadLogger> fileDownloadLogger;
  std::vector<FileCallback> callbacks;

 private:
  std::string _path;
  Ref<HttpRequest> _request;
  std::shared_ptr<const std::string> _content;
  int _attempt = 0;
  bool _cacheOnDevice;
};
