#pragma once

#include "views/items/ArtifactView.h"

/// The items that a dialog asks about, a single one large: a press tells what it is, and nothing else can be
/// done with it.
class ItemsOfDialog final : public Component {
 public:
  void Show(const std::vector<Ref<ArtifactData>>& artifacts);

 private:
  Template<ArtifactView> _artifactViewTemplate{"_artifactViewTemplate"};
  Template<ArtifactView> _soleArtifactViewTemplate{"_soleArtifactViewTemplate"};
  Authored<SceneObject> _grid{"_grid"};
};
