#pragma once

#include "views/items/ArtikulView.h"

/// The card of a kind of item that also tells its name and how good it is.
class NamedArtikulView final : public ArtikulView {
 private:
  void HandleDataChanged() override;

  Authored<Text> _titleLabel{"_titleLabel"};
  Authored<Text> _qualityLabel{"_qualityLabel"};
  /// The ground of the picture, in the colour of the quality.
  Authored<SceneObject> _stage{"_stage"};
};
