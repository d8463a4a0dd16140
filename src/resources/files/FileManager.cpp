/*
 * Gives files by their path from the device's copy, from the memory of what the server lacks, or
 * by a download. A download has one entry in `_awaitRequests`, which later requests for the path
 * join. `Download` runs the attempts through `Fetch`, writes the copy if one is wanted, and leaves
 * the answers to `Finish`. The entry stays until `Finish` removes it, so whoever asks during a
 * retry delay or the writing of the copy can still join.
 */
#include "resources/files/FileManager.h"

#include <algorithm>

#include "engine/io/Files.h"
#include "engine/Log.h"
#include "engine/text/Uri.h"
#include "engine/Time.h"
#include "framework/Debug.h"
#include "resources/files/RemoteFileRequest.h"

namespace {

constexpr double PROGRESS_INTERVAL = 0.1;
constexpr double MISSING_SECONDS = 300;
constexpr int NOT_FOUND = 404;
constexpr int GONE = 410;

/// A copy that was read from the device, or the failed end of a load that could not begin.
class LocalFileRequest final : public IFileInfo, public IFileContent {
 public:
  // Empty content becomes null, which is how the callback learns of a failure; `TellMissing`
  // relies on this.
  LocalFileRequest(std::string path, std::string content)
      : _path(std::move(path)),
        _content(content.empty() ? nullptr : std::make_shared<const std::string>(std::move(content))) {}

  const std::string& Path() const override { return _path; }
  bool CacheOnDevice() const override { return true; }
  std::optional<std::string> TryGetResponseHeader(std::string_view) const override { return std::nullopt; }
  const IFileInfo& FileInfo() const override { return *this; }
  std::shared_ptr<const std::string> TryGetContent() const override { return _content; }

 private:
  std::string _path;
  std::shared_ptr<const std::string> _content;
};

Task<> LogProgress(Ref<RemoteFileRequest> request) {
  // No byte count equals -1, so the first look is logged even at 0 bytes.
  int64_t logged = -1;
  while (!request->Request().IsDone()) {
    if (const int64_t bytes = request->Request().ReceivedBytes();
        bytes != logged && request->fileDownloadLogger) {
      logged = bytes;
      request->fileDownloadLogger->LogDownload(request->Uri(), static_cast<uint64_t>(bytes));
    }
    co_await Seconds(PROGRESS_INTERVAL);
  }
}

}  // namespace

void FileManager::Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                       FileCallback callback) {
  // A copy on the device is used even if the server has said that it lacks the path.
  if (Files::Get().Exists(path)) {
    Routine::Start(ReadCopy(baseUri, path, cacheOnDevice, std::move(callback)));
  } else if (IsMissing(path)) {
    Routine::Start(TellMissing(path, std::move(callback)));
  } else {
    TryLoad(baseUri, path, cacheOnDevice, std::move(callback));
  }
}

void FileManager::Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                       FileCallback callback, Ref<FileDownloadLogger> fileDownloadLogger) {
  // Goes past both the copy and the `_missing` table, so the server is asked even after a recent
  // 404.
  TryLoad(baseUri, path, cacheOnDevice, std::move(callback), std::move(fileDownloadLogger));
}

// An entry is dropped when its time is reached. A 404 at 100 s after the start is believed until
// 400 s: a load at 250 s is told of the failure at once, one at 400 s asks the server again.
bool FileManager::IsMissing(const std::string& path) {
  const auto found = _missing.find(path);
  if (found == _missing.end() || Time::SinceStart() < found->second) {
    return found != _missing.end();
  }
  _missing.erase(found);
  return false;
}

Task<> FileManager::TellMissing(std::string path, FileCallback callback) {
  // The callback never comes inside `Load`.
  co_await NextFrame();
  callback(LocalFileRequest(std::move(path), {}));
}

Task<> FileManager::ReadCopy(std::string baseUri, std::string path, bool cacheOnDevice,
                             FileCallback callback) {
  auto reading = Files::Get().Read(path);
  std::optional<std::string> bytes = co_await reading;
  if (!bytes || bytes->empty()) {
    // It would fail every later load too.
    Files::Get().Delete(path);
    TryLoad(baseUri, path, cacheOnDevice, std::move(callback));
    co_return;
  }
  // The path on the device, not the one asked for: AssetBundleLoader tells a copy from a fresh
  // download by this difference.
  callback(LocalFileRequest(Files::Get().PathOf(path), std::move(*bytes)));
}

