#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/Text.h"

class ArtifactInfoPropertiesView;
class ArtifactInfoProvider;
class GameRawImage;
class WikiUriRouter;

/// What all windows about an item tell: its name, its description, and its numbers. The item's picture is the
/// window's own. Its template is an `ItemPage`.
class ItemPage final : public Component {
 public:
  /// Again after each change.
  void Show(const Ref<ArtifactInfoProvider>& provider);

 private:
  Authored<Text> _titleLabel{"_titleLabel"};
  Authored<Text> _qualityLabel{"_qualityLabel"};
  Authored<Text> _descriptionLabel{"_descriptionLabel"};
  Authored<SceneObject> _descriptionGroup{"_descriptionGroup"};
  /// A picture behind the item. Without one the look of the item's card shows the quality.
  Authored<GameRawImage> _qualityBigBgLoader{"_qualityBigBgLoader", Field::MAY_MISS};
  Authored<ArtifactInfoPropertiesView> _propertiesView{"_propertiesView"};
  /// The item in the game's encyclopedia.
  Authored<WikiUriRouter> _wiki{"_wiki"};
};
