#pragma once

#include <cstdint>

#include "framework/AbstractMVCEvents.h"
#include "framework/GuardedEvent.h"

class SpriteAtlas;

namespace world {

enum class MonsterChangeReason { DEFAULT, KICKED, FLEW_AWAY };

/// What the world's controller tells. It has many listeners from all features: one that fails keeps no other
/// from hearing.
class WorldControllerEvents final : public AbstractMVCEvents {
 public:
  /// Another kind of isle is the current one now: a player's, a clan's or that of the colossi.
  GuardedEvent<> WorldLocationChangedEvent;
  /// A fresh chain of isles is asked for, which begins with this player's.
  GuardedEvent<uint64_t> RequestIsleInformationEvent;
  /// An isle of any kind has become the current one. With the id of the one before, if that was of the same
  /// kind, else 0.
  GuardedEvent<uint64_t> CurrentIsleChangedEvent;
  /// On the isle of this player.
  GuardedEvent<uint64_t, MonsterChangeReason> MonsterChangedEvent;
  /// When an isle's animations can be played again.
  GuardedEvent<> AnimationInfoChangedEvent;
  /// The clouds' look.
  GuardedEvent<const Ref<SpriteAtlas>&> WorldCloudsAssetChangedEvent;
};

}  // namespace world
