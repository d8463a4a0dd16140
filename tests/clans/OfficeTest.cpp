/*
 * Plays through the clan office of a running game against the practice server: losing a clan,
 * founding one, asking to join one and scrolling the vacancies. Tests that need a player without a
 * clan go through Open, which removes him on the server and waits until the client knows it.
 * Server state is changed inside server.Do, buttons are pressed by raising their events, and
 * results are awaited with IsSoon since they arrive later. Count tells how often a request reached
 * the server, which exposes doubled presses and needless repeats.
 */
#include "clans/office/ClanOfficeWindow.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "net/PlayerNotices.h"
#include "practice/clans/Clan.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/clans/ClansModel.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/DialogWindow.h"

using protocol::consts::CLANS;
using namespace protocol::clans;

namespace {

class Office : public WholeGame {
 protected:
  // A failed ASSERT ends SetUp, and googletest then skips the test body, so no test runs with
  // clans unset.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    clans = ::Game::Instance()->Get<ClansManager>();
    ASSERT_EQ(clans->OwnClanId(), practice::FIRST_CLAN);
  }

  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  // Changes the server alone. The client hears of it later, so callers wait for a visible effect
  // before they check anything else.
  void SendAway() {
    server.Do([&] { practice::Leave(server, 11); });
  }
  bool IsSoon(const std::function<bool()>& isTrue) { return test.RunFastUntil(isTrue); }

  /// Without a clan, on the tab that the button leads to.
  Ref<ClanOfficeWindow> Open() {
    SendAway();
    EXPECT_TRUE(IsSoon([&] { return !clans->OwnClanId(); }));
    clans->ShowClanOfficeWindow();
    return Windows().GetLastWindow<ClanOfficeWindow>();
  }
  // Waits for the first rows, because the tests go on to scroll to Count() - 1, which needs a list
  // that isn't empty.
  Ref<VacanciesView> OpenVacancies() {
    const auto window = Open();
    window->GetBelow<AboutClansView>()->FindClanButton().ClickedEvent();
    const auto view = window->GetBelow<VacanciesView>();
    EXPECT_TRUE(IsSoon([&] { return view->List().Data().Count() > 0; }));
    return view;
  }

  Ref<ClansManager> clans;
};

TEST_F(Office, WhoeverIsSentAwayLosesWindowsAndPurseOfTheClan) {
  const auto dialog = DialogWindow::Show("About the clan", "");
  CloseWithOwnClan(*dialog);
  ASSERT_TRUE(IsSoon([&] { return bool(clans->Treasury()); }));
  // The payer is fetched once and kept across the departure: the same object that could pay 3400
  // must then refuse even 1.
  const auto payer = clans->Payer();
  EXPECT_TRUE(payer->CanPay(Money::FromResource(MoneyType::CRYSTALS, 3400)));

  SendAway();
  EXPECT_TRUE(IsSoon([] { return !Windows().HasOpenWindow<DialogWindow>(); }));
  EXPECT_FALSE(clans->Treasury());
  EXPECT_FALSE(payer->CanPay(Money::FromResource(MoneyType::CRYSTALS, 1)));
  EXPECT_FALSE(clans->IsHead());
}

TEST_F(Office, WhoeverIsSentAwayFliesHomeFromAnyClansIsle) {
  const auto sky = ::Game::Instance()->Get<WorldManager>();
  // The isle belongs to a clan other than his own, so it is the loss of his membership that sends
  // him home, whoever owns the isle.
  sky->GoToClanIsleById(practice::FIRST_CLAN + 1);
  ASSERT_TRUE(IsSoon([&] { return sky->Model()->CurrentLocationType() == protocol::consts::CLAN_ISLE; }));
  SendAway();
  EXPECT_TRUE(IsSoon([&] { return sky->Model()->IsAtHome(); }));
}

TEST_F(Office, WhoeverIsSentAwayWhileTheLineIsLostLearnsItAfterwards) {
  server.Do([&] {
    // Cutting the line and leaving happen in one server step, in this order, so the news finds no
    // connection to travel on.
    server.Cut();
    practice::Leave(server, 11);
  });
  EXPECT_TRUE(IsSoon([&] { return !clans->OwnClanId(); }));
  EXPECT_FALSE(::Game::Instance()->Get<UserManager>()->User()->ClanData);
}

TEST_F(Office, AFoundedClanTellsEachPaymentOnce) {
  const auto window = Open();
  window->GetBelow<AboutClansView>()->CreateClanButton().ClickedEvent();
  const auto view = window->GetBelow<ClanCreationView>();
  view->TitleInput().Input().SetText("Lanterns");
  const int before = Count(CLANS, CREATE_CLAN);
  view->CreateButton().ClickedEvent();
  // Nothing runs between the two presses, so the second comes before any answer to the first.
  view->CreateButton().ClickedEvent();
  ASSERT_TRUE(IsSoon([&] { return bool(clans->Treasury()); }));
  EXPECT_EQ(Count(CLANS, CREATE_CLAN), before + 1) << "two quick presses";
  EXPECT_FALSE(Windows().HasOpenWindow<ClanOfficeWindow>());
  EXPECT_TRUE(IsSoon([&] { return clans->IsHead(); }));

  std::vector<double> paid;
  clans->Treasury()->BalanceChangedEvent +=
      [&](const protocol::ResourceSet&, const protocol::ResourceSet& delta) {
        paid.push_back(delta.money_game());
      };
  server.Do([&] {
    protocol::ResourceSet gift;
    gift.set_money_game(70);
    Earn(practice::OwnClan(server)->treasury, gift);
  });
  EXPECT_TRUE(IsSoon([&] { return !paid.empty(); }));
  // Leaves time for a second telling of the same payment, which would make the list 70, 70 and
  // fail the check below.
  test.Advance(0.5);
  EXPECT_THAT(paid, testing::ElementsAre(70));
}

