#pragma once

#include "items/menu/ArtifactContextMenuElement.h"

class IArtifactView;
class ScrollWithButtons;

/// All that can be done with an item, in two rows of buttons.
class ArtifactInfoActionButtonsView final : public Component {
 public:
  /// Again when something else can be done with it.
  void SetArtifactView(Ref<IArtifactView> view);

 private:
  void Press(ArtifactContextMenuElement& button);

  const Template<ArtifactContextMenuElement>& TemplateFor(
      const AbstractArtifactContextMenuElement& element) const;

  Template<ArtifactContextMenuElement> _buttonTemplate{"_buttonTemplate"};
  /// For what one would do first, and for what can't be undone.
  Template<ArtifactContextMenuElement> _doTemplate{"_doTemplate"};
  Template<ArtifactContextMenuElement> _leaveTemplate{"_leaveTemplate"};
  Authored<SceneObject> _container{"_container"};
  Authored<ScrollWithButtons> _scrollWithButtons{"_scrollWithButtons"};
  Ref<IArtifactView> _artifactView;
  std::vector<Ref<ArtifactContextMenuElement>> _buttons;
};
