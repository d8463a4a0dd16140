#pragma once

#include "engine/scene/Component.h"
#include "session/managers/IArtifactDrop.h"

/// Tells a menu or window that an item which it is about is no longer where it was: sold, taken, or used up
/// elsewhere. `GetObject().Add<ItemLeaving>()->Watch({artifact}, {this, &ItemWindow::HandleLeft});`
class ItemLeaving final : public Component {
 public:
  void Watch(std::vector<Ref<ArtifactData>> artifacts, Callback<void()> left);

  /// The callback mostly names the very window that this is a part of.
  void OnDestroy() override { _left = {}; }

 private:
  void HandleLeft(const Ref<ArtifactData>& artifact);
  void HandleTaken(protocol::main::DropTypes, const Ref<ArtifactData>& artifact) { HandleLeft(artifact); }

  std::vector<Ref<ArtifactData>> _artifacts;
  Callback<void()> _left;
};
