/*
 * Tests the pages of the boss's window on their own: the invitations, the rating and the sharing
 * of rewards. A page is copied from its template and bound to a mediator, or opened as a popup,
 * while the test plays the server: it fills the model, raises events and answers the requests that
 * the page has sent over the given line. What the page shows and what it sends next are then
 * compared. The order matters throughout, since an answer needs a request before it, and the views
 * get a moment of test time before they are read.
 */
#include <gmock/gmock.h>

#include "clans/bosses/rewards/BossRatingView.h"
#include "clans/bosses/rewards/BossRewardingWindow.h"
#include "clans/bosses/teams/BossInvitesView.h"
#include "data/player/UserData.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "protocol/ModMain.pb.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using boss::BossWindowState;
using namespace protocol::boss;

namespace {

/// A page of the boss's window, with answers from the test.
struct BossPageTest : testing::Test {
  BossPageTest() { canvas->Add<Canvas>(); }
  ~BossPageTest() override {
    // Empty in tests that open a popup instead of calling Open. The mediator goes before the
    // canvas, so that it lets go of its view while that still exists.
    if (mediator) {
      mediator->Dispose();
    }
    canvas->Destroy();
  }

  // Copies the whole window under the canvas, switches it to the page and binds the mediator to
  // the page's view. The fixture keeps one mediator, so a second Open in the same test would leave
  // the first without its Dispose.
  template <class Mediator, class View>
  Ref<View> Open(BossWindowState page) {
    const auto window =
        CopyOf(Templates::Get().Find<boss::BossWindow>(boss::BossWindow::WINDOW_ID), canvas.Get());
    window->GetBelow<boss::BossWindowStateController>()->SetCurrentState(page);
    const auto view = window->GetBelow<View>();
    mediator = given.Bind<Mediator>(*view);
    app.test.Advance(0.1);
    return view;
  }

