#include "engine/io/WholeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fstream>
#include <system_error>

namespace {

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) {
      return false;
    }
    bytes.remove_prefix(written > 0 ? static_cast<size_t>(written) : 0);
  }
  return true;
}

}  // namespace

std::optional<std::string> WholeFile::Read(const std::filesystem::path& path) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(path, error)) {
    return std::nullopt;
  }
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  std::string bytes(static_cast<size_t>(std::max<std::streamoff>(file.tellg(), 0)), '\0');
  file.seekg(0);
  file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  return file ? std::optional(std::move(bytes)) : std::nullopt;
}

std::string WholeFile::Write(const std::filesystem::path& path, std::string_view bytes, Flush flush) {
  std::error_code error;
  std::filesystem::create_directories(path.parent_path(), error);
  std::string beside = path.string() + ".XXXXXX";
  // Made by mkostemp with mode 0600.
  const int file = mkostemp(beside.data(), O_CLOEXEC);
  if (file < 0) {
    return std::strerror(errno);
  }
  const bool isWritten = WriteAll(file, bytes) && (flush == Flush::NO || fsync(file) == 0);
  const int fault = errno;
  close(file);
  if (isWritten && rename(beside.c_str(), path.c_str()) == 0) {
    return {};
  }
  const std::string reason = std::strerror(isWritten ? errno : fault);
  unlink(beside.c_str());
  return reason;
}
