#pragma once

#include "views/rows/TitleIconValueBackground.h"

/// With a badge for one of the first hundred places.
class TitlePlaceIconValueBackground final : public TitleIconValueBackground {
 public:
  void SetPlace(uint32_t place);

 private:
  Authored<SceneObject> _placeIcon{"_placeIcon"};
  Authored<std::string> _place1{"_place1"};
  Authored<std::string> _place10{"_place10"};
  Authored<std::string> _place100{"_place100"};
};
