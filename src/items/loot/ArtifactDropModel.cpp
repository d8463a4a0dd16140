/*
 * Keeps the drops by type, finds the one that an item lies in, and lends out the flights it was
 * given only while `UseAnimation` is set.
 */
#include "items/loot/ArtifactDropModel.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "resources/animated/AnimationTarget.h"

ArtifactDropModel::ArtifactDropModel(Ref<UserData> user, Ref<IAnimationProvider> flights)
    : AbstractModel(std::move(user)), _flights(std::move(flights)) {}
ArtifactDropModel::~ArtifactDropModel() = default;

void ArtifactDropModel::Dispose() {
  Drops.clear();
  _flights = nullptr;
  AbstractModel::Dispose();
}

const std::pair<const protocol::main::DropTypes, ArtifactDropModel::Items>* ArtifactDropModel::TryGetDrop(
    const Ref<ArtifactData>& artifact) const {
  const auto found = std::ranges::find_if(
      Drops, [&](const auto& drop) { return std::ranges::count(drop.second, artifact) > 0; });
  // Points into `Drops` itself, so it holds only until that entry is erased. Who removes the drop
  // has to copy what he still needs first.
  return found == Drops.end() ? nullptr : &*found;
}

Ref<IAnimationProvider> ArtifactDropModel::AnimationProvider() const {
  return UseAnimation ? _flights : Ref<IAnimationProvider>();
}