void FileManager::TryLoad(const std::string& baseUri, const std::string& path, bool cacheOnDevice,
                          FileCallback callback, Ref<FileDownloadLogger> fileDownloadLogger) {
  // A new path gets a null entry here, which is filled in below.
  auto& entry = _awaitRequests[path];
  if (entry) {
    auto& callbacks = entry->callbacks;
    // A callback that already waits isn't added twice, so it gets one answer for both requests.
    // The first request's `cacheOnDevice` and logger hold for all who join.
    if (std::find(callbacks.begin(), callbacks.end(), callback) == callbacks.end()) {
      callbacks.push_back(std::move(callback));
    }
    return;
  }
  entry = Make<RemoteFileRequest>(ResolveLink(baseUri, path), path, cacheOnDevice, _timeout);
  entry->callbacks.push_back(std::move(callback));
  entry->fileDownloadLogger = std::move(fileDownloadLogger);
  Routine::Start(Download(entry));
}

Task<> FileManager::Download(Ref<RemoteFileRequest> request) {
  if (request->Uri().empty() || Files::Get().PathOf(request->Path()).empty()) {
    Debug::LogWarning("'{0}' is no path of a content server", request->Path());
    // The callback may not come inside `Load` either.
    co_await NextFrame();
  } else {
    co_await Fetch(request);
  }
  const auto content = request->TryGetContent();
  // Written before the callbacks run, so a receiver that finds the bytes unusable can delete the
  // copy. An empty file isn't kept, as `ReadCopy` would reject it.
  if (content && request->CacheOnDevice() && !content->empty()) {
    auto writing = Files::Get().WriteCopy(request->Path(), content);
    co_await writing;
  }
  Finish(request);
}

Task<> FileManager::Fetch(Ref<RemoteFileRequest> request) {
  for (;;) {
    auto fetching = request->BeginAttempt()->Fetch();
    Ref<Routine> progress;
    if (request->fileDownloadLogger) {
      progress = Routine::Start(LogProgress(request));
    }
    co_await fetching;
    request->EndAttempt();
    if (progress) {
      progress->Stop();
    }
    const auto delay = request->RetryDelay();
    // No delay means either success or giving up; `Finish` tells them apart by the content.
    if (!delay) {
      co_return;
    }
    if (request->fileDownloadLogger) {
      // Not awaited, so that the host lookup for the log doesn't hold up the next attempt.
      Routine::Start(request->fileDownloadLogger->LogDownloadAttempt(request->Uri(), request->Attempt(),
                                                                     std::string(request->ResultName()),
                                                                     request->Request().Answer().status));
    }
    co_await RealSeconds(*delay);
  }
}

// `request` must not be the map's own reference, which the erasure destroys; `Download` passes its
// parameter.
void FileManager::Finish(const Ref<RemoteFileRequest>& request) {
  // Let go of first: a callback may load the same path again.
  _awaitRequests.erase(request->Path());
  // Only an answer of the server counts as lacking the file; after a connection failure the next
  // load tries again. Noted before the callbacks, so that one which loads the path again finds the
  // entry.
  if (request->Request().State() == HttpState::FINISHED) {
    const int status = request->Request().Answer().status;
    if (status == NOT_FOUND || status == GONE) {
      _missing[request->Path()] = Time::SinceStart() + MISSING_SECONDS;
    }
  }
  // The list is taken out first, so the loop isn't disturbed by what a callback does to the
  // request.
  for (const auto& callback : std::exchange(request->callbacks, {})) {
    Guarded([&] { callback(*request); });
  }
  request->fileDownloadLogger = nullptr;
  if (!request->TryGetContent()) {
    const bool isHttpError = request->Request().State() == HttpState::FINISHED;
    Debug::LogError("FM {}. FileRequest: {}", isHttpError ? "HTTP_Error" : "Error", request->ToString());
  }
}
