#pragma once

#include "framework/users/UserDataComparers.h"
#include "ui/filters/SortControlView.h"

namespace boss {

/// The orders for players in a boss's window, at first by their level:
/// <boss.UserDataSortControlView field="_sortControl"><SortControl/></boss.UserDataSortControlView>.
class UserDataSortControlView final : public AbstractSortControlView<const protocol::UserInfo*> {
  std::vector<Ref<Comparer>> GetComparers() override {
    return {UserDataComparers::ByLevel(), UserDataComparers::ByCult(), UserDataComparers::ByNick()};
  }
};

}  // namespace boss
