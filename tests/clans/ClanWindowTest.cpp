/*
 * Plays the clan window in a running game against the practice server. Logging in comes first, in
 * `SetUp`; then a test shapes the server's clan or its next answers, opens a page, taps by visible
 * text and waits until the window or the manager shows the outcome. What was sent is read from
 * request counts, so a test can also prove that nothing was asked twice. Waiting matters
 * throughout, because answers arrive while `test` runs on and not within the call that caused
 * them.
 */
#include "clans/info/ClanInfoWindow.h"
#include "clans/info/ClanMembersView.h"
#include "clans/info/ClanOverview.h"
#include "clans/info/ClanResumesView.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "practice/clans/Clan.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/managers/ClansManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/DialogWindow.h"
#include "views/requirements/RequirementsWindow.h"

using protocol::consts::CLANS;
using Tab = ClansManager::Tab;

namespace {

/// Lumi is head of a clan.
struct ClanWindowTest : WholeGame {
  // A failed assertion in here keeps the test body from running, so the bodies can use `clans`
  // without checking it.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    clans = ::Game::Instance()->Get<ClansManager>();
  }

  void Open(Tab tab) const { clans->ShowClanInfoWindow(clans->OwnClanId(), tab); }
  // Searches anew from the root at each call and gives nothing while the view isn't there. Tests
  // that wait for a page rely on that, and look it up again instead of keeping it.
  template <class View>
  static Ref<View> Find() {
    return World::Get().Root().GetBelow<View>();
  }
  /// The answers that are on their way.
  void Settle() { test.Advance(0.3); }

  Ref<ClansManager> clans;
  Finger finger{test};
};

TEST_F(ClanWindowTest, CountsThoseWhoAskThroughAllPages) {
  // The list has to be in place before the page opens, or the first request would bring the
  // practice clan's usual three.
  server.Do([&] {
    auto& asking = practice::OwnClan(server)->asking;
    asking.clear();
    // Ids 2000 to 2066, that is 67 of them. 67 is prime, so no page size from 2 to 66 divides it
    // and the last page comes out short.
    for (uint64_t id = 2000; id < 2067; ++id) {
      asking.push_back(id);
    }
  });
  Open(Tab::RESUMES);
  const auto count = [] {
    const auto view = Find<ClanResumesView>();
    // Zero stands for a missing page too, so this can be polled while the window is still on its
    // way.
    return view ? view->List().Data().Count() : 0;
  };
  ASSERT_TRUE(test.RunUntil([&] { return count() > 0; }));
  // Needs the first page to be there, hence the wait above. The count must then reach 67 without
  // another scroll.
  Find<ClanResumesView>()->List().ScrollTo(19);
  ASSERT_TRUE(test.RunUntil([&] { return count() == 67; })) << count();
  // The count alone would also be right if one page came twice and another one not at all. 67
  // different ids rule that out, and the places must run from 1 to 67 across the page borders.
  std::set<uint64_t> users;
  for (int i = 0; i < 67; ++i) {
    const auto& row = Find<ClanResumesView>()->List().Data()[i];
    EXPECT_EQ(row->Place, i + 1);
    users.insert(row->UserData->UserId());
  }
  EXPECT_EQ(users.size(), 67u);
  // Taken once everybody is listed. In the second that follows, the list has to know by itself
  // that there is nothing more to fetch.
  const int asked = Count(CLANS, protocol::clans::GET_JOIN_REQUEST_LIST);
  test.Advance(1);
  EXPECT_EQ(Count(CLANS, protocol::clans::GET_JOIN_REQUEST_LIST), asked) << "the last page was a short one";
}

