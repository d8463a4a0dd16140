/*
 * Declares the view through which a new player picks a cult, a gender and a name. The scene
 * supplies its widgets as authored parts, and small handlers pass clicks on to the view's events.
 * In the other direction the `Set...` and `Show...` methods bring cults, spells, the name and the
 * button states to the screen. The view also holds the events, model, controller and mediator of
 * the registration by `Ref`.
 */
#pragma once

#include "data/tables/DictExt.h"
#include "engine/scene/Authored.h"
#include "player/registration/CultList.h"
#include "player/registration/RegistrationParts.h"

class Button;
class ComponentPointerClickHandler;
class DeselectableGenericFilterView;
class GameAssetViewRawImage;
class GraphicPointerView;
class PatternTextInput;
class RegisterController;
class RegisterEvents;
class RegisterMediator;
class RegisterModel;

/// Who will you be? A new player chooses a cult, a woman or a man, and a name. It needs a running game, shows
/// itself when the server has been asked, and ends that game when the player is registered.
class RegistrationView final : public Component {
 public:
  // Neither this nor the destructor has a body here, so a file that includes this header can make
  // and destroy the view without the full definitions of the forward-declared types.
  RegistrationView();
  ~RegistrationView() override;

  // What the player does.
  Event<Row<protocol::dic::CultDic>> OnCultChanged;
  Event<> OnRegisterClicked;
  // The text comes by reference, so a listener that needs it after the call has to copy it.
  Event<const std::string&> OnNickChanged;
  Event<> OnGenerateNick;
  /// He has an account, and his own game is about to begin.
  Event<> OnRegistrationComplete;

  ComponentPointerClickHandler& ForegroundClick() const { return *_foregroundClick; }
  DeselectableGenericFilterView& Spells() const { return *_spells; }
  RegistrationRewardsView& Rewards() const { return *_rewardsView; }
  GraphicPointerView& PointerView() const { return *_pointerView; }
  Text& CultDescription() const { return *_cultDescription; }
  GameAssetViewRawImage& AvatarView() const { return *_avatarView; }
  ::GenderSelector& GenderSelector() const { return *_genderSelector; }
  Text& IncorrectNickMessage() const { return *_incorrectNickMessage; }
  NickInputField& NickInputSkin() const { return *_nickInputSkin; }

  void SetCurrentNick(const std::string& nick);
  void SetNickPattern(const std::string& pattern);
  void SetNickInputStatus(bool status);
  void SetCults(const std::vector<Row<protocol::dic::CultDic>>& cults);
  // Takes the cult's id, not its place in the list; `SelectCultAt` takes the place.
  void SelectCult(uint32_t cultId);
  /// Its name, sign and light.
  void ShowCult(const protocol::dic::CultDic& cult);
  void SetSpells(const std::vector<Row<protocol::dic::SpellDic>>& spells);

  void SetEnableIncorrectNickMessage(bool isEnabled);
  void SetPointerActive(bool isActive);
  void SetRegisterButtonActive(bool isActive);
  void SetGenerateNickButtonActive(bool isActive);
  /// Grey while nobody would hear.
  void SetServerReady(bool isReady);
  void ShowPointerOnGenerateButton();
  void ShowPointerOnRegisterButton();

  void Awake() override;
  void Start() override;
  void OnDestroy() override;

 private:
  // Passes the click on without checking name or server, so those conditions must be kept by
  // whoever listens or by the button's state.
  void HandleRegister() { OnRegisterClicked(); }
  void HandleGenerateNick() { OnGenerateNick(); }
  /// What is typed then takes the place of the name.
  void HandleEditNick();
  void HandleComplete() { OnRegistrationComplete(); }
  /// Beyond the last one follows the first.
  void SelectCultAt(int index);
  void HandleCultSelected(const Ref<CultListElementArgs>& cult);
  void HandleCultDeselected(const Ref<CultListElementArgs>& cult);
  // Does no range check. With three cults, a step of 1 from index 2 asks for 3, and a step of -1
  // from index 0 would ask for -1. `SelectCultAt` therefore has to cope with places outside the
  // list, which is why it takes a signed number.
  void HandleArrow(int step) { SelectCultAt(_cultList->SelectedIndex() + step); }
  void HandleNickChanged(const std::string& nick);
  void HandleNickStatus(bool isValid);
  // `std::any` hides the type, so the handler must ask for exactly the type that the list of
  // spells put in; a cast to a related type fails as well.
  void HandleSpellSelected(const std::any& spell);
  void ClearSpell();
  void HandlePanelState(SpellsAndCultDescriptionPanelState from, SpellsAndCultDescriptionPanelState to);
  void SetNickTint(Color color);

  Authored<CultSectorList> _cultList{"_cultList"};
  Authored<PatternTextInput> _nickInput{"_nickInput"};
  Authored<Text> _nickText{"_nickText"};
  Authored<Button> _editNickButton{"_editNickButton"};
  Authored<Button> _registerButton{"_registerButton"};
  Authored<Button> _generateNickButton{"_generateNickButton"};
  Authored<Button> _leftArrowButton{"_leftArrowButton"};
  Authored<Button> _rightArrowButton{"_rightArrowButton"};
  Authored<Button> _rewardButton{"_rewardButton"};
  // The leading `::` is needed because inside this class the plain name means the accessor method,
  // which hides the type.
  Authored<::GenderSelector> _genderSelector{"_genderSelector"};
  Authored<GameAssetViewRawImage> _avatarView{"_avatarView"};
  Authored<DeselectableGenericFilterView> _spells{"_spells"};
  Authored<CultsFade> _cultsFader{"_cultsFader"};
  Authored<Text> _incorrectNickMessage{"_incorrectNickMessage"};
  Authored<Text> _cultTitle{"_cultTitle"};
  Authored<Text> _cultDescription{"_cultDescription"};
  /// Behind the mage.
  Authored<GameRawImage> _cultSign{"_cultSign"};
  Authored<NickInputField> _nickInputSkin{"_nickInputSkin"};
  Authored<GraphicPointerView> _pointerView{"_pointerView"};
  Authored<Color> _warnColorForNickINputField{"_warnColorForNickINputField", Color{1, 0.7f, 0.66f, 1}};
  Authored<RegistrationRewardsView> _rewardsView{"_rewardsView"};
  Authored<RegistrationTitleDescription> _spellTitleDescription{"_spellTitleDescription"};
  Authored<ComponentPointerClickHandler> _foregroundClick{"_foregroundClick"};
  Authored<SpellsAndCultDescriptionPanel> _spellsAndCultDescriptionPanel{"_spellsAndCultDescriptionPanel"};

  Ref<RegisterEvents> _events;
  Ref<RegisterModel> _model;
  Ref<RegisterController> _controller;
  Ref<RegisterMediator> _mediator;
};
