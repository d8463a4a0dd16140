#pragma once

#include <algorithm>
#include <vector>

#include "framework/app/GameManager.h"
#include "session/combat/ICombat.h"

/// Knows the fights that there are, which enter themselves. Whoever made one owns it.
class CombatManager final : public GameManager {
 public:
  using GameManager::GameManager;

  /// The one that was made last; none if there is no fight. One that waits unseen only if there is no other.
  Ref<ICombat> CurrentCombat() const { return _combats.empty() ? Ref<ICombat>() : _combats.back(); }
  /// The same, but never one that waits unseen: what has to end before another one begins.
  Ref<ICombat> ShownCombat() const { return _combats.size() > _unseen ? _combats.back() : Ref<ICombat>(); }
  /// In the order in which they were made, behind those that wait unseen.
  const std::vector<Ref<ICombat>>& Combats() const { return _combats; }
  /// One of this kind, also while it is still being opened: a second press on "Attack" is not a second fight.
  template <class Combat>
  bool Has() const {
    return std::ranges::any_of(_combats, [](const auto& combat) { return bool(As<Combat>(combat)); });
  }
  void Add(Ref<ICombat> combat) { _combats.push_back(std::move(combat)); }
  /// It waits unseen from now on, while the player does something else, fights too. Once it is called it is
  /// added anew.
  void PutBehind(const ICombat& combat);
  /// False if it isn't there.
  bool TryRemove(const ICombat& combat);
  /// Throws if there is none.
  void StopCurrentCombat();

 private:
  void End() override;

  std::vector<Ref<ICombat>> _combats;
  /// So many of the first ones wait unseen.
  size_t _unseen = 0;
};
