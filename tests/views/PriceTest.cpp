/*
 * Checks prices, the buttons that carry them and dialogs with such buttons, all against a test
 * purse whose money can be set at will. Price::Init ties a price to a purse; from then on the
 * purse's changes recolour the lines and decide whether a press becomes a click or is recorded by
 * the purse as refused. Giving the purse a running token makes its buttons wait for the outcome.
 * Time is stepped by hand, because the greying and the acceptance of a new price take a moment.
 */
#include "engine/ui/RectTransform.h"
#include "tests/views/ViewsTest.h"
#include "ui/windows/DialogWindow.h"
#include "views/price/Price.h"

using testing::ElementsAre;

namespace {

struct PriceTest : ViewsTest {
  /// The lines as they are read, with a "!" for what can't be paid.
  static std::vector<std::string> LinesOf(const Price& price) {
    std::vector<std::string> lines;
    for (const auto& line : price.GetObject().AllBelow<PriceItemRenderer>()) {
      const auto text = line->GetBelow<Text>();
      lines.push_back(text->GetText() + (text->GetColor() == line->IsNotOkColor() ? "!" : ""));
    }
    return lines;
  }
  // Any trace of grey counts, so a button that is still fading is already or still grey.
  static bool IsGrey(const Component& button) { return button.GetRect().Effect().grey > 0; }

