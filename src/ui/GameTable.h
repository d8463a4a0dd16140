#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Object.h"
#include "framework/UpperCall.h"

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
  UpperCall<bool()> IsRunning{"GameTable::IsRunning", false};

  /// A named parameter of the static data: false or "" if it has none of this kind, none before the data is
  /// there.
  UpperCall<std::optional<bool>(const std::string& name)> GetBoolParameter{"GameTable::GetBoolParameter",
                                                                           std::nullopt};
  UpperCall<std::optional<std::string>(const std::string& name)> GetStringParameter{
      "GameTable::GetStringParameter", std::nullopt};

  /// Those with one of these `FilterType` bits, in the order of their table.
  UpperCall<std::vector<ItemFilter>(uint32_t types)> GetItemFilters{"GameTable::GetItemFilters", {}};
  UpperCall<std::vector<MetaFilter>(uint32_t types)> GetMetaFilters{"GameTable::GetMetaFilters", {}};

  /// The pictures of one of the world's styles. Empty without a world; throws if the world has not exactly
  /// one of this name.
  UpperCall<Ref<IAssetsProvider>(const std::string& name)> GetAssetsProvider{"GameTable::GetAssetsProvider",
                                                                             nullptr};

  /// Why no toasts are shown just now, or none: a fight is played.
  UpperCall<std::optional<std::string>()> GetToastRefusal{"GameTable::GetToastRefusal", std::nullopt};

  /// One of the sounds that the static data names.
  UpperCall<void(const std::string& name)> PlaySound{"GameTable::PlaySound", nullptr};

  UpperCall<void()> ShowChestWindow{"GameTable::ShowChestWindow"};
  /// The profile of the player who is logged in.
  UpperCall<void()> ShowOwnUserWindow{"GameTable::ShowOwnUserWindow"};

  static GameTable& Get();
};
