/*
 * Passes a toggle's change on together with its row, so that a listener can read the row's data
 * and state.
 */
#include "ui/filters/SimpleToggleWithData.h"

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

void SimpleToggleWithData::Awake() { _toggle->ChangedEvent += {this, &SimpleToggleWithData::HandleToggled}; }

void SimpleToggleWithData::Init(std::any data, std::string_view text) {
  _data = std::move(data);
  _text->SetText(text);
}

COMPONENT(SimpleToggleWithData);
