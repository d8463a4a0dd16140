#pragma once

#include "data/items/ArtifactData.h"
#include "engine/ui/Picture.h"

/// The mark of an item that is broken, can be mended, or vanishes soon.
class ArtifactStatusDisplay final : public Component {
 public:
  void DisplayStatusIfNeeded(const Ref<ArtifactData>& artifact);

 private:
  Authored<Picture> _rawImage{"_rawImage"};
  Authored<std::string> _brokenTexture{"_brokenTexture", "ui/mark-broken"};
  Authored<std::string> _timeTexture{"_timeTexture", "ui/mark-time"};
  Authored<std::string> _restorableTexture{"_restorableTexture", "ui/mark-mend"};
};