TEST_F(ClanWindowTest, BehindAPageOfOneTheListComesAnewAndNobodyIsChosen) {
  server.Do([&] {
    auto& asking = practice::OwnClan(server)->asking;
    asking.clear();
    // 21 people: when one is declined, 20 remain, and the page that held a single one is no longer
    // needed.
    for (uint64_t id = 2000; id < 2021; ++id) {
      asking.push_back(id);
    }
  });
  Open(Tab::RESUMES);
  const auto count = [] {
    const auto view = Find<ClanResumesView>();
    return view ? view->List().Data().Count() : 0;
  };
  // All 21 must be in before the requests are counted, or a page still loading could pass for the
  // renewal that the refusal causes.
  ASSERT_TRUE(test.RunUntil([&] { return count() == 21; }));
  const int asked = Count(CLANS, protocol::clans::GET_JOIN_REQUEST_LIST);
  finger.Tap("Decline");
  // The count rises with the request, not with the answer, so the new list still needs a moment to
  // arrive.
  ASSERT_TRUE(test.RunUntil([&] { return Count(CLANS, protocol::clans::GET_JOIN_REQUEST_LIST) > asked; }));
  Settle();
  EXPECT_EQ(count(), 20);
  EXPECT_FALSE(Finger::FindText("Decline")) << "a second press would refuse the next one";
}

TEST_F(ClanWindowTest, WhoIsRefusedStaysInTheList) {
  // The server answers with this error until `Heal`, so the first press fails and the second one,
  // after it, is handled as usual.
  server.OnForNow(CLANS, protocol::clans::APPROVE_JOIN_REQUEST, "error_code: -77");
  Open(Tab::RESUMES);
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Accept")); }));
  finger.Tap("Accept");
  // The logged code shows that the refusal has reached the client. Checked sooner, the unchanged
  // list and the six members would prove nothing.
  ASSERT_TRUE(test.RunUntil([&] { return HasLogged("-77"); }));
  EXPECT_EQ(Find<ClanResumesView>()->List().Data().Count(), 3);
  EXPECT_TRUE(Finger::FindText("Members: 6"));
  server.Heal();
  finger.Tap("Accept");
  EXPECT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Members: 7")); }));
}

TEST_F(ClanWindowTest, AHastySecondRefusalBuysNothing) {
  Open(Tab::RESUMES);
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Decline")); }));
  // The spot is noted beforehand, because after the first tap the text may be gone or stand
  // elsewhere. The second tap is meant for whatever lies there by then.
  const Vector2 place = finger.PointOf(*Finger::FindText("Decline"));
  finger.Tap(place);
  ASSERT_TRUE(test.RunUntil([] { return Find<ClanResumesView>()->List().Data().Count() == 2; }));
  Settle();
  finger.Tap(place);
  Settle();
  // The list has gone from three to two and the page has been laid out again under the finger. No
  // purchase of a place may come of pressing there.
  EXPECT_EQ(Count(CLANS, protocol::clans::BUY_ADD_PLACE), 0);
}

TEST_F(ClanWindowTest, WhoMayNotLeadIsToldWhatItTakes) {
  // Too young.
  server.OnForNow(CLANS, protocol::clans::APPOINT_HEAD, "error_code: -3");
  Open(Tab::MEMBERS);
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Make leader")); }));
  finger.Tap("Make leader");
  // The question has to be open before its "Yes" can be found.
  Settle();
  finger.Tap("Yes");
  EXPECT_TRUE(test.RunUntil([] { return static_cast<bool>(Find<RequirementsWindow>()); }));
  // The server refused, so the client must not have given up the leadership in advance.
  EXPECT_TRUE(clans->IsHead());
}

TEST_F(ClanWindowTest, AMemberIsSentAwayOnceHoweverOftenThatIsPressed) {
  Open(Tab::MEMBERS);
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Make leader")); }));
  const auto isAsked = [] { return static_cast<bool>(World::Get().Find<DialogWindow>()); };
  // The question's own button reads "Expel" as well. The page's button is therefore kept as a
  // point, and the text is left for the one in the dialog.
  const Vector2 expel = finger.PointOf(*Finger::FindText("Expel"));
  // While the server holds back its answers the first expulsion stays undecided, which is the time
  // in which a second press could do harm.
  server.SetFaults({.isHolding = true});
  finger.Tap(expel);
  ASSERT_TRUE(test.RunUntil(isAsked));
  Settle();
  finger.Tap("Expel");
  Settle();
  // The question closes on the press itself and doesn't wait for the answer. Otherwise the check
  // after the next tap couldn't tell an old question from a new one.
  ASSERT_FALSE(isAsked());
  finger.Tap(expel);
  Settle();
  EXPECT_FALSE(isAsked());
  // Once the line is back he can be sent away after all.
  server.SetFaults({});
  server.Reset();
  // Presses again and again, since a tap may come before the client has recovered. Each round
  // leaves 0.3 seconds for the question to appear.
  EXPECT_TRUE(test.RunFastUntil([&] {
    finger.Tap(expel);
    test.Advance(0.3);
    return isAsked();
  }));
}

