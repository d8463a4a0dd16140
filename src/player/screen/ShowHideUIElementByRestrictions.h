#pragma once

#include "engine/scene/Authored.h"
#include "framework/app/IGame.h"

/// Shows its object only to players who have come far enough. The static data says how far that is: the row
/// of `ui_elements` with this number. Without a row the object stays as it is.
class ShowHideUIElementByRestrictions final : public Component {
 public:
  void Validate(const IGame& game);

 private:
  Authored<int> _uiElementId{"_uiElementId", 0};
};
