/*
 * Writes the level into its text as a plain decimal number.
 */
#include "ui/elements/LevelCounter.h"

#include "engine/ui/Text.h"

void LevelCounter::SetLevel(uint32_t level) { _text->SetText(std::to_string(level)); }

COMPONENT(LevelCounter);