  const Ref<TestPayer> payer = Make<TestPayer>();
};

TEST_F(PriceTest, EachLineTellsWhetherItCanBePaid) {
  const auto price = Show<Price>("<LivePrice/>");
  // With 150 and 2 in the purse, 100 can be paid and 5 can't. After the change to 50 and 5 it is
  // the other way round, and 5 of 5 is enough. No second Init is needed, as the price follows its
  // purse.
  payer->SetMoney(Of(150, 2));
  price->Init(payer, Of(100, 5));
  EXPECT_THAT(LinesOf(*price), ElementsAre("100", "5!"));
  payer->SetMoney(Of(50, 5));
  EXPECT_THAT(LinesOf(*price), ElementsAre("100!", "5"));

  const auto poor = Make<TestPayer>();
  // The amounts are the same as before, so a price that redraws only when its sum changes would
  // keep the colours of the former purse.
  price->Init(poor, Of(100, 5));
  EXPECT_THAT(LinesOf(*price), ElementsAre("100!", "5!")) << "the same price, another purse";
  payer->SetMoney(Of(500, 500));
  EXPECT_THAT(LinesOf(*price), ElementsAre("100!", "5!"))
      << "the first purse is none of its business any more";

  // Without a purse nothing is marked as too dear, and an amount of zero gets no line.
  price->Init({}, Of(0, 12'000));
  EXPECT_THAT(LinesOf(*price), ElementsAre("12\u00a0000"));
  price->Init(payer, Money());
  EXPECT_THAT(LinesOf(*price), ElementsAre());
}

TEST_F(PriceTest, FollowsItsPurseOnlyWhileItIsSeen) {
  const auto price = Show<Price>("<LivePrice/>");
  price->Init(payer, Of(100));
  price->GetObject().SetActive(false);
  EXPECT_TRUE(payer->ChangedEvent.IsEmpty());
  // The purse changes while nobody is subscribed, so the price has to read it afresh when it is
  // shown again. Otherwise the line would still be "100!" here.
  payer->SetMoney(Of(100));
  price->GetObject().SetActive(true);
  EXPECT_THAT(LinesOf(*price), ElementsAre("100"));
}

TEST_F(PriceTest, ResourcesStandInTheirOrderAndPointsLast) {
  const auto price = Show<Price>("<LivePrice/>");
  // The parts are given in the reverse of the expected order: crystals come first, then energy,
  // and the points last. All are marked because the purse is empty.
  const std::vector<Money::Part> parts{
      {MoneyType::THEME_DUEL_POINTS, 5}, {MoneyType::ENERGY, 2}, {MoneyType::CRYSTALS, 3}};
  price->Init(payer, Money::FromResources(parts));
  EXPECT_THAT(LinesOf(*price), ElementsAre("3!", "2!", "5!"));
}

TEST_F(PriceTest, OnlyAPressThatCanBePaidClicks) {
  const auto button = Show<ButtonWithCost>("<LivePayButton at='center' text='Repair'/>");
  int clicked = 0;
  button->ClickedEvent += [&] { ++clicked; };
  button->Price().Init(payer, Of(0, 30));
  app.finger.Tap(*button);
  EXPECT_EQ(clicked, 0);
  // The press is not lost: the purse is told which sum was missing and can react to it, while
  // ClickedEvent stays silent.
  EXPECT_THAT(payer->refused, ElementsAre(Of(0, 30)));
  payer->SetMoney(Of(0, 30));
  app.finger.Tap(*button);
  EXPECT_EQ(clicked, 1);
  EXPECT_EQ(payer->refused.size(), 1u);
}

TEST_F(PriceTest, APurchaseSwitchesAllButtonsOfItsPurseOffUntilItsOutcome) {
  // The first two buttons get different purses below. The third has none until a purchase is
  // already running, which tests that a late button joins the waiting ones.
  const auto shown = Show("<Column at='center'><LivePayButton/><LivePayButton/><LivePayButton/></Column>");
  const auto buttons = shown->AllBelow<ButtonWithCost>();
  const auto other = Make<TestPayer>();
  int clicked = 0;
  for (const auto& button : buttons) {
    button->ClickedEvent += [&] { ++clicked; };
  }
  buttons[0]->Price().Init(payer, {});
  buttons[1]->Price().Init(other, {});
  // A token may end in three ways, and each must release the buttons. The cast in the first is
  // valid because the loop makes its tokens as OpToken<bool>.
  const std::pair<const char*, void (*)(OpToken<>&)> outcomes[] = {
      {"answered", [](OpToken<>& token) { static_cast<OpToken<bool>&>(token).Complete(true); }},
      {"cancelled", [](OpToken<>& token) { token.Cancel(); }},
      {"lost", [](OpToken<>& token) { token.Dispose(); }},
  };
  for (const auto& [name, end] : outcomes) {
    // The same buttons serve all three rounds, so a round also shows that the one before has left
    // them usable.
    clicked = 0;
    const auto token = Make<OpToken<bool>>();
    token->Run();
    payer->Await(token);
    // A row that comes into sight meanwhile.
    buttons[2]->Price().Init(payer, Of(0));
    for (const auto& button : buttons) {
      app.finger.Tap(*button);
    }
    EXPECT_EQ(clicked, 1) << name << ": only the other purse's";
    // The buttons refuse presses at once but turn grey only after a delay, so a quick answer
    // causes no flicker. By 0.4 seconds the grey has to be there.
    EXPECT_FALSE(IsGrey(*buttons[0])) << name << ": no flicker";
    app.test.Advance(0.4);
    EXPECT_TRUE(IsGrey(*buttons[0]) && IsGrey(*buttons[2])) << name;
    EXPECT_FALSE(IsGrey(*buttons[1])) << name;
    end(*token);
    app.test.Advance(0.5);
    EXPECT_FALSE(IsGrey(*buttons[0])) << name;
    app.finger.Tap(*buttons[0]);
    EXPECT_EQ(clicked, 2) << name;
    // Takes the third button off this purse again, so that it can join late in the next round too.
    buttons[2]->Price().Init(other, {});
  }
}

TEST_F(PriceTest, ThePriceIsNotPaidAgainBeforeTheNewsOfWhatItHasBought) {
  const auto button = Show<ButtonWithCost>("<LivePayButton at='center' text='Learn'/>");
  int clicked = 0;
  button->ClickedEvent += [&] {
    ++clicked;
    const auto token = Make<OpToken<bool>>();
    token->Run();
    payer->Await(token);
    // The token is complete before the handler returns, so the purse is no longer waiting at the
    // second tap. What holds that tap back is the unchanged price: the purchase is done, but its
    // effect has not been announced yet.
    token->Complete(true);
  };
  payer->SetMoney(Of(100));
  button->Price().Init(payer, Of(10));
  app.finger.Tap(*button);
  app.finger.Tap(*button);
  EXPECT_EQ(clicked, 1);
  // A new price is the news that the button was waiting for. It still ignores the tap that follows
  // at once and accepts one half a second later. The purse holds 100 throughout, so lack of money
  // plays no part.
  button->Price().Init(payer, Of(20));
  app.finger.Tap(*button);
  EXPECT_EQ(clicked, 1) << "nobody has read the new price yet";
  app.test.Advance(0.5);
  app.finger.Tap(*button);
  EXPECT_EQ(clicked, 2) << "one more of the same";
}

TEST_F(PriceTest, ADialogPaysOnlyWithWhatThereIs) {
  for (const auto colour :
       {DialogButtonsConfig::BLUE, DialogButtonsConfig::RED, DialogButtonsConfig::GREEN}) {
    // The purse is shared by the three rounds, so its money and its record of refusals are reset
    // before each colour.
    payer->SetMoney({});
    payer->refused.clear();
    int paid = 0;
    const auto args = Make<DialogWindowArgs>();
    args->Buttons = {{.Label = "Pay",
                      .ColorOfButton = colour,
                      .Price = PriceHolder{std::make_shared<Money>(Of(0, 30)), payer},
                      .ButtonCallback = [&](BaseWindow<>&) { ++paid; }}};
    const auto dialog = DialogWindow::Show(args);
    app.test.StepFrame();
    // Tapping the sum is a press on the button that carries it. Without money it is refused and
    // the dialog stays open; with exactly 30 the callback runs once and the dialog closes.
    app.finger.Tap("30");
    EXPECT_EQ(payer->refused.size(), 1u);
    EXPECT_TRUE(dialog->IsAlive());
    payer->SetMoney(Of(0, 30));
    app.finger.Tap("Pay");
    EXPECT_EQ(paid, 1);
    EXPECT_FALSE(dialog->IsAlive());
  }
}

}  // namespace
