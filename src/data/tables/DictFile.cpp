/*
 * Turns the bytes of a data file into an indexed object that is not changed afterwards. `Read`
 * unpacks and parses the bytes into an arena, indexes the assets by id and notes the unsorted
 * tables. The keys and pointers of the index lie in that arena, so they are good for as long as
 * `_memory` is.
 */
#include "data/tables/DictFile.h"

#include <google/protobuf/arena.h>
#include <google/protobuf/descriptor.h>

#include "data/tables/DictExt.h"
#include "engine/io/Compression.h"
#include "engine/io/Workers.h"
#include "engine/MainThread.h"
#include "protocol/Dic.pb.h"
#include "protocol/Wire.h"

using protocol::dic::Dictionaries;

namespace {

/// More than any real file has.
constexpr size_t SIZE_LIMIT = size_t{1} << 28;

google::protobuf::ArenaOptions LargeBlocks() {
  google::protobuf::ArenaOptions options;
  options.start_block_size = options.max_block_size = size_t{1} << 20;
  return options;
}

/// Rubbish may pass as a message of which nothing is known.
bool IsEmpty(const Dictionaries& tables) {
  std::vector<const google::protobuf::FieldDescriptor*> fields;
  tables.GetReflection()->ListFields(tables, &fields);
  return fields.empty();
}

}  // namespace

struct DictFile::Memory {
  google::protobuf::Arena arena{LargeBlocks()};
  // Must follow `arena`, from which it is made. The arena owns the message, so nothing deletes it
  // by itself.
  Dictionaries* tables = google::protobuf::Arena::CreateMessage<Dictionaries>(&arena);
};

DictFile::DictFile(std::unique_ptr<Memory> memory) : _memory(std::move(memory)) {}
// Defined here because `Memory` is incomplete in the header.
DictFile::~DictFile() = default;

const Dictionaries& DictFile::Tables() const { return *_memory->tables; }

const protocol::dic::AssetDic* DictFile::FindAsset(std::string_view assetId) const {
  const auto found = _assets.find(assetId);
  return found != _assets.end() ? found->second : nullptr;
}

std::shared_ptr<const DictFile> DictFile::Read(std::string_view bytes) {
  const std::optional<std::string> unpacked = InflateZlib(bytes, SIZE_LIMIT);
  auto memory = std::make_unique<Memory>();
  Dictionaries& tables = *memory->tables;
  // Bytes that don't unpack are parsed as they are.
  if (!protocol::ReadMessage(unpacked ? *unpacked : bytes, tables) || IsEmpty(tables)) {
    return nullptr;
  }
  std::unique_ptr<DictFile> file(new DictFile(std::move(memory)));
  file->_wasPacked = unpacked.has_value();
  file->_assets.reserve(static_cast<size_t>(tables.assets_size()));
  for (const auto& asset : tables.assets()) {
    // Assigning, unlike `emplace`, lets a later row replace an earlier one with the same id.
    file->_assets[asset.asset_id()] = &asset;
  }
  file->_unsorted = DictExt::FindUnsorted(tables);
  return std::shared_ptr<const DictFile>(file.release(), [](const DictFile* old) {
    if (MainThread::IsCurrent() && Workers::IsThere()) {
      // Owned by the job, which may be dropped instead of run.
      std::shared_ptr<const DictFile> owned(old);
      // This pointer has the plain deleter, so its reset frees the file on the worker instead of
      // coming back here.
      Workers::Get().Start([owned = std::move(owned)](std::stop_token) mutable { owned.reset(); }, [] {});
    } else {
      delete old;
    }
  });
}
