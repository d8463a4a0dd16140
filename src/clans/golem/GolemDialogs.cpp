/*
 * Fills and shows two dialogs of the golem's chest: the notice that it has no free slot, and the
 * question before items are sold. The sale reuses the window and arguments for a user's items; the
 * arguments' constructor first lets the base work out prices and buttons, then changes the texts
 * and drops the buttons that don't apply.
 */
#include "clans/golem/GolemDialogs.h"

#include "data/cost/ResourceSetExt.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "session/clans/CloseWithOwnClan.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetTranslation;
using GameLocalization::GetValue;

COMPONENT(NoFreeSlotsDialogWindow);
COMPONENT(ConfirmSellGolemArtifactWindow);

void NoFreeSlotsDialogWindow::Show() {
  const auto args = Make<BaseDialogWindowArgs>();
  args->Title = GetTranslation("INVENTORY/CONFIRM_BUY_SLOT_WINDOW/TITLE");
  args->Description = GetTranslation("CLANS/GOLEM/CHEST_NO_FREE_SLOTS");
  args->Buttons = {{.Label = GetTranslation("CONTINUE")}};
  IApp::Instance().PopupController().Show<NoFreeSlotsDialogWindow>(args);
}

SellGolemArtifactWindowArgs::SellGolemArtifactWindowArgs(const Ref<UserData>& golem, Items artifacts,
                                                         Callback<void(const Items&)> sell)
    : SellUserArtifactWindowArgs(golem, std::move(artifacts), sell) {
  Title = GetValue("SELL_USER_ARTIFACT_WINDOW/SELL_WND_TITLE");
  // With a price of zero the base's description stays, as the golem's text speaks of a price.
  if (!ResourceSetExt::IsZero(*Price)) {
    Description = StringExt::Replacer(GetValue("CLANS/GOLEM/CHEST_SELL_ITEM_DESCRIPTION"),
                                      {{"price", ResourceSetExt::ToLocaleString(*Price)},
                                       {"tradePrice", ResourceSetExt::ToLocaleString(*TradePrice)},
                                       {"artifact_count", std::to_string(Artifacts.size())}});
  }
  // Keeps the last button only: of three, the first two go. This relies on the base having put at
  // least one there, and on the one that must stay being last.
  Buttons.erase(Buttons.begin(), Buttons.end() - 1);
}

void ConfirmSellGolemArtifactWindow::Show(const Ref<UserData>& golem,
                                          Callback<void(const SellUserArtifactWindowArgs::Items&)> sell,
                                          SellUserArtifactWindowArgs::Items artifacts) {
  IApp::Instance().PopupController().Show<ConfirmSellGolemArtifactWindow>(
      Make<SellGolemArtifactWindowArgs>(golem, std::move(artifacts), std::move(sell)));
}

void ConfirmSellGolemArtifactWindow::OnShow(SellUserArtifactWindowArgs& args) {
  ConfirmSellUserArtifactWindow::OnShow(args);
  // The question concerns the clan's property, so the window is tied to the player's membership
  // once the base has set it up.
  CloseWithOwnClan(*this);
}
