#pragma once

#include <vector>

#include "framework/app/GameManager.h"
#include "session/combat/ICombat.h"

/// Knows the fights that there are, which enter themselves. Whoever made one owns it.
class CombatManager final : public GameManager {
 public:
  using GameManager::GameManager;

  /// The one that was made last; none if there is no fight.
  Ref<ICombat> CurrentCombat() const { return _combats.empty() ? Ref<ICombat>() : _combats.back(); }
  /// In the order in which they were made.
  const std::vector<Ref<ICombat>>& Combats() const { return _combats; }
  void Add(Ref<ICombat> combat) { _combats.push_back(std::move(combat)); }
  /// False if it isn't there.
  bool TryRemove(const ICombat& combat);
  /// Throws if there is none.
  void StopCurrentCombat();

 private:
  void End() override;

  std::vector<Ref<ICombat>> _combats;
};
