/*
 * Packs and unpacks zlib and gzip streams, zip archives and Base64 text, all of it in memory. The
 * two stream formats share one pair of helpers and differ only in the window size that they pass.
 * Whatever unpacks takes a limit on the size of its result, and unpacking or decoding returns none
 * for input that it can't accept. Packing streams and archives throws instead when it can't be
 * done.
 */
#include "engine/io/Compression.h"

#include <openssl/evp.h>
#include <zip.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <memory>
#include <stdexcept>

namespace {

// What the library's window sizes mean for the kind of stream.
constexpr int ZLIB = 15;
constexpr int GZIP = 15 + 16;

// Gives the whole stream or nothing. Input that breaks off early makes inflate report that it
// can't go on, which ends the loop without Z_STREAM_END and so gives none. Bytes behind the end of
// the stream are ignored.
std::optional<std::string> Unpack(std::string_view bytes, size_t limit, int kind) {
  z_stream stream{};
  // The library counts its input in 32 bits; a larger size would be cut off by the cast below.
  if (bytes.size() > UINT32_MAX || inflateInit2(&stream, kind) != Z_OK) {
    return std::nullopt;
  }
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  std::string unpacked;
  std::array<char, 64 << 10> part;
  int result = Z_OK;
  // The limit is checked after each part, so at most one part of 64 KiB is held beyond it before
  // the loop stops. A result of exactly `limit` bytes is still accepted.
  while (result == Z_OK && unpacked.size() <= limit) {
    stream.next_out = reinterpret_cast<Bytef*>(part.data());
    stream.avail_out = part.size();
    result = inflate(&stream, Z_NO_FLUSH);
    unpacked.append(part.data(), part.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  return result == Z_STREAM_END && unpacked.size() <= limit ? std::optional(std::move(unpacked))
                                                            : std::nullopt;
}

std::string Pack(std::string_view bytes, int level, int kind) {
  z_stream stream{};
  if (bytes.size() > UINT32_MAX ||
      deflateInit2(&stream, level, Z_DEFLATED, kind, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::invalid_argument("these bytes can't be packed");
  }
  // With room for the worst case, a single call of deflate with Z_FINISH can write everything; the
  // string is then cut to what was really written.
  std::string packed(deflateBound(&stream, bytes.size()), '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = static_cast<uInt>(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

}  // namespace

std::optional<std::string> InflateZlib(std::string_view bytes, size_t limit) {
  return Unpack(bytes, limit, ZLIB);
}
std::string DeflateZlib(std::string_view bytes, int level) { return Pack(bytes, level, ZLIB); }
std::optional<std::string> Gunzip(std::string_view bytes, size_t limit) { return Unpack(bytes, limit, GZIP); }
std::string Gzip(std::string_view bytes, int level) { return Pack(bytes, level, GZIP); }

std::string Zip(const std::vector<ZipEntry>& entries, int level) {
  const auto demand = [](bool holds) {
    if (!holds) {
      throw std::runtime_error("the archive can't be made");
    }
  };
  // Kept beyond the closing of the archive, which is written into it.
  const std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> buffer(
      zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
  // The archive takes over one reference to the buffer when it is opened and gives it up when it
  // is closed. This second one lets the finished bytes be read afterwards.
  zip_source_keep(buffer.get());
  std::unique_ptr<zip_t, void (*)(zip_t*)> archive(zip_open_from_source(buffer.get(), ZIP_TRUNCATE, nullptr),
                                                   zip_discard);
  demand(archive != nullptr);
  for (const ZipEntry& entry : entries) {
    // The bytes are borrowed, not copied, and are read only when the archive is closed, so
    // `entries` must stay unchanged until then.
    zip_source_t* source = zip_source_buffer(archive.get(), entry.bytes.data(), entry.bytes.size(), 0);
    const zip_int64_t index = zip_file_add(archive.get(), entry.name.c_str(), source, ZIP_FL_ENC_UTF_8);
    demand(index >= 0);
    // A negative level becomes 0, which the library takes as its default compression.
    zip_set_file_compression(archive.get(), static_cast<zip_uint64_t>(index), ZIP_CM_DEFLATE,
                             static_cast<zip_uint32_t>(std::max(level, 0)));
  }
  demand(zip_close(archive.get()) == 0);
  // A successful close has already freed the archive, and discarding it as well would free it
  // twice. After a failed close it is still owned here and gets discarded.
  archive.release();

  zip_stat_t stat;
  demand(zip_source_stat(buffer.get(), &stat) == 0 && zip_source_open(buffer.get()) == 0);
  std::string bytes(stat.size, '\0');
  demand(zip_source_read(buffer.get(), bytes.data(), bytes.size()) == static_cast<zip_int64_t>(bytes.size()));
  zip_source_close(buffer.get());
  return bytes;
}

// `limit` holds for all entries together: with 100, a first entry of 60 bytes leaves 40, so a
// second of 50 makes the whole result none. The archive reads straight from `bytes`.
std::optional<std::vector<ZipEntry>> Unzip(std::string_view bytes, size_t limit) {
  zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
  const std::unique_ptr<zip_t, void (*)(zip_t*)> archive(
      zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, nullptr), zip_discard);
  if (!archive) {
    // Only an archive that was opened takes over the source; otherwise it has to be freed here.
    zip_source_free(source);
    return std::nullopt;
  }
  std::vector<ZipEntry> entries;
  const zip_int64_t count = zip_get_num_entries(archive.get(), 0);
  for (zip_int64_t i = 0; i < count; ++i) {
    zip_stat_t stat;
    const auto index = static_cast<zip_uint64_t>(i);
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(archive.get(), index, 0),
                                                                 zip_fclose);
    // The sizes that the archive states are checked before any room is made for them.
    if (!file || zip_stat_index(archive.get(), index, 0, &stat) != 0 || stat.size > limit) {
      return std::nullopt;
    }
    limit -= stat.size;
    std::string unpacked(stat.size, '\0');
    if (zip_fread(file.get(), unpacked.data(), stat.size) != static_cast<zip_int64_t>(stat.size)) {
      return std::nullopt;
    }
    entries.push_back({stat.name, std::move(unpacked)});
  }
  return entries;
}

std::string ToBase64(std::string_view bytes) {
  // With room for the zero that the library writes behind it.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                  reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
  text.pop_back();
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  const size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  // The library takes padding anywhere, and blanks around the text.
  if (text.size() % 4 != 0 || text.substr(0, text.size() - padding).find_first_of("= \t\r\n") != text.npos) {
    return std::nullopt;
  }
  std::string bytes(text.size() / 4 * 3, '\0');
  const int size =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                      reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
  if (size < 0) {
    return std::nullopt;
  }
  // The library counts padding as zero bytes: "TQ==" decodes to 3 bytes, of which 2 are taken off
  // again to leave 1.
  bytes.resize(static_cast<size_t>(size) - padding);
  return bytes;
}
