#pragma once

#include "views/info/TitleRowView.h"

class ArtikulView;
class SpellItem;

/// A `ModifierRow`: what an item, a medal or a spell changes, under its name and with its picture.
class ModifierRowView final : public TitleRowView {
 private:
  void HandleDataChanged() override;

  Authored<SpellItem> _spellView{"_spellView", Field::MAY_MISS};
  Authored<ArtikulView> _artikulView{"_artikulView", Field::MAY_MISS};
  Authored<Text> _skillsTitleValueField{"_skillsTitleValueField"};
};
