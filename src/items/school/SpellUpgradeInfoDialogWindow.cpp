/*
 * Opens a popup that describes a spell at its present level and at the next one. Show packs the
 * spell into the window's args, and HandleContent reads it from there to fill the halves that
 * apply.
 */
#include "items/school/SpellUpgradeInfoDialogWindow.h"

#include "data/cost/Payer.h"
#include "data/rows/DicItemsExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/DicItems.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

Ref<SpellUpgradeInfoDialogWindow> SpellUpgradeInfoDialogWindow::Show(const Ref<SchoolSpellData>& spell) {
  const auto args = Make<SpellUpgradeInfoDialogWindowArgs>();
  args->Title = SpellDicExt::GetTitle(*spell->SpellDic);
  args->Description = "";
  args->SpellData = spell;
  return IApp::Instance().PopupController().Show<SpellUpgradeInfoDialogWindow>(args);
}

void SpellUpgradeInfoDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto& spell = *WindowArgs()->SpellData;
  const auto& payer = Game::Instance()->Get<UserManager>()->Payer();
  // Level 0 leaves just the next half, the highest level just the current one. In between both are
  // shown, and the spacer parts them.
  const bool isLearnt = spell.Level() != 0;
  _spacer->SetActive(isLearnt && !spell.IsMaxLevel());
  _currentDescription->GetObject().SetActive(isLearnt);
  _nextDescription->GetObject().SetActive(!spell.IsMaxLevel());
  if (isLearnt) {
    _currentDescription->Init(spell, "LEVEL_WHIT_VALUE", payer);
  }
  // The same condition as for its visibility, so InitNext isn't asked about a level beyond the
  // highest.
  if (!spell.IsMaxLevel()) {
    _nextDescription->InitNext(spell, payer);
  }
}

COMPONENT(SpellUpgradeInfoDialogWindow);
