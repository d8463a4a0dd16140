#pragma once

#include <vector>

#include "engine/Shared.h"
#include "framework/AbstractMVCEvents.h"

class ArtifactData;
namespace protocol {
class ArtifactInfo;
}
namespace protocol::main {
enum DropTypes : int;
}

class ArtifactDropEvents final : public AbstractMVCEvents {
 public:
  using DropTypes = protocol::main::DropTypes;

  /// It is known what lies there.
  Event<DropTypes> OnReadyDropEvent;
  /// Nothing is left.
  Event<DropTypes> OnDropRemoveEvent;
  Event<DropTypes, const Ref<ArtifactData>&> OnArtifactDropRemoveEvent;
  /// All that lies there now.
  Event<DropTypes, const std::vector<Ref<ArtifactData>>&> OnArtifactDropAddEvent;
};

/// Items that the player has won and may take, sell or leave:
/// `game->Get<ArtifactDropManager>()->Controller()`.
class IArtifactDrop {
 public:
  using DropTypes = protocol::main::DropTypes;
  using Items = std::vector<Ref<ArtifactData>>;

  /// Without items nothing changes.
  virtual void SetDrop(DropTypes dropType, const std::vector<Shared<protocol::ArtifactInfo>>& artifacts) = 0;
  /// Those that are still there.
  virtual Items GetDrop(DropTypes dropType) const = 0;
  /// The player has already said what becomes of some of them, and the server hasn't answered yet.
  virtual bool IsUnderWay(DropTypes dropType) const = 0;
  /// `OnReadyDropEvent` follows, once the server has told if nobody knows yet what lies there.
  virtual void RequestDrop(DropTypes dropType) = 0;
  /// The same, but asks the server in any case: there may be more by now, which the player must see before he
  /// sells all.
  virtual void RequestGetLastDrop(DropTypes dropType) = 0;
  /// These three forget what somebody else has taken.
  virtual void Remove(DropTypes dropType) = 0;
  virtual void Remove(const Items& artifacts) = 0;
  virtual void Remove(const Ref<ArtifactData>& artifact) = 0;

  // What the player does with them. More slots are offered if there is no room.

  virtual void TakeAllDrop(DropTypes dropType) = 0;
  virtual void TakeArtifacts(Items artifacts) = 0;
  virtual void EquipArtifact(Ref<ArtifactData> artifact) = 0;
  /// These two ask first.
  virtual void SellAllDrop(DropTypes dropType) = 0;
  virtual void SellArtifacts(Items artifacts) = 0;
  virtual void DismantleArtifact(Ref<ArtifactData> artifact, bool sellDrop, bool wholeStack) = 0;

 protected:
  ~IArtifactDrop() = default;
};