TEST_F(Office, AFounderWhoseAnswerIsLostIsNotWelcomedToHisOwnClan) {
  const auto window = Open();
  window->GetBelow<AboutClansView>()->CreateClanButton().ClickedEvent();
  const auto view = window->GetBelow<ClanCreationView>();
  view->TitleInput().Input().SetText("Lanterns");
  std::vector<std::string> toasts;
  // The hook is shared by the whole game and the new one refers to a local vector, so the old one
  // must be put back before the test returns. The checks in between are EXPECT, which don't leave
  // the function early.
  const auto show = std::exchange(PlayerNotices::Get().ShowToast,
                                  [&](ToastTheme, const std::string& text) { toasts.push_back(text); });
  server.LoseAnswer(CLANS, CREATE_CLAN);
  view->CreateButton().ClickedEvent();
  EXPECT_TRUE(IsSoon([&] { return clans->IsHead(); }));
  test.Advance(0.5);
  PlayerNotices::Get().ShowToast = show;
  EXPECT_THAT(toasts, testing::Contains("“Lanterns” is founded. Good luck!"));
}

TEST_F(Office, ARequestWhoseAnswerIsLostIsSeenAfterwards) {
  const auto view = OpenVacancies();
  server.LoseAnswer(CLANS, PUT_REQUIEST_FOR_JOIN);
  view->ClanInfoBox().RequestButton().ClickedEvent();
  view->ClanInfoBox().RequestButton().ClickedEvent();
  // With the answer lost, the view has to learn of the request in another way, and without sending
  // it again.
  EXPECT_TRUE(IsSoon([&] { return view->RequestedClan().GetObject().IsActiveSelf(); }));
  EXPECT_EQ(view->ClanInfoBox().CurrentState(), ClanVacancyState::REQUESTED_CLAN);
  EXPECT_EQ(Count(CLANS, PUT_REQUIEST_FOR_JOIN), 1);
}

TEST_F(Office, TenPagesOfClansScrollByAndNoneIsAskedForTwice) {
  const auto view = OpenVacancies();
  view->AvaliableFilter().SetIsOn(false);
  const auto asked = [&] { return Count(CLANS, GET_CLAN_VACANCIES_LIST); };
  // Uses the condition as a counter: it comes true at its 31st check, which gives the list time to
  // ask for more and to receive it.
  const auto rest = [&] {
    int frames = 0;
    test.RunUntil([&] { return ++frames > 30; });
  };
  rest();
  int before = asked();
  rest();
  EXPECT_EQ(asked(), before) << "it asks although nobody scrolls";

  auto& list = view->List();
  uint32_t last = 0;
  for (int i = 0; i < 60; ++i) {
    list.ScrollTo(list.Data().Count() - 1);
    rest();
    last = std::max(last, list.Data()[list.Data().Count() - 1]->ExtraClanInfo->position());
    // The list holds a moving part of all clans: places beyond 500 are reached while at most 180
    // rows are kept.
    EXPECT_LE(list.Data().Count(), 180);
  }
  EXPECT_GT(last, 500u);
  before = asked();
  rest();
  EXPECT_EQ(asked(), before) << "it asks beyond the end";
  // Counts all requests since the start, those made by opening the tab and changing the filter
  // included.
  EXPECT_LE(before, 14);
}

TEST_F(Office, ClansFollowEachOtherAlsoWhenBothEndsWereAskedForAtOnce) {
  const auto view = OpenVacancies();
  view->AvaliableFilter().SetIsOn(false);
  auto& list = view->List();
  const auto place = [&list](int i) { return list.Data()[i]->ExtraClanInfo->position(); };
  ASSERT_TRUE(IsSoon([&] { return list.Data().Count() >= 60 && place(0) == 1; }));
  // Once the first row lies beyond place 60, earlier rows have been dropped, so there is something
  // to fetch at both ends.
  ASSERT_TRUE(IsSoon([&] {
    list.ScrollTo(list.Data().Count() - 1);
    return place(0) > 60;
  }));
  const int before = Count(CLANS, GET_CLAN_VACANCIES_LIST);
  list.MoreItemsAfterNeededEvent();
  list.MoreItemsBeforeNeededEvent();
  // Unless both requests are really sent, the order of their answers isn't put to the test.
  ASSERT_TRUE(IsSoon([&] { return Count(CLANS, GET_CLAN_VACANCIES_LIST) >= before + 2; }));
  test.Advance(0.5);
  // A row at place 120 must be followed by 121, so a gap, a repeated page or one joined to the
  // wrong end fails here.
  for (int i = 1; i < list.Data().Count(); ++i) {
    ASSERT_EQ(place(i), place(i - 1) + 1) << i;
  }
}

}  // namespace
