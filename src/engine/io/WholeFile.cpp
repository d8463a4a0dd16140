/*
 * Reads and writes files through POSIX calls, going on after partial transfers and interruptions.
 * Read takes the size first and fills a buffer of just that size. Write fills a temporary file and
 * renames it over the target, so the target's name leads to the old content until the new is
 * complete.
 */
#include "engine/io/WholeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <system_error>

namespace {

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    // It may take only a part: if 4 of 10 bytes are accepted, the next round offers the other 6.
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) {
      return false;
    }
    bytes.remove_prefix(written > 0 ? static_cast<size_t>(written) : 0);
  }
  return true;
}

/// False also if the file has become shorter.
bool ReadAll(int file, std::string& bytes) {
  size_t size = 0;
  while (size < bytes.size()) {
    const ssize_t read = ::read(file, bytes.data() + size, bytes.size() - size);
    if (read == 0 || (read < 0 && errno != EINTR)) {
      return false;
    }
    size += read > 0 ? static_cast<size_t>(read) : 0;
  }
  return true;
}

}  // namespace

std::optional<std::string> WholeFile::Read(const std::filesystem::path& path) {
  // A pipe would be waited for.
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
  struct stat status {};
  std::optional<std::string> bytes;
  // Only a regular file has a size to go by. An empty one gives an empty string, not none.
  if (file >= 0 && fstat(file, &status) == 0 && S_ISREG(status.st_mode)) {
    bytes.emplace(static_cast<size_t>(status.st_size), '\0');
    if (!ReadAll(file, *bytes)) {
      bytes.reset();
    }
  }
  close(file);
  return bytes;
}

std::string WholeFile::Write(const std::filesystem::path& path, std::string_view bytes, Flush flush) {
  std::error_code error;
  // Its error is left to mkostemp, which fails in turn if the folder is missing.
  std::filesystem::create_directories(path.parent_path(), error);
  // In the same folder, because rename can't cross file systems. The call below puts the real name
  // in place of the X's.
  std::string beside = path.string() + ".XXXXXX";
  // Made by mkostemp with mode 0600.
  const int file = mkostemp(beside.data(), O_CLOEXEC);
  if (file < 0) {
    return std::strerror(errno);
  }
  const bool isWritten = WriteAll(file, bytes) && (flush == Flush::NO || fsync(file) == 0);
  // Both close and unlink may change errno, so the reason is taken before each of them.
  const int fault = errno;
  close(file);
  if (isWritten && rename(beside.c_str(), path.c_str()) == 0) {
    return {};
  }
  const std::string reason = std::strerror(isWritten ? errno : fault);
  unlink(beside.c_str());
  return reason;
}
