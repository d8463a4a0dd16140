#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// Files taken and given as a whole.
namespace WholeFile {

/// None if it can't be read.
std::optional<std::string> Read(const std::filesystem::path& path);

/// Whether a write waits for the disk. If not, a power cut may leave a damaged file.
enum class Flush { YES, NO };

/// Writes beside, then renames, so that a crash or a full disk leaves the old file as it was. Makes missing
/// folders; the file is for its owner only. Returns what went wrong, or nothing.
std::string Write(const std::filesystem::path& path, std::string_view bytes, Flush flush = Flush::YES);

}  // namespace WholeFile
