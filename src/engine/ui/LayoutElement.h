#pragma once

#include "engine/scene/Component.h"

/// What an object asks of the row, column or grid that it stands in, for code that changes it while the game
/// runs. Templates say the same by `width`, `height`, `grow` and `floating`.
class LayoutElement : public Component {
 public:
  /// -1 = no wish: as large as the content.
  float PreferredWidth() const;
  void SetPreferredWidth(float width);
  float PreferredHeight() const;
  void SetPreferredHeight(float height);
  void SetIgnoresLayout(bool ignoresLayout);
};
