#pragma once

#include "views/looks/AprView.h"

/// The picture of a look in a letter. A press tells more of it, as the medal brings it that the letter is
/// about.
class AprTagView final : public AprView {
 public:
  uint32_t MedalId = 0;

  void OnPointerClick(PointerData& data) override;
};
