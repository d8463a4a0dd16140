#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "framework/users/UserDataComparers.h"
#include "ui/filters/SortControlView.h"

/// The orders for a list of players: <PlayersSort field="_sort"><SortControl/></PlayersSort>.
class PlayersSort final : public AbstractSortControlView<const protocol::UserInfo*> {
  std::vector<Ref<Comparer>> GetComparers() override;
};

namespace detail {
std::string NickToLower(const protocol::UserInfo* player);
/// As it is compared with nicks.
std::string SearchedText(const std::string& typed);
}  // namespace detail

/// Players in the chosen order, for a list whose player types a name: it is sorted once, and searched at each
/// letter.
///
///     _finder.Set(visitors, *_sort->SelectedFilter(), [](auto& visitor) { return &visitor->Info(); });
///     _list->SetItems(_finder.Find(_search->FilterValue()));
template <class T>
class PlayersFinder {
 public:
  /// `isFirst` tells who stands before all others, in the same order.
  template <class GetInfo, class IsFirst = bool (*)(const T&)>
  void Set(
      std::vector<T> players, const UserDataComparers::Comparer& comparer, GetInfo getInfo,
      IsFirst isFirst = [](const T&) { return false; }) {
    SortGameData(players, comparer, getInfo);
    std::ranges::stable_partition(players, isFirst);
    _players.clear();
    for (T& player : players) {
      std::string nick = detail::NickToLower(getInfo(player));
      _players.push_back({std::move(player), std::move(nick)});
    }
  }
  void Remove(const T& player) {
    std::erase_if(_players, [&](const Entry& entry) { return entry.player == player; });
  }
  /// Those whose names have this in them, in whichever letter case; all for an empty text.
  std::vector<T> Find(const std::string& typed) const {
    const std::string text = detail::SearchedText(typed);
    std::vector<T> found;
    for (const Entry& entry : _players) {
      if (entry.nick.find(text) != std::string::npos) {
        found.push_back(entry.player);
      }
    }
    return found;
  }

 private:
  struct Entry {
    T player;
    std::string nick;
  };
  std::vector<Entry> _players;
};
