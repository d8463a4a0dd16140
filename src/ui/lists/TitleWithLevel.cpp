#include "ui/lists/TitleWithLevel.h"

#include "engine/ui/Text.h"
#include "ui/elements/LevelCounter.h"

void TitleWithLevel::SetTitle(std::string_view title) { _title->SetText(title); }
void TitleWithLevel::SetLevel(uint32_t level) { _levelCounter->SetLevel(level); }

COMPONENT(TitleWithLevel);
