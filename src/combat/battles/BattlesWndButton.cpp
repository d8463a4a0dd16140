/*
 * Draws the state of one battle button: price plate, lock and refusal. Parts that a template may
 * leave out are tested before use, so buttons with different sets of parts share this code.
 */
#include "combat/battles/BattlesWndButton.h"

#include "engine/motion/Motions.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"

namespace {
constexpr float PALE = 0.5f;
}

void BattlesWndButton::Awake() {
  Listen(_button, &Button::ClickedEvent, {this, &BattlesWndButton::HandleClicked});
}

void BattlesWndButton::SetShowPrice(bool isShown) {
  if (_pricePlate) {
    _pricePlate->SetActive(isShown);
  }
}

// Locking greys the picture, halves its opacity and puts the level text in place of the note; a
// call with false undoes all of it.
void BattlesWndButton::SetLockEnabled(bool isEnabled, uint32_t level) {
  _lockImage->SetActive(isEnabled);
  if (_picture) {
    _picture->SetGrey(isEnabled ? 1 : 0);
    _picture->SetAlpha(isEnabled ? PALE : 1);
  }
  if (_note) {
    _note->GetObject().SetActive(!isEnabled);
  }
  if (_lockLevel) {
    _lockLevel->GetObject().SetActive(isEnabled);
    _lockLevel->SetText(StringExt::Replacer(GameLocalization::GetValue("LEVEL_WHIT_VALUE"),
                                            {{"value", std::to_string(level)}}));
  }
}

void BattlesWndButton::Refuse() {
  if (const auto motions = Get<Motions>()) {
    motions->Trigger("Locked");
  }
}

COMPONENT(BattlesWndButton);
COMPONENT(ThemeDuelBattlesWndButton);