TEST_F(ClanWindowTest, WhoHasGivenAwayHisPlaceIsAMemberAlsoIfTheAnswerWasLost) {
  // The server carries out the change but its answer doesn't arrive, so the client has to learn in
  // another way that Lumi is no longer head.
  server.LoseAnswer(CLANS, protocol::clans::APPOINT_HEAD);
  Open(Tab::MEMBERS);
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Make leader")); }));
  finger.Tap("Make leader");
  Settle();
  finger.Tap("Yes");
  const auto pages = [] {
    const auto window = Find<ClanInfoWindow>();
    return window ? window->GetObject().GetBelow<TabBar>()->Data().size() : 0;
  };
  // Both must follow: the manager's idea of who leads, and the open window, which goes from a
  // head's seven pages to a member's six.
  EXPECT_TRUE(test.RunFastUntil([&] { return !clans->IsHead() && pages() == 6; })) << pages();
}

TEST_F(ClanWindowTest, WhoOpensAClanBeforeItIsKnownToBeHisLeadsItAllTheSame) {
  // Only the client forgets who leads; on the server it is still Lumi. The window must end up with
  // the seven pages of a head although it was opened without that knowledge.
  clans->Model()->User()->ClanData->HeadUser = nullptr;
  Open(Tab::INFO);
  EXPECT_TRUE(test.RunFastUntil([] {
    const auto window = Find<ClanInfoWindow>();
    return window && window->GetObject().GetBelow<TabBar>()->Data().size() == 7;
  }));
}

TEST_F(ClanWindowTest, PlacesCostTwiceAsMuchEachTime) {
  // Made by hand and without a window, so no isle information has reached it yet and there is no
  // price to name.
  ClanInfoModel model(clans->Model()->User(), clans->Model(), clans->OwnClanId());
  EXPECT_TRUE(model.GetAddVacancyPrice().IsEmpty()) << "nothing is known of the clan";
  struct {
    uint32_t places;
    // The price is 150 at six places and doubles with each further one: 7 gives 300, and 9 gives
    // 150 * 2 * 2 * 2 = 1200. The rows go up and then down, so a price built up from the one
    // before would fail.
    double price;
  } const cases[] = {{7, 300}, {9, 1200}, {6, 150}};
  for (const auto& [places, price] : cases) {
    const auto isle = std::make_shared<ClanInfoModel::IsleInformation>();
    isle->set_capacity(places);
    model.SetIsleInfo(isle);
    EXPECT_EQ(model.GetAddVacancyPrice(), Money::FromResource(MoneyType::CRYSTALS, price)) << places;
  }
}

