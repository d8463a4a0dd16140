#pragma once

#include <map>
#include <vector>

#include "framework/AbstractModel.h"

class ArtifactData;
class IAnimationProvider;
namespace protocol::main {
enum DropTypes : int;
}

/// What the player has won and not taken yet: one drop of each type, never an empty one.
class ArtifactDropModel final : public AbstractModel {
 public:
  using Items = std::vector<Ref<ArtifactData>>;

  ArtifactDropModel(Ref<UserData> user, Ref<IAnimationProvider> flights);
  ~ArtifactDropModel() override;
  void Dispose() override;

  /// Whose drop it lies in, or none.
  const std::pair<const protocol::main::DropTypes, Items>* TryGetDrop(
      const Ref<ArtifactData>& artifact) const;
  /// Lets what leaves now fly to the chest; none if it just vanishes.
  Ref<IAnimationProvider> AnimationProvider() const;

  std::map<protocol::main::DropTypes, Items> Drops;
  /// What is taken flies, what is sold doesn't.
  bool UseAnimation = false;

 private:
  Ref<IAnimationProvider> _flights;
};
