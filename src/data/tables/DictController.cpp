/*
 * Fetches the file of static data, hands it to the model and tells listeners. A run first clears
 * old copies, listens for a new file name, logs a ping and then loads; the content is parsed by a
 * worker before the tables are swapped in, and FinishLoad decides what comes next.
 * CurrentDownloadPath doubles as the busy flag: it is set from the request until FinishLoad or a
 * stop, and LoadDict refuses while it is filled. The routine field holds the current ping, parsing
 * or pause, so that a stop can end it.
 */
#include "data/tables/DictController.h"

#include <algorithm>

#include "engine/io/Files.h"
#include "engine/io/Workers.h"
#include "engine/Log.h"
#include "framework/config/IPlatformConfigurationProvider.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Dic.pb.h"
#include "resources/files/FileDownloadLogger.h"
#include "resources/files/IFileManager.h"

namespace {

constexpr double FIRST_PAUSE = 1;
constexpr double LONGEST_PAUSE = 60;

/// The folder of a path, with its "/"; "" if it has none.
std::string_view FolderOf(std::string_view path) { return path.substr(0, path.rfind('/') + 1); }

/// The server names the file, and the copy on the device gets the same name: nothing may lead to another
/// server, out of the data folder or into its top, where other files lie.
bool IsAllowed(std::string_view path) {
  // With these rules "dicts/12.bin" passes, while "12.bin" has no folder, "dicts/" names no file
  // and "/dicts/12.bin" starts at the root.
  return path.find_first_of(":\\?#") == std::string_view::npos && path.find("..") == std::string_view::npos &&
         path.find("//") == std::string_view::npos && path.find('/') != 0 && !FolderOf(path).empty() &&
         !path.ends_with('/');
}

}  // namespace

void DictController::HandleRun() {
  PruneOldDictionaries();
  Listen(Model()->AuthDataProvider->AuthData()->DictNameSource, &IDictNameSource::ChangedEvent,
         {this, &DictController::LoadDict});
  _routine = Routine::Start(Begin());
}

void DictController::HandleStop() {
  // The field is emptied before Stop is called, so nothing that runs during the stop finds the old
  // routine there.
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
  // Frees the busy flag; otherwise the next run would refuse to load.
  Model()->CurrentDownloadPath.clear();
}

Task<> DictController::Begin() {
  auto ping = Model()->FileDownloadLogger->LogPing(Model()->ConfigurationProvider->Config().CdnUri);
  co_await ping;
  LoadDict();
}

void DictController::LoadDict() {
  const std::string path = Model()->DownloadPath();
  if (!Model()->CurrentDownloadPath.empty()) {
    // It follows as soon as the present one has come to its end.
    Debug::LogWarning("DictController: Load {0} Refused. Download Process not complete yet! {1}", path,
                      Model()->CurrentDownloadPath);
    return;
  }
  if (!IsAllowed(path)) {
    Debug::LogError("DictController: {0} is no path of a dict file", path);
    return;
  }
  // Must be set before Load is called, since HandleContent drops content whose path differs from
  // it.
  Model()->CurrentDownloadPath = path;
  Model()->FileManager->Load(Model()->ConfigurationProvider->Config().CdnUri, path, true,
                             {this, &DictController::HandleContent}, Model()->FileDownloadLogger);
}

void DictController::HandleContent(const IFileContent& content) {
  // An answer that comes after a stop, or for another path, is ignored.
  if (!IsRun() || content.FileInfo().Path() != Model()->CurrentDownloadPath) {
    return;
  }
  auto bytes = content.TryGetContent();
  if (!bytes) {
    FinishLoad(false);
    return;
  }
  _routine = Routine::Start(ProcessDictionaries(
      std::move(bytes),
      content.FileInfo().TryGetResponseHeader("Content-Encoding").value_or("No header found")));
}

Task<> DictController::ProcessDictionaries(std::shared_ptr<const std::string> bytes, std::string encoding) {
  // The bytes move into the job, which keeps them alive while the worker reads.
  auto reading = Workers::Get().Run([bytes = std::move(bytes)] { return DictFile::Read(*bytes); });
  const std::shared_ptr<const DictFile> file = co_await reading;
  if (!file) {
    Debug::LogError("Dicts {0} Parse Error Description: {1}", Model()->CurrentDownloadPath,
                    "the file is damaged");
    FinishLoad(false);
    co_return;
  }
  if (!file->WasPacked()) {
    Debug::LogWarning(
        "Could not decompressed dict, it is probably already uncompressed. Content-Encoding header: {0}. "
        "Exception message: {1}",
        encoding, "no zlib stream");
  }
  for (const auto table : file->Unsorted()) {
    Debug::LogWarning("DictController: the rows of {0} are out of order, some can't be found", table);
  }
  // Tables and texts are replaced before the event, so that its handlers already see the new data.
  Model()->SetData(file);
  GameLocalization::UpdateLocalization(file->Tables().ui_strings());
  Debug::Log("DictController: new dict {0} is ready!", Model()->CurrentDownloadPath);
  Guarded([this] { Events()->DictChangedEvent(); });
  // A handler may have ended the game.
  if (IsRun()) {
    FinishLoad(true);
  }
}

void DictController::FinishLoad(bool isReady) {
  // The path is taken out first, because LoadDict below refuses while it is filled.
  const std::string path = std::exchange(Model()->CurrentDownloadPath, {});
  _routine = nullptr;
  if (isReady) {
    _failures = 0;
  }
  // A changed name is loaded at once, even after a failure; only a failure of the same file waits.
  if (Model()->DownloadPath() != path) {
    // The server has named a newer one meanwhile.
    LoadDict();
  } else if (!isReady) {
    _routine = Routine::Start(LoadLater());
  }
}

Task<> DictController::LoadLater() {
  // Pauses run 1, 2, 4, 8, 16, 32 and then 60 seconds. The cap of 10 keeps the shift small however
  // often loading fails.
  const int failures = std::min(_failures++, 10);
  co_await RealSeconds(std::min(FIRST_PAUSE * (1 << failures), LONGEST_PAUSE));
  _routine = nullptr;
  // A new file name may have started a download during the pause.
  if (Model()->CurrentDownloadPath.empty()) {
    LoadDict();
  }
}

void DictController::PruneOldDictionaries() {
  const std::string current = Model()->DownloadPath();
  const std::string_view folder = FolderOf(current);
  // Only in a folder that has nothing but them.
  if (!IsAllowed(current) || folder != Model()->AuthDataProvider->AuthData()->DictPath) {
    return;
  }
  for (const std::string& file : Files::Get().List(folder)) {
    // Files in deeper folders are left alone, as is the current file.
    if (file != current && FolderOf(file) == folder) {
      Debug::Log("DictController: prune old dict file: {0} current file name: {1}",
                 file.substr(folder.size()), current.substr(folder.size()));
      Files::Get().Delete(file);
    }
  }
}
