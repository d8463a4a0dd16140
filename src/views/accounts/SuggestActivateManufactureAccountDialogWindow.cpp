/*
 * Builds and opens a dialog that suggests activating an account. The static Show fills the
 * arguments with localized texts and a single red button, then hands them to the popup controller;
 * HandleContent later reads the same arguments to pick the picture. The account travels inside the
 * arguments, so the button and the picture concern the same one.
 */
#include "views/accounts/SuggestActivateManufactureAccountDialogWindow.h"

#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountDataDecorator.h"
#include "session/managers/AccountsManager.h"
#include "ui/assets/GameImage.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using protocol::dic::AccountDic;

COMPONENT(SuggestActivateManufactureAccountDialogWindow);

// The leading :: is needed because within the class the field AccountDataDecorator hides the type
// of that name.
SuggestActivateManufactureAccountDialogWindowArgs::SuggestActivateManufactureAccountDialogWindowArgs(
    Ref<::AccountDataDecorator> account)
    : AccountDataDecorator(std::move(account)) {}
SuggestActivateManufactureAccountDialogWindowArgs::~SuggestActivateManufactureAccountDialogWindowArgs() =
    default;

void SuggestActivateManufactureAccountDialogWindow::Show(const Ref<AccountDataDecorator>& account) {
  const auto args = Make<SuggestActivateManufactureAccountDialogWindowArgs>(account);
  args->Title = GetValue("ACCOUNTS/MANUFACTURE_ACCOUNT/NOT_ACTIVATED_TITLE");
  args->Description = GetValue("ACCOUNTS/MANUFACTURE_ACCOUNT/SUGGEST_ACTIVATE_TEXT");
  // The callback holds its own reference to the account, since the parameter is gone by the time
  // the button is pressed.
  args->Buttons = {{.Label = GetValue("ACCOUNTS_LIST/ITEM/ACTIVATE_BTN_LABEL"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = [account](BaseWindow<>&) {
                      Game::Instance()->Get<AccountsManager>()->ShowAccountWindow(account);
                    }}};
  IApp::Instance().PopupController().Show<SuggestActivateManufactureAccountDialogWindow>(args);
}

void SuggestActivateManufactureAccountDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  // The account is dereferenced unchecked, so Show must not be given a null one.
  const auto& row = *WindowArgs()->AccountDataDecorator->AccountDic();
  _image->SetAssetId(
      AssetOrNone([&] { return AccountDicExt::GetContentResourceAssetId(row, AccountDic::BANNER_2); }));
}
