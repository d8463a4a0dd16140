#pragma once

#include "clans/buildings/MagicTower.h"
#include "engine/motion/ParticleGraphic.h"
#include "framework/AbstractViewMediator.h"
#include "ui/elements/LevelCounter.h"
#include "views/spells/SpellTitledListElements.h"
#include "world/clan/ClanBuildingInfoView.h"

enum class ClanSpellState {
  UNKNOWN_STATE,
  /// Learnt, and ready.
  IDLE,
  /// Cast, and still at work.
  ACTIVE,
  NOT_LEARNED,
};

/// A spell of the clan: how far it is, and a button that casts it.
class ClanSpellListElement final : public ComponentWithStates<ClanSpellState>, public IDiscountTarget {
 public:
  void Init(const Ref<ClanSchoolSpellData>& spell, const Ref<Payer>& payer);
  const Ref<ClanSchoolSpellData>& Spell() const { return _spell; }

  bool Selected() const { return _selected; }
  void SelectSilent(bool isSelected);

  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override;
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;

  /// Pressed, so that it is selected now, or no longer.
  Event<const Ref<ClanSpellListElement>&> SelectEvent;
  Event<const Ref<ClanSpellListElement>&> UseButtonClickedEvent;

  void Awake() override;

 private:
  void ToggleSelect();
  void HandleUse() { UseButtonClickedEvent(this); }

  Authored<Button> _selectButton{"_selectButton"};
  Authored<Text> _title{"_title"};
  Authored<GameRawImage> _spellGameRawImageLoader{"_spellGameRawImageLoader"};
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  /// While its next level is being learnt.
  Authored<SceneObject> _learningEffect{"_learningEffect"};
  Authored<ButtonWithCost> _costButton{"_costButton"};
  Authored<ProgressBarWithTimer> _progressBar{"_progressBar"};
  Authored<SceneObject> _discountWidget{"_discountWidget"};
  Ref<ClanSchoolSpellData> _spell;
  bool _selected = false;
};

class ClanSpellUpgradeRequirementsTitledListElementArgs final : public BaseTitledListElementArgs {
 public:
  ClanSpellUpgradeRequirementsTitledListElementArgs(Ref<SchoolSpellData> spellData, Ref<UserData> player,
                                                    Ref<IBalanceSource> treasury);
  ~ClanSpellUpgradeRequirementsTitledListElementArgs() override;

  Ref<SchoolSpellData> SpellData;
  Ref<UserData> Player;
  Ref<IBalanceSource> Treasury;
};
/// What the next level takes out of the treasury.
class ClanSpellUpgradeRequirementsTitledListElement final
    : public BaseTitledListElement<ClanSpellUpgradeRequirementsTitledListElementArgs> {
  void OnInit(const Ref<ClanSpellUpgradeRequirementsTitledListElementArgs>& args) override;

  Authored<RequirementsView> _requirements{"_requirements"};
};

class MagicTowerWindowArgs final : public world::BaseClanBuildingWindowArgs {
 public:
  using BaseClanBuildingWindowArgs::BaseClanBuildingWindowArgs;
};

/// Where the clan learns spells and casts them.
class MagicTowerWindow final
    : public world::BaseBuildingWindow<MagicTowerWindowArgs, world::ClanBuildingInfoView> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Buildings/MagicTowerWindow";

  TitledListWithSpellTitle& List() const { return *_titledList; }
  /// In place of the building itself, or that again.
  void ShowList(bool isShown);
  /// Makes a row for each, and selects that of `selectedId`, if there is one.
  void Init(const std::vector<Ref<ClanSchoolSpellData>>& spells, const Ref<Payer>& payer,
            uint32_t selectedId);
  const std::vector<Ref<ClanSpellListElement>>& Spells() const { return _spells; }

  // With the spell's id.

  Event<uint32_t> SelectSpellEvent;
  Event<> DeselectSpellEvent;
  Event<uint32_t> UseSpellButtonClickedEvent;

 private:
  void OnShow(MagicTowerWindowArgs& args) override;
  void ShowTreasury();
  void HandleSelect(const Ref<ClanSpellListElement>& row);
  void HandleUse(const Ref<ClanSpellListElement>& row) { UseSpellButtonClickedEvent(row->Spell()->Id()); }

  Authored<TitledListWithSpellTitle> _titledList{"_titledList"};
  Authored<SceneObject> _details{"_details"};
  Authored<SceneObject> _nothingChosen{"_nothingChosen"};
  Authored<SceneObject> _content{"_content"};
  Template<ClanSpellListElement> _rowTemplate{"_rowTemplate"};
  /// What pays for all of it.
  Authored<Text> _crystals{"_crystals"};
  Authored<Text> _diamonds{"_diamonds"};

  std::vector<Ref<ClanSpellListElement>> _spells;
  Ref<ClanSpellListElement> _selectedElement;
};

class MagicTowerViewMediator final : public AbstractCozyViewMediator<MagicTowerModel, MagicTowerEvents,
                                                                     MagicTowerController, MagicTowerWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<MagicTowerWindow>& view) override;
  void HandleTowerInfo();
  void HandleSelected(uint32_t spellId);
  void HandleDeselected();
  void HandleUse(uint32_t spellId) { Controller()->UseSpell(spellId); }
  void UpdateSpell(uint32_t spellId);
  void ShowSpell();

  void HandleLearn() { Controller()->StartLearnSpell(_selectedSpell); }
  void HandleBoost();
  void HandleCancel();

  /// 0 for none.
  uint32_t _selectedSpell = 0;
};
