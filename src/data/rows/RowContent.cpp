#include "data/rows/RowContent.h"

#include "protocol/Common.pb.h"

std::string OrNothing(const std::string* text) { return text ? *text : std::string(); }

std::string OrNothing(const protocol::ContentResourceAsset* asset) {
  return asset ? asset->asset_id() : std::string();
}