  TestApp app;
  samples::PracticeGame practice;
  // Built from the practice game, so it has to stay declared after it.
  GivenBoss given{practice.game};
  Ref<SceneObject> canvas = SceneObject::New("Canvas");
  Ref<IViewMediator<>> mediator;
};

struct BossInvitesTest : BossPageTest {
  /// By their places from 0; a higher one has a lower level. Those up to 4 are known.
  void Invite(std::initializer_list<uint32_t> captains) {
    std::vector<Ref<boss::BossInviteData>> invites;
    for (const uint32_t captain : captains) {
      MercenaryInvitesEvt::Invite invite;
      // Ids are one more than places: place 0 is captain 1.
      invite.set_captain_id(captain + 1);
      invite.set_backtimer(60'000);
      invites.push_back(Make<boss::BossInviteData>(invite));
    }
    given.instance->Model()->SetMyInvites(invites);
    // The event carries no list, so the model has to be filled before it is raised. An empty list
    // is allowed and leaves nothing chosen.
    given.instance->Events()->CaptainInvitesChangedEvent();
    app.test.Advance(0.1);
  }
  /// Whoever asked: an answer about this captain's team comes.
  void TellTeam(uint32_t captain) {
    given.line->Answer<GetTeamInfoAns>([&](auto& answer) {
      *answer.mutable_team_info()->mutable_captain()->mutable_user_info() = given.Person(captain);
    });
  }
  static std::vector<std::string> Names(const boss::BossInvitesView& view) {
    std::vector<std::string> names;
    // Taken from the adapter and not from the model, so the names come in the order of the rows.
    for (const auto& row : view.ListAdapter().Data()) {
      names.push_back(row->Record->Captain->User()->Nick());
    }
    return names;
  }
  static std::string Chosen(const boss::BossInvitesView& view) {
    // Needs a chosen row; where none is expected, a test has to look at Selected itself.
    return view.ListAdapter().Selected()->Captain->User()->Nick();
  }
};

TEST_F(BossInvitesTest, KeepsTheChosenCaptain) {
  const auto view =
      Open<boss::BossAssistantViewMediator, boss::BossInvitesView>(BossWindowState::INVITES_STATE);
  EXPECT_EQ(view->StateController().CurrentState(), boss::WindowStates::EMPTY_STATE);
  // Places 1, 2 and 3 are Malgrim, Marisol and Old Bram. The lowest level stands first, so the
  // rows run 3, 2, 1, and the first of them is chosen without a click.
  Invite({1, 3, 2});
  EXPECT_THAT(Names(*view), testing::ElementsAre("Old Bram", "Marisol", "Malgrim"));
  EXPECT_EQ(Chosen(*view), "Old Bram");
  // The model keeps the order of arrival, so its first invitation is Malgrim's although his row is
  // the last.
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[0]);
  Invite({2, 1});
  EXPECT_EQ(Chosen(*view), "Malgrim") << "the same by another record";
  // Malgrim's invitation is gone, so the choice falls back to the first row, place 3.
  Invite({3, 2});
  EXPECT_EQ(Chosen(*view), "Old Bram");
  Invite({});
  EXPECT_FALSE(view->ListAdapter().Selected());
}

TEST_F(BossInvitesTest, SortsAnewOnceTheyAreKnown) {
  const auto view =
      Open<boss::BossAssistantViewMediator, boss::BossInvitesView>(BossWindowState::INVITES_STATE);
  // Places 8 and 10 are above 4, so the client has to ask who they are before it can sort them by
  // level.
  Invite({8, 10, 1});
  given.line->Answer<protocol::main::ProtoGetExtUsersInfoAns>([&](auto& answer) {
    for (const uint32_t captain : {8, 10}) {
      *answer.add_users()->mutable_user_info() = given.Person(captain);
    }
  });
  app.test.Advance(0.1);
  // The rows are now 10, 8, 1. Sorting moves Malgrim to the end, but the choice stays with him and
  // doesn't jump to the new first row.
  EXPECT_THAT(Names(*view), testing::ElementsAre("Sunniva", "Ignatia", "Malgrim"));
  EXPECT_EQ(Chosen(*view), "Malgrim") << "he was the first";
}

TEST_F(BossInvitesTest, ShowsNoOtherCaptainsTeam) {
  const auto view =
      Open<boss::BossAssistantViewMediator, boss::BossInvitesView>(BossWindowState::INVITES_STATE);
  const auto isSeen = [&] { return view->TeamView().GetObject().IsActiveSelf(); };
  // Place 2 has the lower level and is chosen first, so its team is the one to tell.
  Invite({1, 2});
  EXPECT_FALSE(isSeen());
  TellTeam(2);
  EXPECT_TRUE(isSeen());
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[0]);
  EXPECT_FALSE(isSeen()) << "else one joins another captain than one sees";
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[0]);
  // A copy of the latest request, made while captain 1 is chosen, to be answered once the choice
  // has moved on.
  const auto late = given.line->sent.back();
  view->ListAdapter().Select(given.instance->Model()->MyInvites()[1]);
  TellTeam(2);
  EXPECT_TRUE(isSeen());
  // Put back at the end of the line, so that the answer about captain 1 comes after the one about
  // captain 2. The page must then hide the team, not show it under the wrong captain.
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
  // After the first answer both buttons are dead: three clicks make one message. A new login
  // brings a second, the question about the team, and frees the buttons for a third.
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
  // Sends the same two captains with the hunt on or over and returns which rows can be pressed.
  const auto tell = [&](bool isAlive) {
    std::vector<Ref<boss::BossCaptainRatingData>> ratings;
    for (uint32_t i = 0; i < 2; ++i) {
      const auto record = std::make_shared<CaptainRating>();
      record->set_captain_id(given.Person(i + 1).user_id());
      record->set_place(i + 1);
      // As many teams as the index says: none for the first captain, one with id 7 for the second.
      // That is why just the second row opens once the hunt is over.
      const std::vector<uint64_t> teams(i, 7);
      ratings.push_back(
          Make<boss::BossCaptainRatingData>(Shared<CaptainRating>(record), teams, isAlive, false));
    }
    given.instance->Events()->RatingReceivedEvent(ratings);
    app.test.Advance(0.1);
    std::vector<bool> enabled;
    for (const auto& holder : view->ListAdapter().VisibleHolders()) {
      enabled.push_back(holder->Root().Get<Button>()->IsEnabled());
    }
    return enabled;
  };
  EXPECT_THAT(tell(true), testing::ElementsAre(false, false)) << "the hunt is on";
  EXPECT_THAT(tell(false), testing::ElementsAre(false, true));
}

