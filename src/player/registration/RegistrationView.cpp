/*
 * Owns the registration screen and builds what drives it. Start binds the controls, then makes
 * events, model, controller and mediator and runs the controller. Presses and inputs go out as the
 * view's own events, and the mediator calls the setters here in return. Once a cult has been
 * chosen, giving it up selects it again, and title, sign and spells follow the choice. The spell's
 * text appears with a choice in the spell list and vanishes with it. OnDestroy takes the parts
 * down again.
 */
#include "player/registration/RegistrationView.h"

#include <algorithm>

#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "player/registration/RegisterController.h"
#include "player/registration/RegisterMediator.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "ui/assets/GameAnimationView.h"
#include "ui/assets/GameImage.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/guide/GraphicPointerView.h"
#include "ui/inputs/PatternTextInput.h"

COMPONENT(RegistrationView);

namespace {

// Seen from the middle of the screen.
constexpr Vector2 AT_GENERATE_BUTTON{-236.7f, 200.7f};
constexpr Vector2 AT_REGISTER_BUTTON{0, -279};

using SpellRow = Row<protocol::dic::SpellDic>;

}  // namespace

RegistrationView::RegistrationView() = default;
RegistrationView::~RegistrationView() = default;

void RegistrationView::Awake() {
  _rewardsView->GetObject().SetActive(false);
  _spellTitleDescription->GetObject().SetActive(false);
}

void RegistrationView::Start() {
  // So that the pointer can't catch a press meant for the button it points at.
  _pointerView->GetBelow<GameAnimationView>()->SetInteractable(false);
  // Set before HandleNickStatus is bound below, so this first status causes no tint.
  _nickInput->SetStatus(true);
  _cultList->onClick += {this, &RegistrationView::HandleCultSelected};
  _cultList->onDeselect += {this, &RegistrationView::HandleCultDeselected};
  _registerButton->ClickedEvent += {this, &RegistrationView::HandleRegister};
  _editNickButton->ClickedEvent += {this, &RegistrationView::HandleEditNick};
  _generateNickButton->ClickedEvent += {this, &RegistrationView::HandleGenerateNick};
  _nickInput->OnStatusChanged += {this, &RegistrationView::HandleNickStatus};
  _nickInput->Input().ChangedEvent += {this, &RegistrationView::HandleNickChanged};
  _leftArrowButton->ClickedEvent += {this, &RegistrationView::HandleArrow, -1};
  _rightArrowButton->ClickedEvent += {this, &RegistrationView::HandleArrow, 1};
  _rewardButton->ClickedEvent +=
      {Ref<RegistrationRewardsView>(_rewardsView), &RegistrationRewardsView::Toggle};
  _spells->SelectedEvent += {this, &RegistrationView::HandleSpellSelected};
  _spells->DeselectedEvent += {this, &RegistrationView::ClearSpell};
  _spellsAndCultDescriptionPanel->CurrentStateChangedEvent += {this, &RegistrationView::HandlePanelState};

  _events = Make<RegisterEvents>();
  _model = Make<RegisterModel>(Game::Instance(), Ref<UserData>());
  _controller = Make<RegisterController>(_model, _events);
  // The mediator has to exist before Run, or it could miss the events by which the controller
  // reports.
  _mediator = Make<RegisterMediator>(Ref<RegistrationView>(this), _model, _events, _controller);
  _events->RegistrationProcessCompleteEvent += {this, &RegistrationView::HandleComplete};
  _controller->Run();
}

void RegistrationView::OnDestroy() {
  // Without a Start there is no mediator, and nothing has to be taken down. The exchange empties
  // the field first, so the mediator is disposed of at most once.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
    _controller->End();
  }
  _controller = nullptr;
  _model = nullptr;
  _events = nullptr;
}

void RegistrationView::SetCurrentNick(const std::string& nick) { _nickInput->Input().SetText(nick); }
void RegistrationView::SetNickPattern(const std::string& pattern) { _nickInput->SetPattern(pattern); }
void RegistrationView::SetNickInputStatus(bool status) { _nickInput->SetStatus(status); }

void RegistrationView::SetCults(const std::vector<Row<protocol::dic::CultDic>>& cults) {
  std::vector<Ref<CultListElementArgs>> elements;
  for (const auto& cult : cults) {
    elements.push_back(Make<CultListElementArgs>(cult));
  }
  _cultList->SetData(CultSelectorListArgs(std::move(elements)));
}

void RegistrationView::SelectCult(uint32_t cultId) {
  const auto& cults = _cultList->Elements();
  // An id that isn't in the list leaves the choice as it is.
  const auto found = std::ranges::find_if(
      cults, [cultId](const auto& cult) { return cult->Args()->CultDic->cult_id() == cultId; });
  if (found != cults.end()) {
    SelectCultAt(static_cast<int>(found - cults.begin()));
  }
}

