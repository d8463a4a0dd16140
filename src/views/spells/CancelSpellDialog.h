#pragma once

#include "session/school/SchoolSpellData.h"
#include "ui/windows/DialogWindow.h"

/// Asks before the learning of a spell, or of its next level, is given up for what comes back.
void AskToCancelSpell(const SchoolSpellData& spell, const protocol::ResourceSet& moneyBack,
                      Callback<void(BaseWindow<>&)> cancel);