/// The player's team has beaten the boss: four helpers, one of whom never came, and five rewards.
struct BossRewardingTest : BossPageTest {
  BossRewardingTest() {
    const auto args = Make<boss::BossRewardingWindowArgs>();
    args->BossInstance = given.instance;
    args->TeamIds = {5, 0};
    // Index 1 picks the team with id 0 out of the two.
    args->SelectedIndex = 1;
    window = app.PopupController().Show<boss::BossRewardingWindow>(args);
    TellTeam(5);
  }
  /// The window has asked for a team and its rewards; the player leads it.
  void TellTeam(uint32_t rewards) {
    // Both requests must be open already. The team is copied from the model, and the rewards get
    // the ids from 1 up to the given number.
    given.line->Answer<GetTeamInfoAns>([&](auto& answer) {
      *answer.mutable_team_info() = *given.instance->Model()->MyTeam()->RawTeamInfo();
    });
    given.line->Answer<GetTeamRewardsAns>([&](auto& answer) {
      for (uint32_t i = 1; i <= rewards; ++i) {
        answer.add_team_rewards()->set_reward_id(i);
      }
    });
    app.test.Advance(0.1);
  }
  /// 0 for an empty place.
  template <class Slot>
  static std::vector<uint32_t> Ids(const std::vector<Ref<Slot>>& slots) {
    std::vector<uint32_t> ids;
    for (const auto& slot : slots) {
      // Reward ids start at 1 here, which leaves 0 free for an empty place.
      ids.push_back(slot->BossRewardInfo() ? slot->BossRewardInfo()->reward_id() : 0);
    }
    return ids;
  }
  std::vector<uint32_t> OfHelpers() const { return Ids(window->AssistantsView().AssistantSlots()); }
  std::vector<uint32_t> OfCaptain() const { return Ids(window->CaptainView().CaptainSlots()); }
  void Tap(boss::AbstractBossRewardingSlotView& slot) {
    // A failed ASSERT leaves this helper and not the test, which goes on without the tap.
    ASSERT_TRUE(slot.Interactable());
    app.finger.Tap(*slot.GetObject().GetBelow<ComponentPointerClickHandler>());
  }

  Ref<boss::BossRewardingWindow> window;
};

TEST_F(BossRewardingTest, HandsOverOneRewardEach) {
  const auto helpers = window->AssistantsView().AssistantSlots();
  const auto rewards = window->CaptainView().CaptainSlots();
  EXPECT_FALSE(rewards[1]->Interactable()) << "first a helper";
  EXPECT_FALSE(helpers[4]->Interactable()) << "nobody's place";
  // A helper is chosen first, then a reward: id 2 moves from the captain's second place to the
  // third helper. That helper then can't be chosen again, and the next reward waits for another
  // helper.
  Tap(*helpers[2]);
  Tap(*rewards[1]);
  EXPECT_THAT(OfHelpers(), testing::ElementsAre(0, 0, 2, 0, 0));
  EXPECT_THAT(OfCaptain(), testing::ElementsAre(1, 0, 3, 4, 5));
  EXPECT_FALSE(helpers[2]->Interactable());
  EXPECT_FALSE(rewards[0]->Interactable());
  Tap(*helpers[0]);
  Tap(*helpers[0]);
  EXPECT_FALSE(rewards[0]->Interactable()) << "chosen and left again";
  window->ResetButton().ClickedEvent();
  EXPECT_THAT(OfHelpers(), testing::Each(0));
  EXPECT_THAT(OfCaptain(), testing::ElementsAre(1, 2, 3, 4, 5));
}

