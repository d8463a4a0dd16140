/*
 * Declares the popup that compares two levels of a spell, together with the args that bring the
 * spell to it.
 */
#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/spells/SpellDescriptionGroup.h"

class SpellUpgradeInfoDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  // Has to be set before the window is shown, since HandleContent dereferences it.
  Ref<SchoolSpellData> SpellData;
};

/// Lays a spell's level and the next one side by side.
class SpellUpgradeInfoDialogWindow final : public BaseDialogWindow<SpellUpgradeInfoDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/MageSchool/SpellUpgradeInfoDialogWindow";

  static Ref<SpellUpgradeInfoDialogWindow> Show(const Ref<SchoolSpellData>& spell);

 private:
  void HandleContent() override;

  // Either half can be hidden: this one before the spell is learnt, the other at the highest
  // level.
  Authored<SpellDescriptionGroup> _currentDescription{"_currentDescription"};
  Authored<SpellDescriptionGroup> _nextDescription{"_nextDescription"};
  Authored<SceneObject> _spacer{"_spacer"};
};