TEST_F(ClanWindowTest, HasThePagesThatConcernWhoeverLooks) {
  struct {
    uint64_t clan;
    bool isHead;
    size_t pages;
    // The index expected when the treasury is asked for. A stranger's clan has no such page and
    // the first one is shown. A member lacks one page that stands before the treasury for a head,
    // so it moves from 4 to 3.
    int treasury;
  } const cases[] = {{practice::FIRST_CLAN + 1, true, 2, 0},
                     {practice::FIRST_CLAN, true, 7, 4},
                     {practice::FIRST_CLAN, false, 6, 3}};
  for (const auto& [clan, isHead, pages, treasury] : cases) {
    SCOPED_TRACE(testing::Message() << clan << (isHead ? ", a head" : ", a member"));
    // The change of head isn't undone, so the member's row has to stay last.
    if (!isHead) {
      server.Do([&] {
        practice::Clan& own = *practice::OwnClan(server);
        // The head is whoever comes first among the members. Swapping changes the server's clan,
        // and the client hears of it through the event pushed below.
        std::swap(own.members.at(0), own.members.at(1));
        protocol::clans::ProtoClanLeaderChangedEvt news;
        news.set_clan_id(own.Id());
        *news.mutable_new_leader() = practice::Person(server, own.Head());
        server.Push(CLANS, protocol::clans::CLAN_LEADER_CHANGED, news);
      });
      ASSERT_TRUE(test.RunUntil([&] { return !clans->IsHead(); }));
    }
    clans->ShowClanInfoWindow(clan, Tab::TREASURY);
    Settle();
    const auto tabs = Find<ClanInfoWindow>()->GetObject().GetBelow<TabBar>();
    EXPECT_EQ(tabs->Data().size(), pages);
    EXPECT_EQ(tabs->SelectedIndex(), treasury);
    // Closed before the next row, or `Find` could come upon the window of this one.
    IApp::Instance().PopupController().CloseAllForce();
    Settle();
  }
}

TEST_F(ClanWindowTest, WhatTheHeadTypesStaysWhenAMemberLeaves) {
  Open(Tab::INFO);
  const auto settings = [] {
    const auto view = Find<ClanOverview>();
    return view ? &view->Config() : nullptr;
  };
  const auto title = [&] { return settings()->TitleInput().Input().GetText(); };
  // Typing has to wait until the clan's own title is filled in. `settings()` is tested first
  // because `title` goes through it unchecked.
  ASSERT_TRUE(test.RunUntil([&] { return settings() && !title().empty(); }));
  const std::string before = title();
  settings()->TitleInput().Input().SetText("Half a na");
  const int asked = Count(protocol::consts::CLAN_ISLAND, protocol::clanIsle::GET_CLAN_ISLE_INFO);
  // Just the news is sent, the server's clan stays as it was. It is enough to make the window ask
  // for the isle's information again.
  server.Do([&] {
    protocol::clans::ProtoUserLeftClanEvt news;
    news.set_user_id(11);
    server.Push(CLANS, protocol::clans::USER_LEFT_CLAN, news);
  });
  ASSERT_TRUE(test.RunUntil(
      [&] { return Count(protocol::consts::CLAN_ISLAND, protocol::clanIsle::GET_CLAN_ISLE_INFO) > asked; }));
  // The answer holds the old title, and it must not overwrite the half-typed one.
  Settle();
  EXPECT_EQ(title(), "Half a na");
  EXPECT_TRUE(settings()->ChangeButton().IsInteractable());

  // Another tab, and back: as it is.
  const auto tabs = Find<ClanInfoWindow>()->GetObject().GetBelow<TabBar>();
  // Leaving the page is what drops the typed text: on return the title is the clan's again.
  tabs->SelectByIndex(1);
  tabs->SelectByIndex(0);
  EXPECT_EQ(title(), before);
}

TEST_F(ClanWindowTest, WhoHasWithdrawnStaysUntilTheListComesAnew) {
  server.OnForNow(
      CLANS, protocol::clans::APPROVE_JOIN_REQUEST,
      "error_code: " +
          std::to_string(protocol::clans::ProtoApproveJoinRequestAns::USER_ALREADY_CANCEL_REQUEST));
  Open(Tab::RESUMES);
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Accept")); }));
  finger.Tap("Accept");
  EXPECT_TRUE(test.RunUntil([&] { return IsShown("CLANS/ERRORS/APPROVE/USER_ALREADY_CANCEL_REQUEST"); }));
  // Unlike one who was declined, he keeps his row after this error, so all three are still there.
  EXPECT_EQ(Find<ClanResumesView>()->List().Data().Count(), 3);
}

