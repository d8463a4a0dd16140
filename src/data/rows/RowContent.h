#pragma once

#include <stdexcept>
#include <string>

#include "protocol/Common.pb.h"
#include "protocol/RowContent.h"

// What a row of the static data shows, under the names by which features ask for it. The headers beside this
// one are called like the schemas of the rows: `SpellDicExt::GetTitle(*spell)` stands in DicItemsExt.h, since
// DicItems.proto has `SpellDic`. A text or asset that the row lacks reads "".

/// The first of these texts that the row has, also if it is "".
template <class Dic, uint32_t... Kinds>
struct FirstTextOf {
  std::string operator()(const Dic& row) const {
    const std::string* text = nullptr;
    static_cast<void>(((text = protocol::FindText(row.messages(), Kinds)) || ...));
    return text ? *text : std::string();
  }
};

/// A text of a row.
template <class Dic, uint32_t Kind>
using TextOf = FirstTextOf<Dic, Kind>;

/// The id of an asset of a row.
template <class Dic, uint32_t Kind>
struct AssetOf {
  std::string operator()(const Dic& row) const {
    const auto* asset = protocol::FindAsset(row.assets(), Kind);
    return asset ? asset->asset_id() : std::string();
  }
};

/// The kind is given with the call.
template <class Dic>
struct AnyAssetOf {
  std::string operator()(const Dic& row, uint32_t kind) const {
    const auto* asset = protocol::FindAsset(row.assets(), kind);
    return asset ? asset->asset_id() : std::string();
  }
};

/// Throws `std::out_of_range` if the row lacks it.
template <class Dic>
struct AnyRequiredAssetOf {
  std::string operator()(const Dic& row, uint32_t kind) const {
    const auto* asset = protocol::FindAsset(row.assets(), kind);
    if (!asset) {
      throw std::out_of_range(row.GetTypeName() + " has no asset of the kind " + std::to_string(kind));
    }
    return asset->asset_id();
  }
};

template <class Dic, uint32_t Kind>
struct RequiredAssetOf {
  std::string operator()(const Dic& row) const { return AnyRequiredAssetOf<Dic>()(row, Kind); }
};

/// The first of these that the row has and that isn't "".
template <class Dic, class... Getters>
std::string FirstFilled(const Dic& row, const Getters&... getters) {
  std::string id;
  static_cast<void>(((id = getters(row), !id.empty()) || ...));
  return id;
}
