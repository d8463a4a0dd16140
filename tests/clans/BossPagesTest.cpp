#include <gmock/gmock.h>

#include "clans/bosses/BossInvitesView.h"
#include "clans/bosses/BossRatingView.h"
#include "data/player/UserData.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"

using boss::BossWindowState;
using namespace protocol::boss;

namespace {

/// A page of the boss's window, with answers from the test.
struct BossPageTest : testing::Test {
  BossPageTest() { canvas->Add<Canvas>(); }
  ~BossPageTest() override {
    if (mediator) {
      mediator->Dispose();
    }
    canvas->Destroy();
  }

  template <class Mediator, class View>
  Ref<View> Open(BossWindowState page) {
    const auto window =
        CopyOf(Templates::Get().Find<boss::BossWindow>(boss::BossWindow::WINDOW_ID), canvas.Get());
    window->GetBelow<boss::BossWindowStateController>()->SetCurrentState(page);
    const auto view = window->GetBelow<View>();
    mediator = given.Bind<Mediator>(*view);
    engine.Advance(0.1);
    return view;
  }

  TestEngine engine;
  samples::PracticeGame practice;
  GivenBoss given{practice.game};
  Ref<SceneObject> canvas = SceneObject::New("Canvas");
  Ref<IViewMediator<>> mediator;
};

struct BossInvitesTest : BossPageTest {
  /// They are known by these places from 0; a higher one has a lower level.
  void Invite(std::initializer_list<uint32_t> captains) {
    std::vector<Ref<boss::BossInviteData>> invites;
    for (const uint32_t captain : captains) {
      MercenaryInvitesEvt::Invite invite;
      invite.set_captain_id(given.Person(captain).user_id());
      invite.set_backtimer(60'000);
      invites.push_back(Make<boss::BossInviteData>(invite));
    }
    given.instance->Model()->SetMyInvites(invites);
    given.instance->Events()->CaptainInvitesChangedEvent();
    engine.Advance(0.1);
  }
  /// Whoever asked: an answer about this captain's team comes.
  void TellTeam(uint32_t captain) {
    given.line->Answer<GetTeamInfoAns>([&](auto& answer) {
      *answer.mutable_team_info()->mutable_captain()->mutable_user_info() = given.Person(captain);
    });
  }
  static std::vector<std::string> Names(const boss::BossInvitesView& view) {
    std::vector<std::string> names;
    for (const auto& row : view.ListAdapter().Data()) {
      names.push_back(row->Record->Captain->User()->Nick());
    }
    return names;
  }
  static std::string Chosen(const boss::BossInvitesView& view) {
    return view.ListAdapter().Selected()->Captain->User()->Nick();
  }
};

TEST_F(BossInvitesTest, KeepsTheChosenCaptain) {
  const auto view =
      Open<boss::BossAssistantViewMediator, boss::BossInvitesView>(BossWindowState::INVITES_STATE);
  EXPECT_EQ(view->StateController().CurrentState(), boss::WindowStates::EMPTY_STATE);
  Invite({1, 3, 2});
  EXPECT_THAT(Names(*view), testing::ElementsAre("Old Bram", "Marisol", "Malgrim"))
      << "sorted anew once they are known";
  EXPECT_EQ(Chosen(*view), "Malgrim");
  Invite({2, 1});
  EXPECT_EQ(Chosen(*view), "Malgrim") << "the same by another record";
  Invite({3, 2});
  EXPECT_EQ(Chosen(*view), "Old Bram");
  Invite({});
  EXPECT_FALSE(view->ListAdapter().Selected());
}

TEST_F(BossInvitesTest, ShowsNoOtherCaptainsTeam) {
  const auto view =
      Open<boss::BossAssistantViewMediator, boss::BossInvitesView>(BossWindowState::INVITES_STATE);
  const auto isSeen = [&] { return view->TeamView().GetObject().IsActiveSelf(); };
  Invite({1, 2});
  EXPECT_FALSE(isSeen());
  TellTeam(1);
  EXPECT_TRUE(isSeen());
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[1]);
  EXPECT_FALSE(isSeen()) << "else one joins another captain than one sees";
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[0]);
  const auto late = given.line->sent.back();
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[1]);
  TellTeam(2);
  EXPECT_TRUE(isSeen());
  given.line->sent.push_back(late);
  TellTeam(1);
  EXPECT_FALSE(isSeen());
}

TEST_F(BossInvitesTest, AnswersOnce) {
  const auto view =
      Open<boss::BossAssistantViewMediator, boss::BossInvitesView>(BossWindowState::INVITES_STATE);
  Invite({1});
  const size_t before = given.line->sent.size();
  view->RefuseButton().ClickedEvent();
  view->RefuseButton().ClickedEvent();
  view->AcceptButton().ClickedEvent();
  EXPECT_EQ(given.line->sent.size(), before + 1);
  given.instance->Events()->LoggedInAgainEvent();
  EXPECT_EQ(given.line->sent.size(), before + 2) << "the captain's team is asked for again";
  view->RefuseButton().ClickedEvent();
  EXPECT_EQ(given.line->sent.size(), before + 3) << "the answer was lost";
}

TEST_F(BossPageTest, OpensRewardsOfOwnCaptainsOnly) {
  const auto view = Open<boss::BossRatingViewMediator, boss::BossRatingView>(BossWindowState::RATING_STATE);
  const auto tell = [&](bool isAlive) {
    std::vector<Ref<boss::BossCaptainRatingData>> ratings;
    for (uint32_t i = 0; i < 2; ++i) {
      const auto record = std::make_shared<CaptainRating>();
      record->set_captain_id(given.Person(i + 1).user_id());
      record->set_place(i + 1);
      const std::vector<uint64_t> teams(i, 7);
      ratings.push_back(
          Make<boss::BossCaptainRatingData>(Shared<CaptainRating>(record), teams, isAlive, false));
    }
    given.instance->Events()->RatingReceivedEvent(ratings);
    engine.Advance(0.1);
    std::vector<bool> enabled;
    for (const auto& holder : view->ListAdapter().VisibleHolders()) {
      enabled.push_back(holder->Root().Get<Button>()->IsEnabled());
    }
    return enabled;
  };
  EXPECT_THAT(tell(true), testing::ElementsAre(false, false)) << "the hunt is on";
  EXPECT_THAT(tell(false), testing::ElementsAre(false, true));
}

}  // namespace
