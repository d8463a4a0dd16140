/*
 * Declares the class tab as a view that holds the widgets and a mediator that ties them to the
 * model and the controller. The view doesn't decide which doll is shown; it displays the doll or
 * spell that it is given. The mediator listens to the widgets through the view's accessors, passes
 * choices on to the controller and fills the widgets again when its events come.
 */
#pragma once

#include "clans/squads/ClassController.h"
#include "items/school/SpellPanels.h"
#include "ui/assets/GameAssetView.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/tabs/TabPages.h"
#include "views/info/DollSkillsInfoView.h"
#include "views/spells/SpellTitledListElements.h"

class ClanInfoController;

/// Without a season nobody has a class.
enum class ClassViewState { UNKNOWN_TAB = 0, DESCRIPTION = 1, EQUIPMENT = 2 };

class ClassView final : public ComponentWithStates<ClassViewState> {
 public:
  // Sets the picture and the texts only; equipment, spells and skills follow through events.
  void UpdateDollInfo(const ClassModel::DollData& doll);
  /// In place of the description; none brings that back.
  void ShowSpell(const Ref<SchoolSpellData>& spell);

  GenericSubFilterView& ClassFilter() const { return *_classFilter; }
  ::TabBar& TabBar() const { return *_tabBar; }
  ::EquipmentView& Equipment() const { return *_equipment; }
  SpellList& Spells() const { return *_spells; }
  Button& CloseSpellDescButton() const { return *_closeSpellBlockButton; }
  Button& InfoButton() const { return *_infoButton; }
  // Whether it is visible also tells the mediator if skills must be asked for after a change of
  // doll or items.
  DollSkillsInfoView& SkillsInfoBox() const { return *_skillsInfoBox; }

 private:
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<::EquipmentView> _equipment{"_equipment"};
  Authored<GenericSubFilterView> _classFilter{"_classFilter"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _traitsColumn{"_traitsColumn"};
  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<SpellList> _spells{"_spells"};
  Authored<TitledListWithSpellTitle> _titledList{"_titledList"};
  Authored<Button> _closeSpellBlockButton{"_closeSpellBlockButton"};
  /// While no spell is open.
  Authored<SceneObject> _infoBox{"_infoBox"};
  Authored<SceneObject> _spellBox{"_spellBox"};
  Authored<DollSkillsInfoView> _skillsInfoBox{"_skillsInfoBox"};
  Authored<Button> _infoButton{"_infoButton"};
};

class ClassViewMediator final : public TabMediator<ClassModel, ClassEvents, ClassController, ClassView> {
 public:
  using TabMediator::TabMediator;
  // Takes the user and the golem from the window's model, the season and the caches from the
  // game's managers.
  static Ref<ClassViewMediator> Create(const Ref<ClanInfoController>& window);

 private:
  void SetupView(const Ref<ClassView>& view) override;
  // Needs a filter already filled in the order of the model's dolls.
  void SelectFilter(uint64_t dollId);

  void HandleClass(SubFilterListElement& element);
  void HandleTab();
  void HandleSlot(EquipmentSlotView& slot);
  void HandleSpell(Ref<SpellItemArgs> spell);
  void HandleSpellClosed();
  void HandleInfo();

  void ShowEquipment();
  // The id lets the handler pass over a doll that is no longer shown.
  void ShowSpells(uint64_t dollId);
  void ShowSkills(uint64_t dollId);
};
