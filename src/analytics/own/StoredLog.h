#pragma once

#include <cstdint>
#include <filesystem>
#include <mutex>
#include <string>

/// The undelivered records on the device, packed. They are written by workers and, when the game ends, by the
/// main thread.
class StoredLog {
 public:
  explicit StoredLog(std::filesystem::path file) : _file(std::move(file)) {}

  /// What an earlier run has left. A damaged file, or one that has grown too large, is deleted.
  std::string Read();
  /// Takes the place of the file; without text there is none. Of two that come at once the higher version
  /// stays. Returns the packed text.
  std::string Write(uint64_t version, const std::string& text);

 private:
  void Replace(const std::string& packed);

  const std::filesystem::path _file;
  std::mutex _mutex;
  uint64_t _version = 0;
  bool _isFailing = false;
};