/// Whatever page is open, and with a question in front of it.
TEST_F(ClanWindowTest, WhoIsSentAwayFindsNoWindowAnyMore) {
  // Each row is a page and the text pressed on it to bring up something in front; null leaves the
  // page alone.
  struct {
    Tab tab;
    const char* pressed;
  } const cases[] = {{Tab::INFO, nullptr},     {Tab::MEMBERS, "Make leader"},
                     {Tab::RESUMES, "Accept"}, {Tab::TREASURY, "Add to the treasury"},
                     {Tab::WARS, "Politics"},  {Tab::WARS, "History"},
                     {Tab::SQUAD, "Rent"},     {Tab::CLASS, nullptr}};
  const auto& windows = IApp::Instance().PopupController();
  for (const auto& [tab, pressed] : cases) {
    SCOPED_TRACE(testing::Message() << static_cast<int>(tab) << ' ' << (pressed ? pressed : ""));
    Open(tab);
    Settle();
    if (pressed) {
      ASSERT_TRUE(test.RunUntil([&] { return static_cast<bool>(Finger::FindText(pressed)); }));
      finger.Tap(pressed);
    }
    server.Do([&] { practice::Leave(server, 11); });
    // The manager learns of it first, and the windows may take a little longer to close, so the
    // two are awaited one after the other.
    ASSERT_TRUE(test.RunUntil([&] { return !clans->OwnClanId(); }));
    EXPECT_TRUE(test.RunUntil([&] { return windows.OpenedWindowsCount() == 0; }));
    Settle();
    // Founds the clan again for the next row. Lumi goes to the front because the first member is
    // the head, and somebody has to be asking or the "Accept" of the requests page would not
    // exist.
    server.Do([&] {
      practice::Clan clan = practice::MakeClan(server, practice::FIRST_CLAN);
      clan.members.insert(clan.members.begin(), practice::Hero::LUMI);
      clan.asking = {2000};
      practice::Join(server, std::move(clan));
    });
    ASSERT_TRUE(test.RunUntil([&] { return clans->IsHead() && clans->Treasury(); }));
  }
  // Looked through once at the end, so an answer that came for a window already closed is caught
  // as well, whichever row it belongs to.
  for (const auto& [kind, text, stack] : test.log) {
    EXPECT_NE(kind, Log::Kind::EXCEPTION) << text;
  }
}

/// Whoever is as good as another one keeps the place that the server gave him.
TEST_F(ClanWindowTest, OrdersMembersByDay) {
  // Today C leads with 9, and A, B and D share 5, so they stay in the order sent: C A B D.
  // Yesterday B has the largest 64-bit number, which a signed comparison would take for -1 and put
  // last. A and D tie at 1, and C, without a rating, counts as 0: B A D C.
  server.OnForNow(CLANS, protocol::clans::GET_MEMBERS_LIST, R"(
      members { i_user_info { user_id: 11 nick: "A" } i_today_rating: 5 i_yesterday_rating: 1 }
      members { i_user_info { user_id: 12 nick: "B" } i_today_rating: 5 i_yesterday_rating: 18446744073709551615 }
      members { i_user_info { user_id: 13 nick: "C" } i_today_rating: 9 }
      members { i_user_info { user_id: 14 nick: "D" } i_today_rating: 5 i_yesterday_rating: 1 })");
  Open(Tab::MEMBERS);
  const auto order = [] {
    // Sorted by place, so the order in which the rows are found in the scene doesn't matter.
    std::map<uint32_t, std::string> nicks;
    for (const auto& row : World::Get().Root().AllBelow<ClanMemberListElement>()) {
      // A row without data has no place to tell and is passed over.
      if (row->Args()) {
        nicks[row->Args()->Place] = row->Args()->UserData->Nick();
      }
    }
    std::string all;
    for (const auto& [place, nick] : nicks) {
      all += std::to_string(place) + nick;
    }
    return all;
  };
  EXPECT_TRUE(test.RunUntil([&] { return order() == "1C2A3B4D"; })) << order();
  finger.Tap("Yesterday");
  // Checked right after the tap without waiting for an answer: both ratings came with the list, so
  // sorting needs no request.
  EXPECT_EQ(order(), "1B2A3D4C");
}

}  // namespace
