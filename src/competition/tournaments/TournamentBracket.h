#pragma once

#include "engine/scene/Authored.h"

/// The battles of a round, half of them on each side of whatever stands between. The final, alone, has a form
/// of its own. Without battles the sides take no room.
///
///     const auto battles = _bracket->Show<BattleInfoListElement>(info.battles_size());
class TournamentBracket final : public Component {
 public:
  /// So many, in their order; each has to be filled anew. Those that stand there already are used again.
  template <class T>
  std::vector<Ref<T>> Show(size_t count) {
    std::vector<Ref<T>> battles;
    for (const auto& battle : Show(count)) {
      battles.push_back(battle->template Get<T>());
    }
    return battles;
  }

 private:
  std::vector<Ref<SceneObject>> Show(size_t count);

  /// Each lies in an area that scrolls it.
  Authored<SceneObject> _left{"_left"};
  Authored<SceneObject> _right{"_right"};
  Template<SceneObject> _leftBattle{"_leftBattle"};
  Template<SceneObject> _rightBattle{"_rightBattle"};
  /// Lies over the bracket.
  Template<SceneObject> _finalBattle{"_finalBattle"};
  std::vector<Ref<SceneObject>> _leftBattles;
  std::vector<Ref<SceneObject>> _rightBattles;
  Ref<SceneObject> _final;
};
