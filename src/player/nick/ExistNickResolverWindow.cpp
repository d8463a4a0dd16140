/*
 * Offers the player other names when the one he asked for was refused. `Show` packs the refused
 * name, the variants and the callback into the arguments; the window then makes one row for each
 * variant. A press on a row travels through its event to `HandleSelected`, which hands the name to
 * the callback and closes the window.
 */
#include "player/nick/ExistNickResolverWindow.h"

#include "engine/Log.h"
#include "engine/ui/Button.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/ModAuth2.pb.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using protocol::auth2::RegisterCmd;

COMPONENT(NickVariantItemRow);
COMPONENT(ExistNickResolverWindow);

void NickVariantItemRow::Awake() {
  // The row sends out the text it shows, so the text must be exactly the name to be taken.
  _confirmButton->ClickedEvent += {this, &NickVariantItemRow::HandleConfirm};
}

Ref<ExistNickResolverWindow> ExistNickResolverWindow::Show(const std::string& sourceNick,
                                                           std::vector<std::string> variants,
                                                           Callback<void(const std::string&)> callback,
                                                           RegisterCmd::Result result) {
  const auto args = Make<ExistNickResolveWindowArgs>();
  args->Title = GetValue("SUGGEST_SELECT_NICK_TITLE");
  // Only `INVALID_NICK` has its own text; any other result gets the general one.
  args->Description = GetValue(result == RegisterCmd::INVALID_NICK ? "TUTORIAL/INVALID_NICK_DESCRIPTION"
                                                                   : "SUGGEST_SELECT_NICK_DESCRIPTION");
  // This button takes no name: the callback is called from `HandleSelected` alone.
  args->Buttons = {{.Label = GetValue("OTHET_NAME_BUTTON_TITLE")}};
  args->SourceNick = sourceNick;
  args->NickVariants = std::move(variants);
  args->ResultCallback = std::move(callback);
  return IApp::Instance().PopupController().Show<ExistNickResolverWindow>(args);
}

Ref<ExistNickResolverWindow> ExistNickResolverWindow::Show(const std::string& sourceNick,
                                                           std::vector<std::string> variants,
                                                           Callback<void(const std::string&)> callback) {
  // Passes `NICK_ALREADY_EXISTS`, which leads to the general description.
  return Show(sourceNick, std::move(variants), std::move(callback), RegisterCmd::NICK_ALREADY_EXISTS);
}

void ExistNickResolverWindow::HandleDescription() {
  BaseDialogWindow::HandleDescription();
  const auto args = WindowArgs();
  // Set after the base class has done its part, so the text with the refused name filled in is the
  // one that stays. The arguments keep the template unchanged.
  DescriptionField().SetText(StringExt::Replacer(args->Description, {{"nick", args->SourceNick}}));
}

void ExistNickResolverWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  for (const std::string& nick : WindowArgs()->NickVariants) {
    // An empty list makes no rows and leaves only the button below.
    const auto row = _itemRowTemplate.Make(&Content());
    row->TextField().SetText(nick);
    row->OnConfirmSelect += {this, &ExistNickResolverWindow::HandleSelected};
  }
}

void ExistNickResolverWindow::HandleSelected(const std::string& nick) {
  // The callback comes before `Close`, so whoever gets the name acts while this window is still
  // open.
  Guarded([&] { WindowArgs()->ResultCallback(nick); });
  Close(WindowCloseReason::button);
}
