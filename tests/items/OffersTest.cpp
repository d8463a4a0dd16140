/*
 * Follows special offers from the server's answer to the list on show, and the window that sells
 * them from its opening until after its closing. A test that needs certain offers scripts the
 * answer to GET_SPECIAL_OFFER before Begin, because the game asks for them on its way in. Offers
 * and Shown look into the running game and so work only after Begin. The tests of the window
 * itself give it option ids of their own and don't depend on the answer.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "engine/Time.h"
#include "engine/ui/Text.h"
#include "items/offers/OptionsOfferView.h"
#include "items/offers/OptionsOfferWindow.h"
#include "items/offers/SpecialOfferPicker.h"
#include "items/offers/SpecialOffersManager.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankController.h"
#include "session/billing/BillingEvents.h"
#include "session/managers/BankManager.h"
#include "session/managers/BillingManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"

using protocol::consts::SERVICE;
using protocol::services::DO_EXCHANGE;
using protocol::services::GET_SPECIAL_OFFER;
using testing::ElementsAre;

namespace {

struct OffersTest : WholeGame {
  void Begin() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
  static Ref<SpecialOffersManager> Offers() { return ::Game::Find<SpecialOffersManager>(); }
  static std::vector<uint32_t> Shown() {
    std::vector<uint32_t> ids;
    for (const auto& option : Offers()->Model()->Offers()) {
      ids.push_back(option->OptionId());
    }
    return ids;
  }
  /// By the client's clock.
  double SecondsUntilAsked() {
    // What was asked while the game started is already counted here, so only the next request ends
    // the wait.
    const int before = Count(SERVICE, GET_SPECIAL_OFFER);
    const double start = Time::SinceStart();
    // EXPECT and not ASSERT, which can't be used in a function that returns a value.
    EXPECT_TRUE(test.RunFastUntil([&] { return Count(SERVICE, GET_SPECIAL_OFFER) > before; }));
    return Time::SinceStart() - start;
  }
};

TEST_F(OffersTest, AsManyAsAllowedAreShownInTheirOrder) {
  std::string offers;
  for (const auto& [option, millis] :
       {std::pair{103, 900000}, {999, 900000}, {105, 900000}, {102, 900000}, {101, 0}, {104, 900000}}) {
    offers += "special_offers { option_id: " + std::to_string(option) +
              " backtimer: " + std::to_string(millis) + " }";
  }
  server.On(SERVICE, GET_SPECIAL_OFFER, offers);
  Begin();
  // Four of the six could be shown: 103, 105, 102 and 104, in the order of the answer. They are
  // put into their own order, and 105, now the fourth, is one too many.
  EXPECT_THAT(Shown(), ElementsAre(102, 103, 104)) << "101 is over, nobody knows 999";
  EXPECT_EQ(Offers()->Model()->UnseenOptionsCount(), 3);
  EXPECT_TRUE(Offers()->AreHidden()) << "the endless list takes their place";
  Offers()->ShowSpecialOffersWindow({});
  EXPECT_EQ(Offers()->Model()->UnseenOptionsCount(), 0);
}

TEST_F(OffersTest, AreAskedForWhenTheServerWishes) {
  server.On(SERVICE, GET_SPECIAL_OFFER,
            "special_offers { option_id: 101 backtimer: 5000 } refresh_backtimer: 30000");
  Begin();
  // The refresh time decides, 30000 ms, although the only offer ends after 5. The 4 seconds either
  // way leave room for what has passed between the answer and the start of the measuring.
  EXPECT_NEAR(SecondsUntilAsked(), 30, 4);
}

TEST_F(OffersTest, AreAskedForWhenTheFirstOneEnds) {
  server.On(SERVICE, GET_SPECIAL_OFFER,
            "special_offers { option_id: 101 backtimer: 600000 } special_offers { option_id: 102 backtimer: "
            "20000 }");
  Begin();
  int changes = 0;
  Offers()->Events()->SpecialOffersRequestedEvent += [&] { ++changes; };
  // Without a refresh time the offer that ends first decides: 102 after 20 seconds, although 101
  // stands before it and lasts 600.
  EXPECT_NEAR(SecondsUntilAsked(), 20, 4);
  EXPECT_GE(changes, 1);
}

TEST_F(OffersTest, AFewComeTwiceSoThatTheyGoRound) {
  Begin();
  struct Case {
    std::vector<uint32_t> ids;
    int cards;
    bool loops;
  };
  // One or two offers stand still. Three and four are doubled to 6 and 8 cards so that they can go
  // round, and five are enough by themselves. The unknown 999 gets no card and doesn't count, so
  // {101, 999} is a single one.
  for (const Case& each : {Case{{}, 0, false}, Case{{101, 999}, 1, false}, Case{{101, 102}, 2, false},
                           Case{{101, 102, 103}, 6, true}, Case{{101, 102, 103, 105}, 8, true},
                           Case{{101, 102, 103, 105, 106}, 5, true}}) {
    const auto args = Make<OptionsOfferWindowArgs>();
    args->User = ::Game::Find<UserManager>()->User();
    args->OptionIds = each.ids;
    args->Title = "Passes";
    const auto window = IApp::Instance().PopupController().Show<OptionsOfferWindow>(args);
    const auto picker = window->GetBelow<SpecialOfferPicker>();
    EXPECT_EQ(picker->ItemCount(), each.cards);
    EXPECT_EQ(picker->Loops(), each.loops) << each.cards;
    window->Close(WindowCloseReason::close);
  }
}

TEST_F(OffersTest, AClosedWindowLeavesNothingBehind) {
  Begin();
  // The window gets time after opening and again after closing, so that what is put off to later
  // frames is done before the objects are counted.
  const auto openAndClose = [&] {
    const auto args = Make<OptionsOfferWindowArgs>();
    args->User = ::Game::Find<UserManager>()->User();
    args->OptionIds = {101, 102, 103};
    const auto window = IApp::Instance().PopupController().Show<OptionsOfferWindow>(args);
    test.Advance(1);
    window->Close(WindowCloseReason::close);
    test.Advance(2);
  };
  // The first round creates whatever is made once and then kept. Only what the second round adds
  // would be left behind by the window.
  openAndClose();
  auto before = LiveObjects();
  openAndClose();
  auto after = LiveObjects();
  for (const char* name :
       {"OptionsOfferWindow", "SpecialOfferPicker", "BankOptionListElement", "SceneObject"}) {
    EXPECT_EQ(after[name], before[name]) << name;
  }
}

TEST_F(OffersTest, TellOfAPurchaseAlsoUnderTheBanksWindow) {
  Begin();
  const auto args = Make<OptionsOfferWindowArgs>();
  args->User = ::Game::Find<UserManager>()->User();
  args->OptionIds = {101, 102};
  const auto window = IApp::Instance().PopupController().Show<OptionsOfferWindow>(args);
  // The purchase succeeds while the window is inactive. It has to hear of it even so, and show the
  // thanks when it is active again.
  window->GetObject().SetActive(false);
  ::Game::Find<BillingManager>()->Events()->BuyOptionSuccessEvent(
      ::Game::Find<BankManager>()->BankModel()->TryGetOption(101));
  window->GetObject().SetActive(true);
  const auto thanks = window->GetBelow<OptionBoughtView>();
  ASSERT_TRUE(thanks);
  EXPECT_EQ(thanks->Button().GetBelow<Text>()->GetText(), "To the letter");
}

TEST_F(OffersTest, AHastySecondPressLeavesTheNextOneAlone) {
  Begin();
  const auto args = Make<OptionsOfferWindowArgs>();
  args->User = ::Game::Find<UserManager>()->User();
  args->OptionIds = {101, 102};
  const auto window = IApp::Instance().PopupController().Show<OptionsOfferWindow>(args);
  ASSERT_TRUE(test.RunUntil([] { return bool(Finger::FindText("10")); }));
  test.Advance(0.5);
  Finger finger(test);
  // Noted before the first tap, because the second has to fall on the same spot after the view
  // there has changed.
  const Vector2 place = Finger::PointOf(*Finger::FindText("10"));
  finger.Tap(place);
  ASSERT_TRUE(test.RunUntil([&] {
    const auto thanks = window->GetBelow<OptionBoughtView>();
    // The view of the thanks may be there before it is active, so both are asked.
    return thanks && thanks->GetObject().IsActive();
  }));
  const auto bought = [this] { return Count(SERVICE, DO_EXCHANGE); };
  finger.Tap(place);
  // Long enough for a second request to show itself, if the hasty tap had caused one.
  test.Advance(1.5);
  EXPECT_EQ(bought(), 1);
  // It has made room for the thanks.
  finger.Tap(Vector2{Finger::PointOf(*window->GetBelow<SpecialOfferPicker>()).x, place.y});
  EXPECT_TRUE(test.RunUntil([&] { return bought() == 2; }));
}

}  // namespace
