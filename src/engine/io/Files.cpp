/*
 * Reads, writes and lists files under one folder, with each name turned into a path by `PathOf`,
 * whose empty result means refusal. `Read` and `WriteCopy` do their disk work on a worker and
 * resume as coroutines; the other calls block. `Write`, `WriteCopy`, `AppendLine` and `Move` pass
 * their result through `Report`, where an empty fault is success and one shared flag keeps a row
 * of failures to a single log entry.
 */
#include "engine/io/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "engine/io/WholeFile.h"
#include "engine/io/Workers.h"
#include "engine/Log.h"

namespace fs = std::filesystem;

Files::Files(fs::path folder) : _folder(std::move(folder)) {}

// Whole parts are compared, so `a/../b` is refused and `a..b` is not. A null byte is refused
// because system calls would end the path there.
fs::path Files::PathOf(std::string_view name) const {
  const fs::path path(name);
  const bool isInside = !name.empty() && path.is_relative() && name.find('\0') == name.npos &&
                        std::find(path.begin(), path.end(), "..") == path.end();
  return isInside ? _folder / path : fs::path();
}

Task<std::optional<std::string>> Files::Read(std::string name) {
  auto reading = Workers::Get().Run([path = PathOf(name)] { return WholeFile::Read(path); });
  co_return co_await reading;
}

std::optional<std::string> Files::ReadNow(std::string_view name) const {
  return WholeFile::Read(PathOf(name));
}

bool Files::Write(std::string_view name, std::string_view bytes) {
  const fs::path path = PathOf(name);
  return Report(path.empty() ? "the name is refused" : WholeFile::Write(path, bytes), name);
}

Task<bool> Files::WriteCopy(std::string name, std::shared_ptr<const std::string> bytes) {
  const fs::path path = PathOf(name);
  if (path.empty()) {
    co_return Report("the name is refused", name);
  }
  // The worker's own share of the bytes keeps them alive until they are written.
  auto writing = Workers::Get().Run(
      [path, bytes = std::move(bytes)] { return WholeFile::Write(path, *bytes, WholeFile::Flush::NO); });
  const std::string fault = co_await writing;
  co_return Report(fault, name);
}

bool Files::AppendLine(std::string_view name, std::string_view text) {
  const fs::path path = PathOf(name);
  if (path.empty()) {
    return Report("the name is refused", name);
  }
  std::error_code error;
  fs::create_directories(path.parent_path(), error);
  const int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) {
    return Report(std::strerror(errno), name);
  }
  // Text and line end go out in one appending `write`, so that another append doesn't part them.
  // If only 60 of 100 bytes fit, that counts as a failure, though they stay in the file.
  const std::string line = std::string(text) + "\n";
  const ssize_t written = write(file, line.data(), line.size());
  const std::string fault = written < 0                                   ? std::strerror(errno)
                            : written < static_cast<ssize_t>(line.size()) ? "the disk is full"
                                                                          : "";
  close(file);
  return Report(fault, name);
}

// Also false if nothing was there. Logs nothing.
bool Files::Delete(std::string_view name) {
  const fs::path path = PathOf(name);
  std::error_code error;
  return !path.empty() && fs::remove(path, error);
}

bool Files::Move(std::string_view from, std::string_view to) {
  const fs::path source = PathOf(from);
  const fs::path target = PathOf(to);
  if (source.empty() || target.empty()) {
    return Report("the name is refused", source.empty() ? from : to);
  }
  std::error_code error;
  fs::create_directories(target.parent_path(), error);
  fs::rename(source, target, error);
  return Report(error ? error.message() : "", to);
}

std::optional<int64_t> Files::Size(std::string_view name) const {
  std::error_code error;
  const fs::path path = PathOf(name);
  const auto size = fs::is_regular_file(path, error) ? fs::file_size(path, error) : 0;
  // Asked again to tell an empty file, size 0, from a folder, which gives none.
  return error || !fs::is_regular_file(path, error) ? std::nullopt
                                                    : std::optional(static_cast<int64_t>(size));
}

std::vector<std::string> Files::List(std::string_view folder) const {
  std::vector<std::string> names;
  const fs::path path = folder.empty() ? _folder : PathOf(folder);
  std::error_code error;
  for (fs::recursive_directory_iterator entry(path, error), end; !error && entry != end;
       entry.increment(error)) {
    if (entry->is_regular_file(error)) {
      // Relative to the data folder, whichever folder is listed: `List("a")` gives `a/b.txt`,
      // ready for `Read`.
      names.push_back(entry->path().lexically_relative(_folder).string());
    }
  }
  std::sort(names.begin(), names.end());
  return names;
}

bool Files::Report(std::string_view fault, std::string_view name) {
  // The log itself may be written to a file: on a full disk one line has to be enough.
  const bool isFirst = !fault.empty() && !_isFailing;
  // Set before logging: if the log writes through here and fails too, it finds the flag up and
  // doesn't log again.
  _isFailing = !fault.empty();
  if (isFirst) {
    Log::Error("The file " + std::string(name) + " can't be written: " + std::string(fault));
  }
  return fault.empty();
}
