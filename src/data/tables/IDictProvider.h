#pragma once

#include <string>

#include "data/tables/Row.h"
#include "framework/GuardedEvent.h"

class DictWrappersStorage;
namespace protocol::dic {
class AssetDic;
}

/// The static data of a running game.
class IDictProvider {
 public:
  /// Empty until the first file is ready.
  virtual const Dicts& D() const = 0;
  /// Rows that follow each newer file.
  virtual const Ref<DictWrappersStorage>& WrappersStorage() const = 0;

  /// For each file that has become ready.
  GuardedEvent<> ChangedEvent;

 protected:
  ~IDictProvider() = default;
};

class IGameAssetProvider {
 public:
  /// Empty for no id; warns of one without a row.
  virtual Row<protocol::dic::AssetDic> GetAsset(const std::string& assetId) const = 0;
  /// "" where there is no row.
  virtual std::string GetAssetPath(const std::string& assetId) const = 0;

 protected:
  ~IGameAssetProvider() = default;
};
