/*
 * Gives the state buttons their captions. A state picks a sprite in ImageWithStates and a
 * translation key in CaptionKey. A building's button that goes to Upgrade first takes that sprite,
 * then the text of BUILDINGS/UPGRADE_BUTTON.
 */
#include "ui/states/StateButtons.h"

#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"

template <class TState>
void CaptionedButtonWithStates<TState>::HandleCurrentStateChanged(TState fromState, TState toState) {
  ImageWithStates<TState>::HandleCurrentStateChanged(fromState, toState);
  // SetCurrentState gets here for an unchanged state too, so setting it again translates the
  // caption anew.
  _text->SetText(GameLocalization::GetTranslation(CaptionKey(toState)));
}

const char* BuildButtonWithStates::CaptionKey(BuildButtonState state) const {
  switch (state) {
    case BuildButtonState::Build:
      return "BUILDINGS/BUILD_BUTTON";
    case BuildButtonState::Upgrade:
      return "BUILDINGS/UPGRADE_BUTTON";
    case BuildButtonState::Accelerate:
      return "BUILDINGS/ACCELERATE_BUTTON";
    default:
      return "State not defined";
  }
}

const char* SpellButtonWithStates::CaptionKey(SpellButtonState state) const {
  switch (state) {
    case SpellButtonState::Learn:
      return "SPELLS/LEARN_BUTTON";
    case SpellButtonState::Upgrade:
      return "SPELLS/UPGRADE_BUTTON";
    case SpellButtonState::Accelerate:
      return "SPELLS/ACCELERATE_BUTTON";
    default:
      return "State not defined";
  }
}

// The template's member is defined in this file, so a button for another enum needs its own line
// here to link.
template class CaptionedButtonWithStates<BuildButtonState>;
template class CaptionedButtonWithStates<SpellButtonState>;

COMPONENT(BuildButtonWithStates);
COMPONENT(SpellButtonWithStates);
