/*
 * Fills a dialog with a localized title and description, the items concerned and one button that
 * leads to the market account's window. Show packs all of this into the arguments before the popup
 * opens, and HandleContent reads the items back from there.
 */
#include "items/auction/NoTradeAccountDialogWindow.h"

#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/AccountsManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace {

void OfferAccount(BaseWindow<>&) {
  Game::Instance()->Get<AccountsManager>()->TryShowAccountWindow(protocol::dic::AccountDic::MARKET_ACCOUNT);
}

}  // namespace

Ref<NoTradeAccountDialogWindow> NoTradeAccountDialogWindow::Show(std::vector<Ref<ArtifactData>> artifacts) {
  const auto args = Make<NoTradeAccountDialogWindowArgs>();
  args->Artifacts = std::move(artifacts);
  args->Title = GetValue("ACCOUNTS/NO_MARKET_ACCOUNT_TITLE");
  args->Description = GetValue("ACCOUNTS/NO_MARKET_ACCOUNT_DESCRIPTION");
  args->Buttons = {{.Label = GetValue("BUY"), .ButtonCallback = OfferAccount}};
  return IApp::Instance().PopupController().Show<NoTradeAccountDialogWindow>(args);
}

void NoTradeAccountDialogWindow::HandleContent() {
  // The base treats the arguments common to dialogs; only the items are added here.
  BaseDialogWindow::HandleContent();
  _items->Show(WindowArgs()->Artifacts);
}

COMPONENT(NoTradeAccountDialogWindow);
