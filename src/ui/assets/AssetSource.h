#pragma once

#include <string>

/// What a graphic shows: an asset of the static data by its id, or an address of the content server. Setting
/// one forgets the other.
class AssetSource {
 public:
  const std::string& AssetId() const { return _assetId; }
  const std::string& DirectUrl() const { return _directUrl; }
  /// What is loaded for it; "" if there is nothing to load.
  const std::string& Url() const { return _url; }
  /// Assets named by their id stay on the device.
  bool IsKeptOnDevice() const { return !_assetId.empty(); }

  static AssetSource OfId(const std::string& assetId);
  static AssetSource OfUrl(const std::string& url);

 private:
  std::string _assetId;
  std::string _directUrl;
  std::string _url;
};
