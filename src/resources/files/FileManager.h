#pragma once

#include <map>

#include "engine/Task.h"
#include "resources/files/IFileManager.h"

class RemoteFileRequest;

/// The client's way to the content server. Requests for a path that is under way join that download; a failed
/// attempt is repeated up to twenty times after growing delays. Copies lie in the app's data folder under
/// their path. What the server lacks isn't asked for again for some minutes, however many views show it.
class FileManager final : public Object, public IFileManager {
 public:
  /// `timeout`: seconds for each attempt, 0 = none.
  explicit FileManager(int timeout) : _timeout(timeout) {}

  void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
            FileCallback callback) override;
  void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice, FileCallback callback,
            Ref<FileDownloadLogger> fileDownloadLogger) override;

 private:
  void TryLoad(const std::string& baseUri, const std::string& path, bool cacheOnDevice, FileCallback callback,
               Ref<FileDownloadLogger> fileDownloadLogger = {});
  Task<> ReadCopy(std::string baseUri, std::string path, bool cacheOnDevice, FileCallback callback);
  Task<> Download(Ref<RemoteFileRequest> request);
  static Task<> Fetch(Ref<RemoteFileRequest> request);
  void Finish(const Ref<RemoteFileRequest>& request);
  bool IsMissing(const std::string& path);
  static Task<> TellMissing(std::string path, FileCallback callback);

  std::map<std::string, Ref<RemoteFileRequest>> _awaitRequests;
  /// What the server has said it lacks, and until when that is believed.
  std::map<std::string, double> _missing;
  int _timeout;
};
