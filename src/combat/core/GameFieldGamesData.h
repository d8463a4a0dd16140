#pragma once

#include "data/tables/Row.h"

namespace protocol::combat {
enum FieldChangedTypes : int;
}
namespace protocol::dic {
class CombatTypeGemSetsDic;
class GameFieldGemSetsDic;
}  // namespace protocol::dic

/// The field's size, its set of stones, and how long its changes take. Times are seconds.
struct GameFieldGamesData {
  static constexpr uint32_t DEFAULT_SIZE = 6;
  static constexpr float DESTROY_DURATION = 0.3f;
  static constexpr float SHIFT_AFTER_DESTROY_DURATION = 0.3f;

  /// Below 0 for destroyed stones: the view itself tells when they are gone.
  static float GetAnimationTimeByFieldChangeType(protocol::combat::FieldChangedTypes changeType);
  static float GetAnimationDelayByFieldChangeType(protocol::combat::FieldChangedTypes changeType);

  Row<protocol::dic::GameFieldGemSetsDic> Gems;
  Row<protocol::dic::CombatTypeGemSetsDic> TypeGemSet;
  uint32_t XSize = DEFAULT_SIZE;
  uint32_t YSize = DEFAULT_SIZE;
};
