/*
 * Presses the repair button twice in one frame in a whole running game and checks that one request
 * is sent and one price paid. The worn sword is repaired through the real popup, and the
 * durability, the balance and the count of requests are compared afterwards.
 */
#include "data/cost/Payer.h"
#include "engine/scene/Templates.h"
#include "items/windows/ArtifactActionPopupWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/states/ButtonWithCost.h"

namespace {

struct ItemRepairTest : WholeGame {};

TEST_F(ItemRepairTest, TwoQuickPressesPayOnce) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto game = ::Game::Instance();
  const auto sword = game->Get<InventoryManager>()->Model()->GetArtifactBySlotId(1);
  // The rest makes sense only if the sword starts out damaged.
  ASSERT_LT(sword->CurrentDurability(), sword->MaxDurability());
  const auto payer = game->Get<UserManager>()->Payer();
  // Taken before the presses, because the final balance is compared with this one less a single
  // price.
  const double before = payer->Balance(MoneyType::DIAMONDS);
  const double price = sword->ArtikulDic()->repair_price().money_real();

  const auto view = Templates::Get().Parse("<ItemView/>")->Copy(nullptr)->Get<ArtifactView>();
  view->SetData(sword);
  const auto window = ArtifactActionPopupWindow::Show(ArtifactActionType::REPAIR, *view, "Repair");
  ButtonWithCost& button = window->ActionsView().CostButton();
  button.ClickedEvent();
  // No frame passes in between, so the second press comes before any answer could have disabled
  // the button.
  button.ClickedEvent();
  EXPECT_TRUE(payer->IsPaying());
  ASSERT_TRUE(test.RunUntil([&] { return sword->CurrentDurability() == sword->MaxDurability(); }));
  // Durability and balance may change in different frames, so each is waited for. Waiting for any
  // change of balance and then comparing it exactly would also show a double price.
  ASSERT_TRUE(test.RunUntil([&] { return payer->Balance(MoneyType::DIAMONDS) != before; }));
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), before - price);
  EXPECT_EQ(Count(protocol::consts::SERVICE, protocol::services::REPAIR_USER_ITEM), 1);
  EXPECT_FALSE(button.GetObject().IsActive()) << "there is nothing left to repair";
}

}  // namespace
