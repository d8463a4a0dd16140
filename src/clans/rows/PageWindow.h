#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/Object.h"

/// The rows of a long list that the server tells page by page. It keeps three pages that follow each other,
/// so that one can scroll for ever: the one that is farthest away goes when another comes.
template <class T>
class PageWindow {
 public:
  using Rows = std::vector<Ref<T>>;
  struct Dropped {
    int Count;
    bool FromEnd;
  };

  uint32_t First() const { return _pages.empty() ? 0 : _pages.begin()->first; }
  uint32_t Last() const { return _pages.empty() ? 0 : _pages.rbegin()->first; }
  /// Empty for a page that isn't kept.
  const Rows& Page(uint32_t page) const {
    static const Rows NONE;
    const auto found = _pages.find(page);
    return found == _pages.end() ? NONE : found->second;
  }

  /// Whether it lies right before or behind those that are kept. One that was asked for may not any more, if
  /// pages have come from the other end meanwhile.
  bool Follows(uint32_t page) const { return page == Last() + 1 || page + 1 == First(); }

  void Clear() { _pages.clear(); }
  /// Answers with the rows that the list drops for it.
  std::optional<Dropped> Add(uint32_t page, Rows rows) {
    const bool isBefore = !_pages.empty() && page < First();
    _pages[page] = std::move(rows);
    if (_pages.size() <= MAX_PAGES) {
      return {};
    }
    const auto farthest = isBefore ? std::prev(_pages.end()) : _pages.begin();
    const Dropped dropped{static_cast<int>(farthest->second.size()), isBefore};
    _pages.erase(farthest);
    return dropped;
  }

 private:
  static constexpr size_t MAX_PAGES = 3;

  std::map<uint32_t, Rows> _pages;
};
