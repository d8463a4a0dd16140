#pragma once

#include "engine/scene/Component.h"
#include "session/managers/IArtifactDrop.h"

/// Tells a menu or window that the item which it is about is no longer where it was: sold, taken, or used up
/// elsewhere. `GetObject().Add<ItemLeaving>()->Watch(artifact, {this, &ItemMenu::Close});`
class ItemLeaving final : public Component {
 public:
  void Watch(Ref<ArtifactData> artifact, Callback<void()> left);

 private:
  void HandleLeft(const Ref<ArtifactData>& artifact);
  void HandleTaken(protocol::main::DropTypes, const Ref<ArtifactData>& artifact) { HandleLeft(artifact); }

  Ref<ArtifactData> _artifact;
  Callback<void()> _left;
};