void RegistrationView::SelectCultAt(int index) {
  const int count = static_cast<int>(_cultList->Elements().size());
  if (count == 0) {
    return;
  }
  // Goes round at both ends: of five cults, -1 becomes 4 and 5 becomes 0.
  index = index < 0 ? count - 1 : index >= count ? 0 : index;
  // Once more it would be given up.
  if (index != _cultList->SelectedIndex()) {
    _cultList->SelectByIndex(index);
  }
  // Needed when the index was already the chosen one, since then nothing is selected above that
  // would bring the fade up to date.
  _cultsFader->Reevaluate();
}

void RegistrationView::HandleCultSelected(const Ref<CultListElementArgs>& cult) {
  _cultsFader->Reevaluate();
  OnCultChanged(cult->CultDic);
}

void RegistrationView::HandleCultDeselected(const Ref<CultListElementArgs>& cult) {
  // One is always chosen.
  _cultList->SelectByIndex(cult->index, true);
}

void RegistrationView::ShowCult(const protocol::dic::CultDic& cult) {
  _cultTitle->SetText(CultDicExt::GetTitle(cult));
  _cultSign->SetAssetId(CultDicExt::GetIcon128AssetId(cult));
}

void RegistrationView::SetSpells(const std::vector<SpellRow>& spells) {
  if (spells.empty()) {
    Debug::LogError("Spell list is empty");
    return;
  }
  std::vector<FilterListElement::FilterData> elements;
  for (const auto& spell : spells) {
    // Data carries the row itself, and HandleSpellSelected takes it out by exactly this type.
    elements.push_back(
        {.Title = spell->title(), .Data = spell, .AssetId = SpellDicExt::GetIconAssetId(*spell)});
  }
  _spells->Init(elements);
  // The text still shown may belong to a spell of the former cult.
  ClearSpell();
}

void RegistrationView::HandleSpellSelected(const std::any& data) {
  // Gives null if the data holds anything but a SpellRow; the text is then hidden.
  const auto* spell = std::any_cast<SpellRow>(&data);
  _spellTitleDescription->GetObject().SetActive(spell);
  if (spell) {
    _spellTitleDescription->Title().SetText(SpellDicExt::GetTitle(**spell));
    _spellTitleDescription->Description().SetText(SpellDicExt::GetTutorialDescription(**spell));
  }
}

void RegistrationView::ClearSpell() { _spellTitleDescription->GetObject().SetActive(false); }

void RegistrationView::HandlePanelState(SpellsAndCultDescriptionPanelState,
                                        SpellsAndCultDescriptionPanelState to) {
  // A chosen spell doesn't outlast the open panel.
  if (to == SpellsAndCultDescriptionPanelState::Close) {
    _spells->SelectByIndex(-1);
  }
}

void RegistrationView::HandleEditNick() {
  _nickInput->Input().Focus();
  // With everything selected, the first letter typed replaces the old name.
  _nickInput->Input().SelectAll();
}

void RegistrationView::HandleNickChanged(const std::string& nick) {
  OnNickChanged(nick);
  // Comes after the listeners, which may have tinted an empty name as refused; only a name with
  // text goes back to the plain colour.
  if (!nick.empty()) {
    SetNickTint(Color());
  }
}

void RegistrationView::HandleNickStatus(bool isValid) {
  if (!isValid) {
    _nickInputSkin->SetCurrentState(NickInputFiledStates::Error);
    // So that the next refused letter is told, too.
    _nickInput->SetStatus(true);
    // Has to follow SetStatus(true): that comes back into this method and, with text in the field,
    // sets the plain colour, which this line then overrides. The skin stays at Error, since the
    // valid branch doesn't touch it.
    SetNickTint(_warnColorForNickINputField);
  } else if (!_nickInput->Input().GetText().empty()) {
    SetNickTint(Color());
  }
}

void RegistrationView::SetNickTint(Color color) { _nickText->SetColor(color); }

void RegistrationView::SetEnableIncorrectNickMessage(bool isEnabled) {
  _incorrectNickMessage->GetObject().SetActive(isEnabled);
}
void RegistrationView::SetPointerActive(bool isActive) { _pointerView->GetObject().SetActive(isActive); }
void RegistrationView::SetRegisterButtonActive(bool isActive) {
  _registerButton->GetObject().SetActive(isActive);
}
void RegistrationView::SetGenerateNickButtonActive(bool isActive) {
  _generateNickButton->GetObject().SetActive(isActive);
}
void RegistrationView::SetServerReady(bool isReady) {
  // Decides only whether the buttons can be pressed. Whether they are seen depends on the name and
  // is set separately, so a valid name can show a register button that still waits for the
  // connection.
  _registerButton->SetInteractable(isReady);
  _generateNickButton->SetInteractable(isReady);
}

void RegistrationView::ShowPointerOnGenerateButton() { _pointerView->Init({.Position = AT_GENERATE_BUTTON}); }
void RegistrationView::ShowPointerOnRegisterButton() { _pointerView->Init({.Position = AT_REGISTER_BUTTON}); }
