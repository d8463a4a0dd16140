/*
 * Runs the shop of a player in a whole game: what he puts up, what is refused, what he buys as a
 * visitor and what holds after the line was lost. The controller sends the moves, and the shop's
 * model and the inventory's model show where an item has ended up. SetUp waits until the
 * controller is ready and finds the axe that several tests put up. A move takes effect only when
 * the server has answered, so the tests wait for the place to be filled.
 */
#include "data/items/ArtifactData.h"
#include "items/menu/ItemMenu.h"
#include "items/shop/Shop.h"
#include "items/shop/ShopWindow.h"
#include "practice/items/Items.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/isles/WorldModel.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"
#include "views/items/ArtifactView.h"

using protocol::shop::UserArtifactWithPrice;

namespace {

/// Lumi has a shop, and an axe in his chest.
struct ShopTest : WholeGame {
  static constexpr int AXE = 68;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    ASSERT_TRUE(test.RunUntil([&] { return Controller()->IsInit(); }));
    axe = InSlot(AXE);
    ASSERT_TRUE(axe);
  }
  static Ref<ShopController> Controller() { return ::Game::Instance()->Get<Shop>()->Controller(); }
  // Gives null for a slot with nothing in it, which SetUp and the last test rely on.
  static Ref<ArtifactData> InSlot(int slot) {
    return ::Game::Instance()->Get<InventoryManager>()->Model()->GetArtifactBySlotId(slot);
  }
  // Places count from 0 here. The result is null while the place is empty, and a place beyond the
  // last throws.
  static Ref<ArtifactData> OnOffer(size_t place) {
    return Controller()->Model()->Artifacts().at(place).Artifact;
  }

  Ref<ArtifactData> axe;
};

TEST_F(ShopTest, CountsItsPlacesAsTheServerDoes) {
  const auto game = ::Game::Instance();
  const auto user = game->Get<UserManager>()->User();
  // Tables of its own, so the numbers don't hang on the game's content. The 10 places of the
  // highest level and the 3 extra ones make 13.
  const auto tables = Make<GivenDicts>(R"(
      shop_levels { level: 1 items_count: 6 } shop_levels { level: 2 items_count: 10 }
      parameters { name: "market_extra_slots_num" value: "3" })");
  const auto model = Make<ShopModel>(user, user, game->Get<WorldManager>()->Model()->OwnUserIsle, tables);
  ASSERT_EQ(model->Artifacts().size(), 13u);
  struct Case {
    uint32_t told;
    /// -1: there is no such place.
    int place;
  };
  // At level 1 the server counts the 6 open places and then the extra ones, without a gap: 1 to 6
  // are places 0 to 5, and 7 to 9 are places 10 to 12. Between them lie places 6 to 9, which only
  // level 2 opens. 0, 10 and the greatest number belong to no place and must change nothing.
  for (const auto& [told, place] : {Case{1, 0}, {6, 5}, {7, 10}, {9, 12}, {0, -1}, {10, -1}, {~0u, -1}}) {
    SCOPED_TRACE(told);
    const auto news = std::make_shared<UserArtifactWithPrice>();
    news->mutable_artifact()->set_slot_id(told);
    *news->mutable_artifact()->mutable_artifact() = *axe->ArtifactInfo();
    model->AddArtifact(news);
    // Stays -1 if the artifact is in none of the places.
    int found = -1;
    for (int i = 0; i < 13; ++i) {
      found = model->Artifacts()[static_cast<size_t>(i)].Artifact ? i : found;
    }
    EXPECT_EQ(found, place);
    if (place >= 0) {
      EXPECT_EQ(model->ToServerId(place), told);
    }
    // The same news without an artifact empties the place, so the next case begins with an empty
    // shop.
    news->mutable_artifact()->clear_artifact();
    model->AddArtifact(news);
    EXPECT_FALSE(model->RemoveArtifactById(axe->ArtifactId())) << "the place was free again";
  }
}

TEST_F(ShopTest, LateNewsOfTheShopLeavesTheInventoryAlone) {
  protocol::shop::ProtoArtifactMovedEvt news;
  news.set_owner_id(axe->OwnerUser->UserId());
  // The news carries the axe under a slot of the shop. The shop has to make an artifact of its own
  // from it, because the one in the inventory must keep its slot and its type.
  news.mutable_artifact_info()->mutable_artifact()->set_slot_id(1);
  *news.mutable_artifact_info()->mutable_artifact()->mutable_artifact() = *axe->ArtifactInfo();
  server.Push(protocol::consts::SHOP, protocol::shop::ARTIFACT_MOVED, news);
  ASSERT_TRUE(test.RunUntil([] { return bool(OnOffer(0)); }));
  EXPECT_EQ(OnOffer(0)->SlotType, InventorySlotType::SHOP);
  EXPECT_EQ(axe->SlotType, InventorySlotType::USER);
  EXPECT_EQ(axe->SlotId(), AXE);
}

