#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Packed bytes in memory. Unpacking gives none if the bytes are damaged, of another kind, or longer than
/// `limit`.

/// Takes a zlib stream only: neither gzip nor a bare deflate stream.
std::optional<std::string> InflateZlib(std::string_view bytes, size_t limit = size_t{1} << 30);
std::string DeflateZlib(std::string_view bytes, int level = -1);

std::optional<std::string> Gunzip(std::string_view bytes, size_t limit = size_t{1} << 30);
std::string Gzip(std::string_view bytes, int level = -1);

struct ZipEntry {
  std::string name;
  std::string bytes;
};
/// An archive with the entries in this order, dated with the current local time.
std::string Zip(const std::vector<ZipEntry>& entries, int level = -1);
/// All files of an archive, in its order; `limit` counts them together.
std::optional<std::vector<ZipEntry>> Unzip(std::string_view bytes, size_t limit = size_t{1} << 28);

/// The standard alphabet with padding.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);
