#pragma once

#include <stdexcept>
#include <string>

#include "protocol/RowContent.h"

// What a row of the static data shows, under the names by which features ask for it. The headers beside this
// one are called like the schemas of the rows: `SpellDicExt::GetTitle(*spell)` stands in DicItemsExt.h, and
// its caller includes DicItems.pb.h. A text or asset that the row lacks reads "".

std::string OrNothing(const std::string* text);
/// The asset's id.
std::string OrNothing(const protocol::ContentResourceAsset* asset);
void LogMissingAsset(const std::string& what);

/// `kind`: of the row's own enum.
std::string TextOf(const auto& row, uint32_t kind) {
  return OrNothing(protocol::FindText(row.messages(), kind));
}
std::string AssetOf(const auto& row, uint32_t kind) {
  return OrNothing(protocol::FindAsset(row.assets(), kind));
}
/// Throws `std::out_of_range` if the row lacks it.
std::string RequiredAssetOf(const auto& row, uint32_t kind) {
  const auto* asset = protocol::FindAsset(row.assets(), kind);
  if (!asset) {
    throw std::out_of_range(row.GetTypeName() + " has no asset of the kind " + std::to_string(kind));
  }
  return OrNothing(asset);
}

/// For views, which go on without a picture that a row should have; that is logged once:
/// `AssetOrNone([&] { return AccountDicExt::GetFullImageAssetId(row); })`.
template <class F>
std::string AssetOrNone(const F& find) {
  try {
    return find();
  } catch (const std::out_of_range& fault) {
    LogMissingAsset(fault.what());
    return {};
  }
}
/// The same: `AssetOrNone(AccountDicExt::GetFullImageAssetId, row)`.
template <class Row>
std::string AssetOrNone(std::string (*find)(const Row&), const Row& row) {
  return AssetOrNone([&] { return find(row); });
}

inline std::string FirstFilled(std::string id, const std::string& other) { return id.empty() ? other : id; }
