/*
 * Plays the market window in a whole running game, from the tap on the screen to the request that
 * reaches the server. Open has to come first, as it starts the game, shows the window and waits
 * until the list has lots. The tests then act by finger or by news pushed from the server, and let
 * the game run on before they look at what came of it. The list's data tells what is on show, the
 * button of the info view whether the chosen lot can be bought, and Count what was really asked
 * for.
 */
#include <random>

#include "data/cost/Payer.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "items/market/MarketWindow.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "views/items/ArtifactView.h"

using protocol::consts::SHOP;

namespace {

struct MarketWindowTest : WholeGame {
  // The ASSERT macros return from the function they stand in, so this has to return void.
  void Open() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    window = IApp::Instance().PopupController().Show<MarketWindow>(Make<MarketWindowArgs>());
    ASSERT_TRUE(test.RunUntil([&] { return window->ScrollView().Data().Count() > 0; }));
    test.Advance(0.5);
  }
  // A copy, which a test may shuffle or hold against the list after the list has changed.
  static MarketLotList Shown(const MarketLotDataScrollView& list) {
    return {list.Data().begin(), list.Data().end()};
  }

  Ref<MarketWindow> window;
};

TEST_F(MarketWindowTest, ShowsEachLotOnceInWhateverOrderTheyCome) {
  Open();
  auto& list = window->ScrollView();
  MarketLotList lots = Shown(list);
  std::mt19937 random(1);
  for (int i = 0; i < 20; ++i) {
    std::shuffle(lots.begin(), lots.end(), random);
    // The length runs from 0 to one less than all: of 12 lots, 0 to 11 are taken, so the empty
    // list can come up too. Open has made sure that there is a lot, else this would divide by
    // zero.
    const MarketLotList some(lots.begin(), lots.begin() + static_cast<int>(random() % lots.size()));
    list.UpdateItems(some);
    ASSERT_EQ(Shown(list), some);
  }
}

TEST_F(MarketWindowTest, PaysOnceHoweverOftenItIsPressed) {
  Open();
  Finger finger(test);
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  const int before = Count(SHOP, protocol::shop::BUY_MARKET_ARTIFACT);
  // With the answers held back, the first purchase is still under way when the second and third
  // taps come.
  server.SetFaults({.isHolding = true});
  for (int i = 0; i < 3; ++i) {
    finger.Tap(window->InfoView().BuyButton());
  }
  EXPECT_TRUE(payer->IsPaying());
  // The payment has to come to its end, and the player has to be told of it, without the window
  // that began it.
  window->Close(WindowCloseReason::button);
  server.SetFaults({});
  server.Release();
  ASSERT_TRUE(test.RunUntil([&] { return !payer->IsPaying(); }));
  EXPECT_EQ(Count(SHOP, protocol::shop::BUY_MARKET_ARTIFACT), before + 1);
  EXPECT_TRUE(IsShownSoon("ITEM_BOUGHT"));
}

TEST_F(MarketWindowTest, NobodyBuysWhatHisSearchHides) {
  Open();
  Finger finger(test);
  finger.Tap(*window->GetBelow<TextField>());
  finger.Type("letter");
  // Fewer than five lots is the sign that the search has taken effect, so the full list needs five
  // or more for this wait to mean anything.
  ASSERT_TRUE(test.RunFastUntil([&] { return window->ScrollView().Data().Count() < 5; }));
  const auto shown = Shown(window->ScrollView());
  ASSERT_FALSE(shown.empty());
  EXPECT_TRUE(shown.front()->Selected());
  EXPECT_TRUE(window->InfoView().BuyButton().GetObject().IsActive());
  // This goes on from what is already typed and makes it "letter of nobody", which no lot matches.
  // The button is then hidden and not merely locked, hence IsActive below.
  finger.Type(" of nobody");
  ASSERT_TRUE(test.RunFastUntil([&] { return window->ScrollView().Data().Count() == 0; }));
  EXPECT_FALSE(window->InfoView().BuyButton().GetObject().IsActive());
}

