#pragma once

#include "views/items/ArtifactView.h"

/// The items that a dialog asks about, a single one large. A press tells what it is. The dialog closes when
/// one of them has gone meanwhile.
class ItemsOfDialog final : public Component {
 public:
  enum class Menu { INFO_ONLY, USUAL };

  void Show(const std::vector<Ref<ArtifactData>>& artifacts, Menu menu = Menu::INFO_ONLY);

 private:
  void CloseDialog();

  Template<ArtifactView> _artifactViewTemplate{"_artifactViewTemplate"};
  Template<ArtifactView> _soleArtifactViewTemplate{"_soleArtifactViewTemplate"};
  Authored<SceneObject> _grid{"_grid"};
};
