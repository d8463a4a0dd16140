/*
 * Keeps the record text in one gzip file: a read unpacks it or deletes it, while a write packs
 * before it takes the lock and replaces the file under it. The version given with a write decides
 * which text stays, so workers may finish in a different order than they were started.
 */
#include "analytics/own/StoredLog.h"

#include "engine/io/Compression.h"
#include "engine/io/WholeFile.h"
#include "framework/Debug.h"

namespace {

constexpr size_t SIZE_LIMIT = 1 << 20;
constexpr size_t UNPACKED_LIMIT = 64 << 20;

}  // namespace

std::string StoredLog::Read() {
  std::error_code error;
  if (!std::filesystem::exists(_file, error)) {
    return {};
  }
  // If the size can't be read, file_size gives the largest possible value, so such a file is
  // deleted too.
  if (std::filesystem::file_size(_file, error) >= SIZE_LIMIT) {
    Debug::LogWarning("The log file has reached its maximum size and will be deleted.");
  } else {
    const auto packed = WholeFile::Read(_file);
    if (auto text = packed ? Gunzip(*packed, UNPACKED_LIMIT) : std::nullopt) {
      return std::move(*text);
    }
    Debug::LogError("ZukAnalytics log storage has wrong data format and will be replaced.");
  }
  std::filesystem::remove(_file, error);
  return {};
}

std::string StoredLog::Write(uint64_t version, const std::string& text) {
  std::string packed = text.empty() ? std::string() : Gzip(text);
  const std::lock_guard lock(_mutex);
  // A writer with version 4 that gets the lock after version 5 leaves the file alone, but still
  // returns its own packed text.
  if (version > _version) {
    _version = version;
    Replace(packed);
  }
  return packed;
}

void StoredLog::Replace(const std::string& packed) {
  if (packed.empty()) {
    std::error_code error;
    std::filesystem::remove(_file, error);
    return;
  }
  const std::string fault = WholeFile::Write(_file, packed);
  // On a full disk one line has to be enough.
  if (!fault.empty() && !_isFailing) {
    Debug::LogWarning("Analytics can't be stored: {}", fault);
  }
  _isFailing = !fault.empty();
}
