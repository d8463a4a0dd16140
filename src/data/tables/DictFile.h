#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/tables/Row.h"

namespace protocol::dic {
class AssetDic;
}

/// A static data file, read into memory. That takes a worker some frames, and so does its end, which is why
/// it happens on a worker too, whoever lets go of the last row.
class DictFile {
 public:
  /// For a worker. Takes a zlib stream, or the plain message. None if it is damaged.
  static std::shared_ptr<const DictFile> Read(std::string_view bytes);
  ~DictFile();

  const protocol::dic::Dictionaries& Tables() const;
  /// The last row with this id, or null.
  const protocol::dic::AssetDic* FindAsset(std::string_view assetId) const;

  bool WasPacked() const { return _wasPacked; }
  /// The tables whose rows are out of order.
  const std::vector<std::string_view>& Unsorted() const { return _unsorted; }

 private:
  struct Memory;
  explicit DictFile(std::unique_ptr<Memory> memory);

  std::unique_ptr<Memory> _memory;
  std::unordered_map<std::string_view, const protocol::dic::AssetDic*> _assets;
  std::vector<std::string_view> _unsorted;
  bool _wasPacked = false;
};
