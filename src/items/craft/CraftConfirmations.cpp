/*
 * Opens the two dialogs that ask before a craft is cancelled or a scheme is deleted. Each Show
 * packs data, texts and buttons into an args object and gives it to the popup controller;
 * HandleContent reads the same args to fill the window's own part. The red button carries the
 * caller's callback, while the other one has just a label.
 */
#include "items/craft/CraftConfirmations.h"

#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/ModCraft.pb.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "views/items/ArtikulView.h"
#include "views/price/Price.h"

using GameLocalization::GetValue;

Ref<ConfirmCancelCraftWindow> ConfirmCancelCraftWindow::Show(const Money& back, Callback<void()> confirmed) {
  const auto args = Make<ConfirmCancelCraftWindowArgs>();
  // The args keep a copy of their own, as the caller's reference may have ended by the time the
  // window reads it.
  args->Back = std::make_shared<const Money>(back);
  args->Title = GetValue("CONFIRM_CANCEL_CRAFT_WINDOW/TITLE");
  args->Description = GetValue("CONFIRM_CANCEL_CRAFT_WINDOW/DESCRIPTION");
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = [confirmed](BaseWindow<>&) { confirmed(); }},
                   {.Label = DialogWindow::NO_LABEL()}};
  return IApp::Instance().PopupController().Show<ConfirmCancelCraftWindow>(args);
}

void ConfirmCancelCraftWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  // Relies on Back, which Show sets before it asks for the window.
  _price->Init({}, *WindowArgs()->Back);
}

Ref<ConfirmDeleteCraftSchemeWindow> ConfirmDeleteCraftSchemeWindow::Show(Ref<CraftSchemeData> scheme,
                                                                         Callback<void()> confirmed) {
  const auto args = Make<ConfirmDeleteCraftSchemeWindowArgs>();
  args->CraftScheme = std::move(scheme);
  args->Title = GetValue("DELETE_CRAFT_SCHEME_WINDOW/TITLE");
  args->Description = GetValue("DELETE_CRAFT_SCHEME_WINDOW/DESCRIPTION");
  args->Buttons = {{.Label = GetValue("DELETE"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = [confirmed](BaseWindow<>&) { confirmed(); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  return IApp::Instance().PopupController().Show<ConfirmDeleteCraftSchemeWindow>(args);
}

void ConfirmDeleteCraftSchemeWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const CraftSchemeData& scheme = *WindowArgs()->CraftScheme;
  _artikulView->Interactable = false;
  // Tells how many copies would go. The number comes from the player's scheme, while SetData below
  // gets just the artikul.
  _artikulView->SetStackSizeExternal(static_cast<int32_t>(scheme.Scheme->quantity()));
  _artikulView->SetData(scheme.Info->Artikul);
}

COMPONENT(ConfirmCancelCraftWindow);
COMPONENT(ConfirmDeleteCraftSchemeWindow);
