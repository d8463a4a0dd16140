#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/RectTransform.h"

/// The ground behind a player, which tells his place in the first rating.
class RatingBackground final : public Component {
 public:
  static constexpr int32_t MIN_COOL_RATING_PLACE = 3;

  /// 0 is no place yet.
  void Show(int32_t ratingPlace);
  /// `itsMe`: who plays has a ground of his own behind the best.
  void Show(int32_t ratingPlace, bool itsMe);

 private:
  // Looks; the last is that of all others.
  Authored<std::vector<std::string>> _availBackgroundSprites{"_availBackgroundSprites"};
  Authored<std::string> _availBackgoundSpriteForLoggedUser{"_availBackgoundSpriteForLoggedUser"};
};
