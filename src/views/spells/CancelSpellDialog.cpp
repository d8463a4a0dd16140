/*
 * Builds a dialog that asks about giving up a spell, and shows it. The level chooses between the
 * texts for a first study and for an upgrade, the refund is written into the description, and the
 * cancelling itself is left to the callback.
 */
#include "views/spells/CancelSpellDialog.h"

#include "data/cost/ResourceSetExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"

using GameLocalization::GetValue;

void AskToCancelSpell(const SchoolSpellData& spell, const protocol::ResourceSet& moneyBack,
                      Callback<void(BaseWindow<>&)> cancel) {
  // Level 0 means that the spell is still being studied for the first time.
  const bool isUpgrade = spell.Level() != 0;
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue(isUpgrade ? "SCHOOL/SPELLS/CANCEL_IMPROVE_SPELL_WND_TITLE"
                                   : "SCHOOL/SPELLS/CANCEL_STUDY_SPELL_WND_TITLE");
  args->Description = StringExt::Replacer(
      GetValue(isUpgrade ? "CANCEL_IMPROVE_COMMON_TEXT" : "SCHOOL/SPELLS/CANCEL_STUDY_SPELL_TEXT"),
      {{"resources", ResourceSetExt::ToLocaleString(moneyBack)}});
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(), .ButtonCallback = std::move(cancel)}};
  DialogWindow::Show(args);
}
