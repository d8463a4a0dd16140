/*
 * Plays a component's sound on a click or when its object appears.
 */
#include "ui/elements/PlaySound.h"

#include "engine/ui/Control.h"
#include "ui/GameTable.h"

void PlaySoundComponent::Play() const { GameTable::Get().PlaySound(_sound); }

void PlaySoundOnClickComponent::OnPointerClick(PointerData&) {
  const auto control = Get<Control>();
  // Without a Control each click sounds; with one, only while it is usable.
  if (!control || control->IsUsable()) {
    Play();
  }
}

COMPONENT(PlaySoundOnClickComponent);
COMPONENT(PlaySoundOnVisibleComponent);
