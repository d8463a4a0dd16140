#pragma once

#include <functional>
#include <string>

namespace protocol::dic {
class AssetDic;
}

/// The assets of the static data, as far as views need them. The static data manager fills this in; it also
/// warns of ids without a row.
struct AssetTable {
  std::function<const protocol::dic::AssetDic*(const std::string& assetId)> GetAsset = [](auto&) {
    return nullptr;
  };

  /// The asset behind a picture of the interface, like "TOAST_THEME_ICON_INFO"; "" if there is none.
  std::function<std::string(const std::string& resourceId)> GetUIResourceAssetId = [](auto&) {
    return std::string();
  };

  /// "" for an empty id and for one without a row.
  std::string GetAssetPath(const std::string& assetId) const;

  static AssetTable& Get();
};
