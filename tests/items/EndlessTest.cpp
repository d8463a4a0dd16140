/*
 * Plays through lists of offers in which taking one card opens the next, first on the model alone
 * and then with windows, a scripted connection and recorded payments. The model combines the
 * dictionary rows, the server's answer about what is taken, the store's products and a clock that
 * the tests set. In the window tests a tap leads through the controller either to a request, which
 * the test answers, or to a payment, whose success the test announces. Frames have to be stepped
 * before the row on the screen can be compared again.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "framework/EventBus.h"
#include "framework/RequestOwner.h"
#include "framework/time/BackTime.h"
#include "items/endless/EndlessPaymentOptionsListDiscountWindow.h"
#include "items/endless/EndlessPaymentOptionsListEntryPointView.h"
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankController.h"
#include "session/bank/DevPayloadPrefs.h"
#include "session/bank/PurchaseProcess.h"
#include "session/bank/UIAPBillingModel.h"
#include "session/billing/BillingEvents.h"
#include "session/login/ServerTimeManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/PopupController.h"

using namespace bank;
using protocol::services::ProtoGetEndlessPaymentOptionsAns;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Cards 1 to 6 with twins 11 to 16; the second one costs real money, the others nothing. The list ends at
/// 100 s.
std::string Rows() {
  std::string rows = R"(
    parameters { name: "default_currency_code" value: "USD" } currencies { currency_id: 1 currency_code: "USD" }
    endless_payment_option_lists { endless_payment_option_list_id: 7 option_ids: [ 1, 2, 3, 4, 5, 6 ]
                                   show_discount: true expiration_date: 100000 }
    endless_payment_option_lists { endless_payment_option_list_id: 8 option_ids: [ 5, 6 ] show_discount: true
                                   expiration_date: 200000 })";
  // Each pass writes two rows: the card with its twin's id as discount_option_id, and the twin
  // without one. Card 1 thus names 11, and card 2 shares its price entry with 12.
  for (int id = 1; id <= 6; ++id) {
    const std::string price = id == 2 ? " external_money { currency_id: 1 external_money: 2 }" : "";
    rows += "endless__payment_options_list_options { discount_option_id: " + std::to_string(id + 10) +
            " base_option { option_id: " + std::to_string(id) + price + " } }" +
            "endless__payment_options_list_options { base_option { option_id: " + std::to_string(id + 10) +
            price + " } }";
  }
  return rows;
}

/// Takes no money.
class Till final : public IBillingProvider {
 public:
  BillingProviderId ProviderId() const override { return BillingProviderId::Uiap; }
  void SetToken(const std::string&) override {}
  void GetBalance(Callback<void(double)>) override {}
  std::string GetCurrencyCode(const AbstractBillingModel& model) const override {
    return model.GetDefaultCurrencyCode();
  }
  // The callback is never called, so no purchase ends here. Tests that need a success announce it
  // through BillingEvents.
  void RunPurchase(const Ref<AbstractBillingModel>&, const Ref<BankOptionData>&, const std::string&,
                   StatusCallback) override {}
};

// The time is in milliseconds and stands still until a test sets it. It begins at 10 s, well
// before list 7 ends.
struct Clock final : ICurrentTimeProvider {
  uint64_t GetUnixTimeMilliseconds() const override { return now; }
  uint64_t now = 10'000;
};

struct EndlessTest : testing::Test {
  // The game is global, so it has to be cleared or it would still be there for the tests that
  // follow.
  ~EndlessTest() override { Game::SetInstance({}); }

  // The product ids are the option ids as text. Only 2 and 12 cost real money, and the store asks
  // less for the twin.
  void OpenStore() { billing->SetValidProducts({{.Id = "2", .Price = "2"}, {.Id = "12", .Price = "1"}}); }
  /// What the server tells: everything, with some of it taken.
  static ProtoGetEndlessPaymentOptionsAns Told(const std::vector<uint32_t>& taken, uint32_t list = 7) {
    ProtoGetEndlessPaymentOptionsAns answer;
    answer.set_list_id(list);
    // All twelve options are told whatever the list is; the model has to pick those that belong to
    // it.
    for (const uint32_t id : {1, 2, 3, 4, 5, 6, 11, 12, 13, 14, 15, 16}) {
      auto& told = *answer.add_options();
      told.set_option_id(id);
      told.set_is_purchased(std::ranges::count(taken, id) > 0);
    }
    return answer;
  }
  static std::vector<uint32_t> IdsOf(const EndlessPaymentOptionsListModel::Cards& cards) {
    std::vector<uint32_t> ids;
    for (const auto& card : cards) {
      ids.push_back(card->Option->OptionId());
    }
    return ids;
  }
  // Returns every open card and not just the first, so a second one open at the same time would be
  // noticed.
  std::vector<uint32_t> Open() const {
    EndlessPaymentOptionsListModel::Cards open;
    std::ranges::copy_if(model->AllCards(), std::back_inserter(open),
                         [](const auto& card) { return card->IsOpen(); });
    return IdsOf(open);
  }

  TestApp app;
  Clock clock;
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<GivenDicts> dicts = Make<GivenDicts>(Rows());
  const Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
  // The comma expression adds the dictionaries to the game before the billing model is made with
  // that game. The members below are built from those above, so their order must be kept.
  const Ref<UIAPBillingModel> billing =
      (game->Add<IDictProvider>(dicts),
       Make<UIAPBillingModel>(nullptr, Make<DevPayloadPrefs>(), Make<Till>(), game, user));
  const Ref<BankModel> offers = Make<BankModel>(user, dicts, billing);
  const Ref<EndlessPaymentOptionsListModel> model =
      Make<EndlessPaymentOptionsListModel>(10, 4, game, clock, dicts, offers, user);
};

TEST_F(EndlessTest, EachCardOpensTheNext) {
  OpenStore();
  // The row shows four cards and drops the taken ones from its front only while others can follow.
  // After 1, 2 and 3 it stays at 3 to 6 with 3 already taken, because 6 is the last card.
  struct {
    std::vector<uint32_t> taken;
    std::vector<uint32_t> shown;
    std::vector<uint32_t> open;
  } const CASES[] = {
      {{}, {1, 2, 3, 4}, {1}},
      {{1}, {2, 3, 4, 5}, {2}},
      {{1, 2}, {3, 4, 5, 6}, {3}},
      {{1, 2, 3}, {3, 4, 5, 6}, {4}},
      {{1, 2, 3, 4, 5, 6}, {3, 4, 5, 6}, {}},
  };
  for (const auto& [taken, shown, open] : CASES) {
    SCOPED_TRACE(testing::PrintToString(taken));
    model->SetInfo(Told(taken));
    EXPECT_EQ(IdsOf(model->GetCardForDisplay()), shown);
    EXPECT_EQ(Open(), open);
    EXPECT_EQ(model->IsAvail(), !open.empty());
    // Only card 2 has a price, so the offer is free whenever another card is the open one.
    EXPECT_EQ(model->IsFree(), !open.empty() && open.front() != 2);
  }
}

TEST_F(EndlessTest, WithoutTheStoreNothingBehindAPaidCardCanBeHad) {
  model->SetInfo(Told({1}));
  // Card 2 is left out while the store hasn't named its product, and card 3 must not open in its
  // stead.
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({1, 3, 4, 5, 6}));
  EXPECT_THAT(Open(), IsEmpty());
  OpenStore();
  // The server's answer is kept, so the cards can be built again from it once the products are
  // known.
  EXPECT_TRUE(model->RebuildCards());
  EXPECT_THAT(Open(), ElementsAre(2)) << "it has only been slow";
}

TEST_F(EndlessTest, ATwinIsTakenWithItsDearerCard) {
  OpenStore();
  model->SetInfo(Told({1}));
  const auto dear = model->AllCards()[1]->Option;
  // The answer names only 1 as taken, yet 11 counts as taken too, and so 12 is the open one.
  model->SetIsDiscountEnabled(true);
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({11, 12, 13, 14, 15, 16}));
  EXPECT_THAT(Open(), ElementsAre(12));
  model->SetInfo(Told({1}));
  EXPECT_THAT(Open(), ElementsAre(12)) << "also after the next answer";
  // The option of card 2 now leads to the card of its twin 12, so a payment begun at the full
  // price still finds its card.
  EXPECT_EQ(model->TryGetCard(*dear), model->AllCards()[1]) << "it was still being paid for";

  model->SetIsDiscountEnabled(false);
  EXPECT_THAT(model->AllCards(), IsEmpty());
}

TEST_F(EndlessTest, AListRunsUntilItsEndAndStaysForTheLastChance) {
  EXPECT_FALSE(model->IsAvail());
  model->SetInfo(Told({}));
  const auto list = model->TryGetCurrentList();
  ASSERT_TRUE(list);
  // The list ends at 100 s and the clock shows 10 s, which leaves 90 s.
  EXPECT_EQ(list->BackTime->OriginalValue(), 90);
  clock.now = 150'000;
  // The end has passed, but an answer for the same list keeps the same list object. Only ResetList
  // lets go of it.
  model->SetInfo(Told({1}));
  EXPECT_EQ(model->TryGetCurrentList(), list);
  model->ResetList();
  EXPECT_FALSE(model->TryGetCurrentList()) << "it is over";

  // List 8 runs until 200 s, so it is still valid at 150 s.
  model->SetInfo(Told({}, 8));
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({5, 6}));
  model->SetInfo(Told({}, 9));
  EXPECT_THAT(model->AllCards(), IsEmpty()) << "there is no such list";
  EXPECT_FALSE(model->IsAvail());
}

TEST_F(EndlessTest, ANewListBeginsAtItsFullPrices) {
  OpenStore();
  model->SetInfo(Told({}));
  model->SetIsDiscountEnabled(true);
  // The discount belongs to the list it was switched on for, and an answer with another list id
  // switches it off.
  model->SetInfo(Told({}, 8));
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({5, 6}));
  EXPECT_FALSE(model->IsDiscountEnabled());
}

TEST_F(EndlessTest, TheHintGoesWithTheMainScreen) {
  const auto screen =
      CopyOf(Templates::Get().Parse("<Stack><EndlessOffersButton/></Stack>"), &app.TopLayer());
  const auto button = screen->GetBelow<EndlessPaymentOptionsListEntryPointView>(true);
  button->GetObject().SetActive(true);
  button->ShowWidget();
  EXPECT_TRUE(button->Widget().IsActive());
  // Hiding the screen has to put the hint away for good, not just for as long as the screen is
  // hidden.
  screen->SetActive(false);
  screen->SetActive(true);
  EXPECT_FALSE(button->Widget().IsActive());
}

/// Counts what is to be paid for real money.
struct Payments final : Object, IPurchaseProcess {
  // Only notes the option. The purchase stays pending until the test raises BuyOptionSuccessEvent
  // with it.
  void Run(const Ref<BankOptionData>& option) override { asked.push_back(option); }
  std::vector<Ref<BankOptionData>> asked;
};

/// The player looks at the cards, and the test is the server.
struct EndlessWindowTest : EndlessTest {
  // The store opens first so that card 2 is in the list. The controller has to run before Tell,
  // which answers its request, and Show needs the list from that answer.
  EndlessWindowTest() {
    game->Add<PopupScheduleManager>(Make<PopupScheduleManager>(game));
    OpenStore();
    controller->Run();
    Tell({});
    Show();
  }
  // Windows go first, as they were given the controller, and then both controllers end while the
  // members they use still exist.
  ~EndlessWindowTest() override {
    app.PopupController().CloseAllForce();
    controller->End();
    bank->End();
  }

  /// Until all that moves stands still.
  void Settle() {
    // Forty frames of 0.2 s make 8 s.
    for (int i = 0; i < 40; ++i) {
      app.test.StepFrame(0.2);
    }
  }
  void Tell(const std::vector<uint32_t>& taken, uint32_t list = 7) {
    line->Answer<ProtoGetEndlessPaymentOptionsAns>([&](auto& answer) { answer = Told(taken, list); });
    Settle();
  }
  // Answers the request that taking a free card sends.
  void AnswerExchange() {
    line->Answer<protocol::ProtoDefaultAns>([](auto&) {});
    Settle();
  }
  void Show() {
    app.PopupController().Show<EndlessPaymentOptionsListWindow>(Make<EndlessPaymentOptionsListWindowArgs>(
        model->TryGetCurrentList(), controller, WindowOpenReasonSource::DefaultSource));
    Settle();
  }
  Ref<EndlessPaymentOptionsListWindow> Window() const {
    return app.PopupController().GetLastWindow<EndlessPaymentOptionsListWindow>();
  }
  /// The cards on the screen, from the left.
  std::vector<Ref<EndlessPaymentOptionView>> Cards() const {
    auto cards = Window()->GetObject().AllBelow<EndlessPaymentOptionView>();
    // Sorted by position, since the order of the views in the tree need not be the order on the
    // screen once the row has moved.
    std::ranges::sort(cards, {}, [](const auto& card) { return card->GetRect().AnchoredPosition().x; });
    return cards;
  }
  std::vector<uint32_t> Row() const {
    std::vector<uint32_t> ids;
    for (const auto& card : Cards()) {
      ids.push_back(card->Data()->Option->OptionId());
    }
    return ids;
  }

  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory factory{line, Make<AppScope>()};
  const Ref<BillingEvents> billingEvents = Make<BillingEvents>();
  const Ref<Payments> payments = Make<Payments>();
  // With payments as its purchase process, the bank hands what costs real money to the test.
  const Ref<BankController> bank = Make<BankController>(offers, Make<BankEvents>(), billingEvents, payments);
  const Ref<EndlessPaymentOptionsListController> controller = Make<EndlessPaymentOptionsListController>(
      model, Make<EndlessPaymentOptionsListEvents>(), bank, billingEvents);
};

TEST_F(EndlessWindowTest, ACardIsTakenOnceAndTheRowMovesOn) {
  EXPECT_EQ(Row(), std::vector<uint32_t>({1, 2, 3, 4}));
  const size_t before = line->sent.size();
  // Card 2 is visible but closed until card 1 is taken, so the tap sends nothing.
  app.finger.Tap(*Cards()[1]);
  EXPECT_EQ(line->sent.size(), before) << "it isn't its turn";
  app.finger.Tap(*Cards()[0]);
  app.finger.Tap(*Cards()[0]);
  EXPECT_EQ(line->sent.size(), before + 1) << "the second press came before the answer";
  AnswerExchange();
  EXPECT_EQ(Row(), std::vector<uint32_t>({2, 3, 4, 5}));

  app.finger.Tap(*Cards()[0]);
  ASSERT_EQ(payments->asked.size(), 1u) << "this one costs real money";
  // A paid card moves the row on with the success event, without an answer over the line.
  billingEvents->BuyOptionSuccessEvent(payments->asked[0]);
  Settle();
  EXPECT_EQ(Row(), std::vector<uint32_t>({3, 4, 5, 6}));
  app.finger.Tap(*Cards()[0]);
  AnswerExchange();
  EXPECT_EQ(Row(), std::vector<uint32_t>({3, 4, 5, 6})) << "nothing waits behind the row any more";
  // Card 3 stays at the left as taken, and card 4 opens where it stands.
  EXPECT_TRUE(Cards()[1]->Data()->IsOpen());
}

TEST_F(EndlessWindowTest, QuickPurchasesLeaveTheRowInOrder) {
  for (int i = 0; i < 2; ++i) {
    // The next card opens with the answer, before the row has moved.
    const auto first = model->GetCards().front();
    ASSERT_TRUE(controller->TryBuy(*first));
    // The first pass takes card 1, which is free and needs an answer; the second takes card 2,
    // which needs the payment event.
    if (first->IsFree()) {
      line->Answer<protocol::ProtoDefaultAns>([](auto&) {});
    } else {
      billingEvents->BuyOptionSuccessEvent(first->Option);
    }
    // Much shorter than Settle, so the second purchase starts before the row has had its full time
    // to move.
    app.test.StepFrame(0.4);
  }
  Settle();
  EXPECT_EQ(Row(), std::vector<uint32_t>({3, 4, 5, 6}));
}

TEST_F(EndlessWindowTest, AnAnswerFindsTheWindowClosed) {
  app.finger.Tap(*Cards()[0]);
  Window()->Close(WindowCloseReason::button);
  // The answer must reach the model even with no window to show it, and the window opened next
  // begins with card 2.
  AnswerExchange();
  Show();
  EXPECT_EQ(Row(), std::vector<uint32_t>({2, 3, 4, 5}));
}

TEST_F(EndlessWindowTest, WhatWasTakenWhenTheLineBrokeIsSeenAfterwards) {
  app.finger.Tap(*Cards()[0]);
  // The line breaks before the request for card 1 is answered, so its outcome is unknown here.
  line->SetState(ConnectionStates::CLOSE);
  app.test.StepFrame();
  line->SetState(ConnectionStates::OPEN);
  // After the login the controller asks for the options again, and Tell answers with card 1
  // already taken.
  RequestOwners::TellLoggedIn();
  Tell({1});
  EXPECT_EQ(Row(), std::vector<uint32_t>({2, 3, 4, 5}));
  EXPECT_TRUE(Cards()[0]->Data()->IsOpen());
}

TEST_F(EndlessWindowTest, AnotherListTakesThePlaceOfTheOneOnTheScreen) {
  controller->UpdateOptions();
  // The open window changes to the cards of list 8 without being opened again.
  Tell({}, 8);
  EXPECT_EQ(Row(), std::vector<uint32_t>({5, 6}));
  controller->UpdateOptions();
  Tell({}, 9);
  EXPECT_FALSE(Window()) << "there is none any more";
}

TEST_F(EndlessWindowTest, AListMayBeNamedBeforeItsRowIsThere) {
  Window()->Close(WindowCloseReason::button);
  controller->UpdateOptions();
  Tell({}, 9);
  EXPECT_FALSE(model->IsAvail());
  std::string rows = Rows();
  // Turns the row of list 8 into one for list 9; the text replaced is 10 characters long. The list
  // last named by the server then becomes available without another answer.
  rows.replace(rows.find("list_id: 8"), 10, "list_id: 9");
  dicts->Change(rows);
  EXPECT_TRUE(model->IsAvail());
}

TEST_F(EndlessWindowTest, APurchaseThatOutlastsTheListTakesTheCheaperCard) {
  app.finger.Tap(*Cards()[0]);
  AnswerExchange();
  // Begins the payment for card 2, which stays pending while the list runs out.
  app.finger.Tap(*Cards()[0]);
  Window()->Close(WindowCloseReason::button);
  clock.now = 150'000;
  // The clock is set past the end, and 100 s of frames outlast the 90 s that the list's countdown
  // began with.
  for (int i = 0; i < 100; ++i) {
    app.test.StepFrame(1);
  }
  EXPECT_TRUE(model->IsAwaiteShowDiscountOffer);
  app.PopupController().Show<EndlessPaymentOptionsListDiscountWindow>(
      Make<EndlessPaymentOptionsListDiscountWindowArgs>(model->LastList(), controller));
  Settle();
  // Confirming switches to the twins and opens the row again. Card 11 is already behind it, since
  // card 1 was taken.
  app.finger.Tap(
      app.PopupController().GetLastWindow<EndlessPaymentOptionsListDiscountWindow>()->ConfirmButton());
  Settle();
  EXPECT_EQ(Row(), std::vector<uint32_t>({12, 13, 14, 15}));
  // Still the one payment for option 2, so the discount has not started another for 12.
  ASSERT_EQ(payments->asked.size(), 1u);
  // The success names option 2 at its full price, and it is the twin 12 that is marked as taken.
  billingEvents->BuyOptionSuccessEvent(payments->asked[0]);
  Settle();
  EXPECT_EQ(Row(), std::vector<uint32_t>({13, 14, 15, 16})) << "nobody pays for it twice";

  // Closing the row after the discount lets go of the list, so it can't be offered again.
  Window()->Close(WindowCloseReason::button);
  EXPECT_FALSE(model->IsAvail()) << "the last chance is over";
  EXPECT_FALSE(model->TryGetCurrentList());
}

TEST_F(EndlessWindowTest, TheLastChanceIsNotThatOfTheNextList) {
  Window()->Close(WindowCloseReason::button);
  clock.now = 150'000;
  // This offer is for list 7 and stays open while list 8 arrives below.
  app.PopupController().Show<EndlessPaymentOptionsListDiscountWindow>(
      Make<EndlessPaymentOptionsListDiscountWindowArgs>(model->LastList(), controller));
  model->IsAwaiteShowDiscountOffer = true;
  controller->UpdateOptions();
  Tell({}, 8);
  EXPECT_FALSE(model->IsAwaiteShowDiscountOffer);
  const auto offer = app.PopupController().GetLastWindow<EndlessPaymentOptionsListDiscountWindow>();
  // Confirming the outdated offer only closes it: list 8 keeps its full prices.
  app.finger.Tap(offer->ConfirmButton());
  Settle();
  EXPECT_FALSE(app.PopupController().HasOpenWindow<EndlessPaymentOptionsListDiscountWindow>());
  EXPECT_FALSE(model->IsDiscountEnabled());
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({5, 6}));
}

TEST_F(EndlessWindowTest, WhoHasLeftTheMainScreenIsNotSurprisedLater) {
  // Asks for the list to be shown, but no main screen is there when the answer comes. The request
  // must not be left over for a later visit.
  controller->RequestForShow();
  Tell({});
  EXPECT_FALSE(model->RequestedShowList);
}

}  // namespace
