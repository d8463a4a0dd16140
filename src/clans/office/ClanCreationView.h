/*
 * Declares the page for founding a clan and its mediator. The view only gives access to its
 * controls; the mediator holds the one piece of state, which kind of clan is chosen, and reads the
 * texts from the inputs when they are needed.
 */
#pragma once

#include "clans/office/ClanOfficeController.h"
#include "clans/office/ClanTypeListElement.h"
#include "ui/inputs/PatternTextInput.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/tabs/TabPages.h"
#include "views/requirements/RequirementsView.h"

/// Where a player founds a clan.
class ClanCreationView final : public Component {
 public:
  RequirementsView& Requirements() const { return *_requirements; }
  ButtonWithCost& CreateButton() const { return *_createButton; }
  ClanTypeListElement& PlayerCultClan() const { return *_playerCultClan; }
  FractionClanTypeListElement& FractionCultClan() const { return *_fractionCultClan; }
  PatternTextInput& TitleInput() const { return *_titleInput; }
  PatternTextInput& DescriptionInput() const { return *_descriptionInput; }

 private:
  Authored<RequirementsView> _requirements{"_requirements"};
  Authored<ButtonWithCost> _createButton{"_createButton"};
  Authored<ClanTypeListElement> _playerCultClan{"_playerCultClan"};
  Authored<FractionClanTypeListElement> _fractionCultClan{"_fractionCultClan"};
  Authored<PatternTextInput> _titleInput{"_titleInput"};
  Authored<PatternTextInput> _descriptionInput{"_descriptionInput"};
};

class ClanCreationViewMediator final
    : public TabMediator<ClanOfficeModel, ClanOfficeEvents, ClanOfficeController, ClanCreationView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanCreationView>& view) override;
  // Call it for each change of the kind instead of setting _isFraction directly, or the price and
  // requirements shown would belong to the other kind.
  void Choose(bool isFraction);
  void HandleCreate();

  // False for the player's own cult, true for the fraction; sent along when the clan is created.
  bool _isFraction = false;
};
