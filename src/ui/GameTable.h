#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Object.h"

class IAssetsProvider;

namespace protocol::dic {
class ArtikulTypeFilters;
class ArtikulTypeMetaFilterDic;
}  // namespace protocol::dic

/// Filters of items by their kinds, and groups of them, as the static data has them; they keep their table
/// alive.
using ItemFilter = std::shared_ptr<const protocol::dic::ArtikulTypeFilters>;
using MetaFilter = std::shared_ptr<const protocol::dic::ArtikulTypeMetaFilterDic>;

/// What small views ask of the running game. The session fills it in at start; without a game there is
/// nothing of all this.
struct GameTable {
  std::function<bool()> IsRunning = [] { return false; };

  /// A named parameter of the static data: false or "" if it has none of this kind, none before the data is
  /// there.
  std::function<std::optional<bool>(const std::string& name)> GetBoolParameter = [](auto&) {
    return std::nullopt;
  };
  std::function<std::optional<std::string>(const std::string& name)> GetStringParameter = [](auto&) {
    return std::nullopt;
  };

  /// Those with one of these `FilterType` bits, in the order of their table.
  std::function<std::vector<ItemFilter>(uint32_t types)> GetItemFilters = [](auto) {
    return std::vector<ItemFilter>();
  };
  std::function<std::vector<MetaFilter>(uint32_t types)> GetMetaFilters = [](auto) {
    return std::vector<MetaFilter>();
  };

  /// The pictures of one of the world's styles. Empty without a world; throws if the world has not exactly
  /// one of this name.
  std::function<Ref<IAssetsProvider>(const std::string& name)> GetAssetsProvider = [](auto&) {
    return Ref<IAssetsProvider>();
  };

  std::function<void()> ShowChestWindow = [] {};
  /// The profile of the player who is logged in.
  std::function<void()> ShowOwnUserWindow = [] {};

  static GameTable& Get();
};
