#pragma once

#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

class ModifierRow;

/// What an item, a medal or a spell changes, under its name.
class ModifierRowView final : public Component {
 public:
  void SetData(const ModifierRow& row);

 private:
  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _title{"_title"};
  Authored<Text> _skillsTitleValueField{"_skillsTitleValueField"};
};
