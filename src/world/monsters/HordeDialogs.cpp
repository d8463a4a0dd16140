/*
 * Builds and opens the two windows that warn about equipment before a horde. Both get a title, a
 * description and the artifacts concerned through the same arguments, and both offer a button to
 * the player's own window. The repair window also has a button that carries the total price and
 * hands the artifacts back to the caller, so the repair itself is not done here.
 */
#include "world/monsters/HordeDialogs.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(world::ConfirmRepairUserArtifactWindow);
COMPONENT(world::ConfirmChangeUserEquipmentWindow);

namespace world {

namespace {

DialogWindowButton ChangeEquipmentButton() {
  return {.Label = GetValue("HORDE/CHANGE_EQUIPMENT"), .ButtonCallback = [](BaseWindow<>&) {
            // Looked up at the click, so the button holds no reference to the game or the user.
            const auto game = Game::Instance();
            game->Get<GameFeatureRouterManager>()->ShowUserWindow(game->Get<UserManager>()->User());
          }};
}

Ref<HordeItemsArgs> MakeArgs(const char* description, std::vector<Ref<ArtifactData>> artifacts) {
  const auto args = Make<HordeItemsArgs>();
  args->Title = GetValue("MISC/TREE_KEEPER_TITLE");
  args->Description = GetValue(description);
  args->Artifacts = std::move(artifacts);
  return args;
}

}  // namespace

// Shared by both windows; the artifacts come from the arguments, which each `Show` has filled
// before the window opens.
void HordeItemsWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _items->Show(WindowArgs()->Artifacts);
}

void ConfirmRepairUserArtifactWindow::Show(std::vector<Ref<ArtifactData>> artifacts,
                                           Callback<void(const std::vector<Ref<ArtifactData>>&)> repair) {
  protocol::ResourceSet price;
  // One price for the whole list, since the button repairs everything at once. An empty list would
  // leave the price empty.
  for (const auto& artifact : artifacts) {
    ResourceSetExt::Add(price, artifact->ArtikulDic()->repair_price());
  }
  // Passes a copy, because the button's callback below needs the list again and takes the
  // original.
  const auto args = MakeArgs("HORDE/REPAIR_ITEMS_DESCRIPTION", artifacts);
  args->Buttons = {{.Label = GetValue("INVENTORY/FIX_ALL"),
                    .Price = PriceHolder{std::make_shared<Money>(Money::FromResourceSet(price)),
                                         Game::Instance()->Get<UserManager>()->Payer()},
                    .ButtonCallback = [repair = std::move(repair), artifacts = std::move(artifacts)](
                                          BaseWindow<>&) { repair(artifacts); }},
                   ChangeEquipmentButton()};
  IApp::Instance().PopupController().Show<ConfirmRepairUserArtifactWindow>(args);
}

void ConfirmChangeUserEquipmentWindow::Show(std::vector<Ref<ArtifactData>> artifacts) {
  const auto args = MakeArgs("HORDE/CHANGE_ITEMS_DESCRIPTION", std::move(artifacts));
  // No repair button here and no callback to the caller: the one way offered is to change what is
  // worn.
  args->Buttons = {ChangeEquipmentButton()};
  IApp::Instance().PopupController().Show<ConfirmChangeUserEquipmentWindow>(args);
}

}  // namespace world