TEST_F(MarketWindowTest, APressOnItsWayToALotThatIsSoldBuysNoOther) {
  Open();
  Finger finger(test);
  // Kept so that the wait below can tell by identity when another lot has come to the first place.
  const auto sold = window->ScrollView().Data()[0];
  protocol::shop::ProtoMarketArtifactsRemovedEvt news;
  news.add_artifact_ids(sold->ArtifactId());
  server.Push(SHOP, protocol::shop::MARKET_ARTIFACTS_REMOVED, news);
  ASSERT_TRUE(test.RunUntil([&] { return window->ScrollView().Data()[0] != sold; }));

  const int before = Count(SHOP, protocol::shop::BUY_MARKET_ARTIFACT);
  // This tap was meant for the lot that has just gone. Once the button can be pressed again, the
  // count must still be the old one; only the tap after that buys.
  finger.Tap(window->InfoView().BuyButton());
  // Until the player has had time to see what it is, however often others buy meanwhile.
  ASSERT_TRUE(test.RunFastUntil([&] { return window->InfoView().BuyButton().IsInteractable(); }));
  EXPECT_EQ(Count(SHOP, protocol::shop::BUY_MARKET_ARTIFACT), before);
  finger.Tap(window->InfoView().BuyButton());
  EXPECT_TRUE(test.RunUntil([&] { return Count(SHOP, protocol::shop::BUY_MARKET_ARTIFACT) == before + 1; }));
}

TEST_F(MarketWindowTest, APressOnALotThatOnlyClosesAMenuBuysNoOther) {
  Open();
  Finger finger(test);
  const auto buyButton = Ref<ButtonWithCost>(&window->InfoView().BuyButton());
  finger.Tap(*window->InfoView().GetBelow<ArtifactView>());
  test.Advance(0.5);
  EXPECT_TRUE(buyButton->IsInteractable());
  // The second lot, because the first is selected from the start.
  const auto meant = window->ScrollView().GetObject().AllBelow<MarketLotListElement>()[1];
  finger.Tap(*meant);
  test.Advance(0.3);
  // The tap has closed the menu and selected nothing, yet the button is locked, since the player
  // may believe that he has chosen this lot. The next tap does select it and frees the button.
  ASSERT_FALSE(meant->Args()->Selected());
  EXPECT_FALSE(buyButton->IsInteractable());
  finger.Tap(*meant);
  EXPECT_TRUE(meant->Args()->Selected());
  EXPECT_TRUE(buyButton->IsInteractable());
}

TEST_F(MarketWindowTest, ALotThatCostsElseIsShownWithItsNewPriceBeforeItIsBought) {
  Open();
  const auto lot = window->ScrollView().Data()[0];
  protocol::shop::ProtoMarketArtifactsAddedEvt news;
  // The same artifact with another price. The lot that the list already has takes the new price,
  // so the wait below can watch the one held from before.
  auto& offer = *news.add_artifacts()->mutable_artifact();
  *offer.mutable_artifact()->mutable_artifact() = *lot->Lot->Artifact->ArtifactInfo();
  offer.mutable_price()->set_money_game(7);
  server.Push(SHOP, protocol::shop::MARKET_ARTIFACTS_ADDED, news);
  ASSERT_TRUE(
      test.RunUntil([&] { return lot->Lot->Price() == Money::FromResource(MoneyType::CRYSTALS, 7); }));

  ASSERT_TRUE(lot->Selected());
  EXPECT_FALSE(window->InfoView().BuyButton().IsInteractable()) << "he has yet to see it";
  const auto texts = window->InfoView().GetObject().AllBelow<Text>();
  EXPECT_TRUE(std::ranges::any_of(texts, [](const auto& label) { return label->GetText() == "7"; }));
}

}  // namespace
