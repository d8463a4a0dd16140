/*
 * Declares the school window, its arguments and the mediator between window and school. The window
 * exposes its panels and merges the clicks of two lists into OnSelectSpell and OnDeselectSpell.
 * The mediator listens to these and to the school's events, and holds the chosen spell's id as the
 * only state of its own. Its redrawing methods take a spell id, so they look the data up afresh.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/school/SchoolController.h"
#include "items/school/SpellPanels.h"
#include "world/buildings/BaseBuildingWindow.h"

class SchoolWindowArgs final : public world::BaseBuildingWindowArgs {
 public:
  SchoolWindowArgs(Ref<world::UserIsle> isle, uint32_t buildingTypeId, Ref<UserData> loggedUser)
      : BaseBuildingWindowArgs(std::move(isle), buildingTypeId), LoggedUser(std::move(loggedUser)) {}

  // Compared with the isle's owner to tell the player's own school from one he visits.
  const Ref<UserData> LoggedUser;
};

/// The mage school of an isle: its spells, and what the next level of the chosen one takes.
class SchoolWindow2 final : public ClosableBaseWindow<SchoolWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/MageSchool/MageSchoolWindow2";

  SpellList& NeutralSpellsList() const { return *_neutralSpellList; }
  SpellList& SpecialSpellsList() const { return *_specialSpellList; }
  ::BasicSpellInfo& BasicSpellInfo() const { return *_basicSpellInfo; }
  ::SpellUpgradeInfo& SpellUpgradeInfo() const { return *_spellUpgradeInfo; }
  Button& SpellInfoButton() const { return *_spellInfoButton; }

  // In either list, of which only one has a selection. With the spell's id.

  Event<uint32_t> OnSelectSpell;
  // The mediator's handler takes no id, as it clears the whole choice.
  Event<uint32_t> OnDeselectSpell;

 private:
  void OnShow(SchoolWindowArgs& args) override;
  void OnNeutralSpellClick(const Ref<SpellItemArgs>& spell);
  void OnSpecialSpellClick(const Ref<SpellItemArgs>& spell);
  // Shared by both lists, as a deselection is handled the same way in either.
  void OnDeselectSpellClick(const Ref<SpellItemArgs>& spell) { OnDeselectSpell(spell->SpellId); }

  Authored<SpellList> _neutralSpellList{"_neutralSpellList"};
  Authored<SpellList> _specialSpellList{"_specialSpellList"};
  Authored<::BasicSpellInfo> _basicSpellInfo{"_basicSpellInfo"};
  Authored<::SpellUpgradeInfo> _spellUpgradeInfo{"_spellUpgradeInfo"};
  Authored<Button> _spellInfoButton{"_spellInfoButton"};
};

class SchoolViewMediator2 final
    : public AbstractCozyViewMediator<SchoolModel, SchoolEvents, SchoolController, SchoolWindow2> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<SchoolWindow2>& view) override;
  void InitSpells();
  void ShowEmptyInfo();
  // Replaces one card; the id may be the one from before the last level was learnt.
  void UpdateSpell(uint32_t spellId);
  // Fills the panel, and does so only for the chosen spell.
  void UpdateState(uint32_t spellId);
  void HandleSelected(uint32_t spellId);
  void HandleDeselected();
  void HandleInfo();
  void HandleLearn();
  void HandleAccelerate();
  void HandleCancel();
  // Null for an unknown id, including 0 when nothing is chosen.
  Ref<SchoolSpellData> Spell(uint32_t spellId) const;
  Ref<SpellItemArgs> CardOf(const SchoolSpellData& spell) const;

  /// 0 for none.
  uint32_t _selectedSpell = 0;
};
