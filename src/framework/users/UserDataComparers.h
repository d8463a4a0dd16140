#pragma once

#include "framework/users/GameDataComparer.h"

namespace protocol {
class UserInfo;
}

/// The orders for lists of players, or of what belongs to one:
/// `SortGameData(visitors, *UserDataComparers::ByLevel(), [](auto& visitor) { return &visitor->User(); })`.
/// A missing player equals any other.
namespace UserDataComparers {

using Comparer = AbstractGameDataComparer<const protocol::UserInfo*>;

Ref<Comparer> ByNick();
Ref<Comparer> ByLevel();
Ref<Comparer> ByCult();

}  // namespace UserDataComparers
