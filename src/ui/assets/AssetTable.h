#pragma once

#include "framework/UpperCall.h"

namespace protocol::dic {
class AssetDic;
}

/// The assets of the static data, as far as views need them. The static data manager fills this in; it also
/// warns of ids without a row.
struct AssetTable {
  UpperCall<const protocol::dic::AssetDic*(const std::string& assetId)> GetAsset{"AssetTable::GetAsset",
                                                                                 nullptr};

  /// The asset behind a picture of the interface, like "TOAST_THEME_ICON_INFO"; "" if there is none.
  UpperCall<std::string(const std::string& resourceId)> GetUIResourceAssetId{
      "AssetTable::GetUIResourceAssetId", ""};

  /// "" for an empty id and for one without a row.
  std::string GetAssetPath(const std::string& assetId) const;

  static AssetTable& Get();
};
