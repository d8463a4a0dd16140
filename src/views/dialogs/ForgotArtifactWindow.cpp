/*
 * Warns a player who is about to leave items behind, and offers to go back or to part with them.
 * The overload with a drop type wraps the sale of that drop in a callback and passes it to the
 * other one, which adds up the price, builds the text and buttons, and opens the window.
 */
#include "views/dialogs/ForgotArtifactWindow.h"

#include "data/cost/ResourceSetExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "session/managers/ArtifactDropManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

Ref<ForgotArtifactWindow> ForgotArtifactWindow::Show(protocol::main::DropTypes dropType,
                                                     std::vector<Ref<ArtifactData>> artifacts) {
  return Show(std::move(artifacts), [dropType] {
    if (const auto drops = Game::Instance()->Get<ArtifactDropManager>()->Controller()) {
      drops->SellAllDrop(dropType);
    }
  });
}

Ref<ForgotArtifactWindow> ForgotArtifactWindow::Show(std::vector<Ref<ArtifactData>> artifacts,
                                                     Callback<void()> sell) {
  protocol::ResourceSet price;
  for (const auto& artifact : artifacts) {
    // Floored after each addition, not once at the end: two prices of 1.5 would give 1 and then 2,
    // not 3.
    ResourceSetExt::Floor(ResourceSetExt::Add(price, artifact->SellPrice()));
  }
  const bool isWorthless = ResourceSetExt::IsZero(price);
  const auto args = Make<ForgotItemsWindowArgs>();
  // Moved only now, as the loop above still needed the list.
  args->Artifacts = std::move(artifacts);
  args->Title = GetValue("FORGOT_ITEMS_WINDOW/WND_TITLE");
  args->Description = isWorthless ? GetValue("FORGOT_ITEMS_WINDOW/QUESTION_TEXT")
                                  : StringExt::Replacer(GetValue("FORGOT_ITEMS_WINDOW/SELL_QUESTION_TEXT"),
                                                        {{"price", ResourceSetExt::ToLocaleString(price)}});
  args->Buttons = {{.Label = GetValue("RETURN"), .ColorOfButton = DialogButtonsConfig::GREEN},
                   {.Label = GetValue(isWorthless ? "THROW_AWAY" : "SELL"),
                    .ButtonCallback = [sell](BaseWindow<>&) { sell(); }}};
  return IApp::Instance().PopupController().Show<ForgotArtifactWindow>(args);
}

void ForgotArtifactWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  // A copy is cut, so the arguments keep the full list. Of 7 items the first 4 are shown, of 2
  // both; the minimum keeps resize from adding null entries.
  auto shown = WindowArgs()->Artifacts;
  shown.resize(std::min(shown.size(), MAX_DISPLAYED_IN_DIALOG_ARTIFACTS_COUNT));
  _items->Show(shown);
}

COMPONENT(ForgotArtifactWindow);
