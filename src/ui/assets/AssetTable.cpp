/*
 * Turns asset ids into paths through one shared table, without asking it about empty ids.
 */
#include "ui/assets/AssetTable.h"

#include "protocol/DicAssets.pb.h"

std::string AssetTable::GetAssetPath(const std::string& assetId) const {
  const auto* asset = assetId.empty() ? nullptr : GetAsset(assetId);
  return asset ? asset->path() : std::string();
}

AssetTable& AssetTable::Get() {
  static AssetTable table;
  return table;
}