TEST_F(ShopTest, TellsWhyNothingIsPutUp) {
  struct Case {
    const char* told;
    std::function<void(practice::Items&, uint64_t)> before;
  };
  // Each case changes the axe at the server only, so the client still takes it for sellable and
  // sends the move. The cases share one axe and nothing is undone between them, so the one that
  // takes it away has to stand last.
  const Case cases[] = {
      {"FROM_USER_TO_SHOP_ERRORS/TOO_LOW_PRICE",
       [](auto& items, uint64_t id) {
         items.Change(id, [](auto& info) {
           info.mutable_skills()->set_art_skills(protocol::consts::ART_SKILL_GAME_PRICE, 0);
         });
       }},
      {"FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_ENOUGH_DURABILITY",
       [](auto& items, uint64_t id) { items.SetDurability(id, 0); }},
      // Sold, and the player doesn't know it yet.
      {"FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_FOUND", [](auto& items, uint64_t id) { items.Take(id); }},
  };
  for (const Case& each : cases) {
    const uint64_t id = axe->ArtifactId();
    server.Do([&] { each.before(server.Remembered<practice::Items>(), id); });
    Controller()->MoveItemToLastSelectedOrFirstEmpty(axe, false);
    EXPECT_TRUE(test.RunUntil([&] { return IsShown(each.told); })) << each.told;
    EXPECT_FALSE(OnOffer(0));
  }
}

TEST_F(ShopTest, WhatIsPutUpInARowFindsPlacesOfItsOwn) {
  const auto inventory = ::Game::Instance()->Get<InventoryManager>()->Model();
  std::vector<Ref<ArtifactData>> goods;
  for (int slot = 60; slot < 120 && goods.size() < 3; ++slot) {
    const auto item = inventory->GetArtifactBySlotId(slot);
    // The goods have to be worth at least 1, since a price too low is refused.
    if (item && item->IsSellable() && item->Price().money_game() >= 1) {
      goods.push_back(item);
    }
  }
  ASSERT_EQ(goods.size(), 3u);
  // The place that was pressed is for one of them. None waits for the answer to the one before.
  Controller()->Model()->LastSelectedSlotId = 1;
  for (const auto& item : goods) {
    // All three moves are sent before the game runs on. The first item takes the pressed place 1,
    // and the other two have to find 0 and 2, though no answer has yet told the model that a place
    // is taken.
    Controller()->MoveItemToLastSelectedOrFirstEmpty(item, false);
  }
  EXPECT_TRUE(test.RunUntil([] { return OnOffer(0) && OnOffer(1) && OnOffer(2); }));
  EXPECT_EQ(OnOffer(1)->ArtifactId(), goods[0]->ArtifactId());
}

TEST_F(ShopTest, SellsToAVisitorWhoComesByAProfileAndLeavesAtOnce) {
  const auto game = ::Game::Instance();
  const auto world = game->Get<WorldManager>();
  world->GoToUserIsleById(14);
  ASSERT_TRUE(test.RunFastUntil([&] {
    const auto isle = world->Model()->CurrentUserIsle();
    return isle && isle->Id() == 14;
  }));
  ASSERT_TRUE(world->Model()->OwnUserIsle->TryOpenBuildingByType(protocol::consts::BUILDING_SHOP));
  EXPECT_TRUE(IsShown("SHOP/MY_SHOP_TIP")) << "his own one, from anywhere";
  // The player's own shop has to go first, so that the last window below is that of isle 14.
  IApp::Instance().PopupController().CloseAllForce();
  ASSERT_TRUE(world->Model()->CurrentUserIsle()->TryOpenBuildingByType(protocol::consts::BUILDING_SHOP));
  const auto window = IApp::Instance().PopupController().GetLastWindow<ShopWindow>();
  // Null until the first card has an artifact, because the window opens before its goods have
  // come.
  const auto first = [&] {
    const auto card = window->Items().front()->GetObject().GetBelow<ArtifactView>();
    return card && card->Artifact() ? card : Ref<ArtifactView>();
  };
  ASSERT_TRUE(test.RunUntil([&] { return bool(first()); }));
  // Remembered now, as the window with the card is closed before the purchase is checked.
  const auto wanted = first()->Artifact();
  ItemMenu::GetElements({{protocol::dic::ArtikulMenuActionDic::BUY_SHOP_ACTION}}, *first())
      .front()
      ->Press(*first());
  // Nothing is awaited between the press and the leaving. The bought item has to reach the
  // inventory although window and isle are gone.
  window->Close(WindowCloseReason::button);
  world->GoHome();
  const auto inventory = game->Get<InventoryManager>()->Model();
  EXPECT_TRUE(test.RunFastUntil([&] { return bool(inventory->GetArtifactById(wanted->ArtifactId())); }));
}

TEST_F(ShopTest, AfterALostLineAnItemIsInOnePlace) {
  // It goes in, and nobody hears of it.
  server.SetFaults({.delay = std::chrono::minutes(1)});
  Controller()->MoveItemToLastSelectedOrFirstEmpty(axe, false);
  // The count shows that the request has reached the server, while the answer is still a minute
  // away.
  ASSERT_TRUE(test.RunUntil(
      [&] { return Count(protocol::consts::SHOP, protocol::shop::MOVE_ARTIFACT_FROM_USER_TO_SHOP) == 1; }));
  // The delay ends before the line is cut, so that the new connection doesn't suffer from it. What
  // the game learns then has to put the axe in the shop and take it out of the chest.
  server.SetFaults({});
  server.Cut();
  ASSERT_TRUE(test.RunFastUntil([] { return bool(OnOffer(0)); }));
  EXPECT_TRUE(test.RunUntil([] { return !InSlot(AXE); }));
  EXPECT_EQ(OnOffer(0)->ArtifactId(), axe->ArtifactId());
}

}  // namespace