TEST_F(BossRewardingTest, SendsWhatIsSeenAndAsksAgain) {
  Tap(*window->AssistantsView().AssistantSlots()[1]);
  Tap(*window->CaptainView().CaptainSlots()[0]);
  app.finger.Tap(window->ApplyButton());
  app.test.Advance(0.5);
  const auto question = app.PopupController().GetLastWindow<DialogWindow>();
  // Presses the first button of the question by its callback, which needs the dialog to have
  // opened in the time before.
  question->WindowArgs()->Buttons.front().ButtonCallback(*question);
  EXPECT_FALSE(window->ApplyButton().GetObject().IsActiveSelf()) << "at once";
  DistributeRewardsCmd sent;
  ASSERT_TRUE(sent.ParseFromString(given.line->sent.back()->Payload));
  // Sorted by reward, so the order within the message doesn't matter.
  std::map<uint32_t, uint64_t> owners;
  for (const auto& reward : sent.user_rewards()) {
    owners[reward.boss_reward_id()] = reward.user_id();
  }
  using testing::Pair;
  // Reward 1 went to the second helper, whose id is 3; the four that were not handed out are sent
  // as the captain's own, id 1.
  EXPECT_THAT(owners, testing::ElementsAre(Pair(1, 3), Pair(2, 1), Pair(3, 1), Pair(4, 1), Pair(5, 1)));
  given.line->Answer<DefaultAns>([](auto& answer) { answer.set_error_code(DISTRIBUTE_REWARDS_ERROR); });
  // The refusal alone doesn't bring the button back here; the team and its rewards are told anew
  // first.
  TellTeam(5);
  EXPECT_TRUE(window->ApplyButton().GetObject().IsActiveSelf()) << "nothing was shared out";
}

TEST_F(BossRewardingTest, SharesNothingThatHasChangedBehindTheQuestion) {
  Tap(*window->AssistantsView().AssistantSlots()[1]);
  Tap(*window->CaptainView().CaptainSlots()[0]);
  app.finger.Tap(window->ApplyButton());
  app.test.Advance(0.5);
  const auto question = app.PopupController().GetLastWindow<DialogWindow>();
  // The line was lost: the team comes anew, and with it all is the captain's again.
  given.instance->Events()->LoggedInAgainEvent();
  TellTeam(5);
  // Counted after the new login, since that sends requests of its own. Agreeing to the outdated
  // question must add nothing to them.
  const size_t before = given.line->sent.size();
  question->WindowArgs()->Buttons.front().ButtonCallback(*question);
  EXPECT_EQ(given.line->sent.size(), before);
  EXPECT_TRUE(window->ApplyButton().GetObject().IsActiveSelf());
}

TEST_F(BossRewardingTest, SaysNotThatItHasSharedWhatIsGone) {
  InstanceState state;
  state.set_current_state(ENDED);
  // The instance has ended before the button is pressed. Agreeing must then leave the button in
  // place, as its vanishing would mean that the rewards were shared.
  given.instance->Model()->SetInstanceState(state);
  app.finger.Tap(window->ApplyButton());
  app.test.Advance(0.5);
  const auto question = app.PopupController().GetLastWindow<DialogWindow>();
  question->WindowArgs()->Buttons.front().ButtonCallback(*question);
  EXPECT_TRUE(window->ApplyButton().GetObject().IsActiveSelf());
}

TEST_F(BossRewardingTest, SharesByChanceAsFarAsItGoes) {
  window->RandomButton().ClickedEvent();
  auto ids = OfHelpers();
  // Looked at before sorting, which would move the 0 of the last, empty place to the front.
  EXPECT_EQ(ids.back(), 0u);
  std::ranges::sort(ids);
  // unique returns the surplus at the end, so size 0 means five different values. A second 0 would
  // count as a double too, so four places are filled.
  EXPECT_EQ(std::ranges::unique(ids).size(), 0u) << "no reward twice";
  EXPECT_THAT(OfCaptain(), testing::Each(0));
  window->NextButton().ClickedEvent();
  window->NextButton().ClickedEvent();
  TellTeam(2);
  window->RandomButton().ClickedEvent();
  // With two rewards for the team, chance may decide who gets 1 and 2, but three of the five
  // places stay empty.
  EXPECT_THAT(OfHelpers(), testing::UnorderedElementsAre(1, 2, 0, 0, 0));
}

}  // namespace
