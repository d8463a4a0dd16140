/*
 * Turns an asset id, looked up in the table just once, or a ready address into the Url to load.
 */
#include "ui/assets/AssetSource.h"

#include "ui/assets/AssetTable.h"

AssetSource AssetSource::OfId(const std::string& assetId) {
  AssetSource source;
  source._assetId = assetId;
  source._url = AssetTable::Get().GetAssetPath(assetId);
  return source;
}

AssetSource AssetSource::OfUrl(const std::string& url) {
  AssetSource source;
  source._directUrl = url;
  source._url = url;
  return source;
}
