/*
 * Follows daily quests and goals from the player's counters to the reward. The Quests fixture has
 * no server: Begin() sets up model and controller and answers their first two requests, Count()
 * moves a counter, and the tests answer later requests by their place in line->sent. QuestsOfLumi
 * plays a whole game against the practice server instead, and checks that a reward is asked for
 * once even if the answer is lost or late.
 */
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "framework/app/IApp.h"
#include "liveops/quests/DailyQuestReadViewWindow.h"
#include "liveops/quests/DailyQuests.h"
#include "liveops/quests/DailyQuestsWindow.h"
#include "practice/World.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModDailyQuests.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"

using protocol::consts::DAILY_QUESTS;
using protocol::daily_quests::ProtoGetQuestsAns;
using protocol::daily_quests::ProtoGetQuestsCmd;
using protocol::daily_quests::TAKE_GOAL_REWARD;

namespace {

/// Quests without a server: the test says what there is, and how often the player has done what.
class Quests : public testing::Test {
 protected:
  // Uses the controller that Begin() makes, so each test has to call Begin(). The controller ends
  // while the game it works with is still set.
  ~Quests() override {
    controller->End();
    ::Game::SetInstance({});
  }

  /// The player begins with these; each is a quest's number.
  void Begin(const std::string& rows, const std::string& quests, const std::string& goals) {
    // The rows must be in before the model is made from them. The user shares the same dicts
    // object and was created while it was still empty.
    dicts->Change(rows);
    game->Add<IDictProvider>(dicts);
    model = Make<DailyQuestsModel>(game, user);
    controller = Make<DailyQuestsController>(model, events);
    // Sends the first two requests, number 0 for the quests and number 1 for the goals. Later ones
    // therefore start at 2.
    controller->Run();
    Answer(0, quests);
    Answer(1, goals);
  }
  // An empty text makes an answer without quests. at() throws if the client hasn't sent that
  // request.
  void Answer(size_t request, const std::string& quests) {
    const auto answer = std::make_shared<ProtoGetQuestsAns>();
    practice::ReadText(quests, "the answer", *answer);
    line->sent.at(request)->Execute(answer, 10);
  }
  // The value is the counter's new total and not an addition. The time that passes afterwards lets
  // the controller notice the change and send what it wants to ask.
  void Count(int32_t trigger, int64_t value) {
    const auto counter = std::make_shared<protocol::TriggerValue>();
    counter->set_trigger_id(trigger);
    counter->set_value(value);
    user->Triggers()->Update({counter});
    test.Advance(2);
  }

  // Members are initialised in this order, and it matters: services takes line, and user reads
  // dicts.
  TestEngine test;
  Ref<GivenDicts> dicts = Make<GivenDicts>("");
  Ref<SmallGame> game = SmallGame::Run();
  Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory services{line, Make<AppScope>()};
  Ref<UserData> user = UserData::Create(std::make_shared<protocol::UserInfo>(), *dicts);
  Ref<DailyQuestEvents> events = Make<DailyQuestEvents>();
  Ref<DailyQuestsModel> model;
  Ref<DailyQuestsController> controller;
};

TEST_F(Quests, AreDoneByThePlayersCounters) {
  Begin(
      "daily_quests { quest_id: 1 restrictions { trigger_id: 5 lower_bound: 10 } }"
      "daily_goals { quest_id: 1 restrictions { trigger_id: 5 lower_bound: 2 } restrictions { trigger_id: 6 "
      "lower_bound: 2 } }",
      "user_quests { quest_id: 1 backtimer: 90000 }", "user_quests { quest_id: 1 }");
  struct Case {
    int64_t value;
    float quest;
    bool isQuestDone;
    // The mean over both restrictions, not capped at 1: with the counter at 4 it is (4/2 + 0/2) /
    // 2 = 1, with 10 it is (10/2 + 0/2) / 2 = 2.5. So a goal can show 1 or more without being
    // completed.
    float goal;
  };
  // One that stays done shows how much more was done.
  const Case cases[] = {{0, 0, false, 0}, {4, 0.4f, false, 1}, {10, 1, true, 2.5f}, {12, 1.2f, true, 3}};
  const auto quest = model->GetQuest(1);
  const auto goal = model->GetGoal(1);
  for (const Case& each : cases) {
    Count(5, each.value);
    // Progress is the counter divided by the lower bound: 4 of 10 gives 0.4, and 12 of 10 gives
    // 1.2.
    EXPECT_FLOAT_EQ(quest->ApproximateProgress(), each.quest) << each.value;
    EXPECT_EQ(quest->IsCompleted, each.isQuestDone) << each.value;
    EXPECT_FLOAT_EQ(goal->ApproximateProgress(), each.goal) << each.value;
    EXPECT_FALSE(goal->IsCompleted) << "the other counter is missing";
  }
  // The quest is done and its reward not taken; the goal doesn't count, as it isn't completed.
  EXPECT_EQ(model->GetCompletedQuestsWithPendingRewardCount(), 1);
}

TEST_F(Quests, ComeAndGoWithTheirConditions) {
  Begin(
      "daily_quest_categories { category_id: 7 }"
      "daily_goals { quest_id: 1 category_id: 7 restrictions_to_show { trigger_id: 5 upper_bound: 3 } }"
      "daily_goals { quest_id: 2 category_id: 7 restrictions_to_show { trigger_id: 5 lower_bound: 2 } }"
      "daily_goals { quest_id: 3 category_id: 7 restrictions_to_show { trigger_id: 5 lower_bound: 2 } }",
      "", "user_quests { quest_id: 1 } user_quests { quest_id: 99 }");
  EXPECT_EQ(model->CurrentGoals().size(), 1u) << "the one that the static data lacks costs no other";
  EXPECT_THAT(test.log, testing::Contains(testing::Field(&Log::Entry::text,
                                                         testing::HasSubstr("NOT FOUND for QuestId: 99"))));
  // Two goals may be shown from 2 on, and a single request asks for both.
  Count(5, 2);
  ASSERT_EQ(line->sent.size(), 3u);
  Count(5, 3);
  EXPECT_EQ(line->sent.size(), 3u) << "nobody asks twice";
  Answer(2, "user_quests { quest_id: 2 } user_quests { quest_id: 3 }");
  // The answer named goals 2 and 3 only, so it adds to what is there. Goal 1 is still shown at 3,
  // as its upper bound is inclusive.
  EXPECT_EQ(model->GetQuestsByCategory(7, false).size(), 3u);
  EXPECT_EQ(model->GoalsCountDelta, 2);
  Count(5, 4);
  EXPECT_FALSE(model->GetGoal(1));
  // The delta tells the latest change and isn't summed up: it goes from 2 to -1, not to 1.
  EXPECT_EQ(model->GoalsCountDelta, -1);
}

/// The server may see it later than the client that the player meets the conditions.
TEST_F(Quests, AreAskedForAgainIfTheyDidntCome) {
  Begin("daily_goals { quest_id: 2 restrictions_to_show { trigger_id: 5 lower_bound: 2 } }", "", "");
  Count(5, 2);
  ASSERT_EQ(line->sent.size(), 3u);
  Answer(2, "");
  // Request 2 was answered, if with nothing, so the next change of the counter may ask again.
  // While an answer is still awaited, it may not.
  Count(5, 3);
  ASSERT_EQ(line->sent.size(), 4u);
  Answer(3, "user_quests { quest_id: 2 }");
  EXPECT_TRUE(model->GetGoal(2));
}

/// The day ends, though the line was lost meanwhile.
TEST_F(Quests, AreRenewedWhenTheDayIsOver) {
  Begin("daily_quests { quest_id: 1 } daily_quests { quest_id: 2 }",
        "user_quests { quest_id: 1 backtimer: 90000 reward_taken: true }"
        "user_quests { quest_id: 2 backtimer: 30000 }",
        "");
  model->CurrentQuest = model->GetQuest(1);
  // Timers are in milliseconds: the 30000 of quest 2 run out within these 32 seconds, the 90000 of
  // quest 1 don't. One that runs out is enough to ask anew.
  test.Advance(32);
  ASSERT_EQ(line->sent.size(), 3u);
  Answer(2, "user_quests { quest_id: 1 backtimer: 90000 }");
  // Unlike the goals that come during the day, this answer replaces the list: quest 2 isn't in it
  // and is gone.
  EXPECT_EQ(model->CurrentDailyQuests().size(), 1u);
  EXPECT_EQ(model->CurrentQuest, model->GetQuest(1)) << "whoever reads one sees today's";
}

/// Lumi, who has reached her third goal and looks at it.
class QuestsOfLumi : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    quests = As<DailyQuests>(::Game::Find<DailyQuestsManager>());
    ASSERT_TRUE(test.RunUntil([&] { return quests->Controller()->IsInit(); }));
    // The counter moves on the server, so the client has to hear of it before the goal is
    // completed here and the window can show it.
    server.Do([&] { practice::Count(server, 911, 3); });
    ASSERT_TRUE(test.RunFastUntil([&] { return quests->Model()->GetGoal(3)->IsCompleted; }));
    quests->ShowDailyQuestsWindow(7);
    test.Advance(0.5);
  }

  Ref<DailyQuests> quests;
};

TEST_F(QuestsOfLumi, KnowWhatWasTakenThoughTheAnswerWasLost) {
  server.LoseAnswer(DAILY_QUESTS, TAKE_GOAL_REWARD);
  quests->Controller()->TakeGoalReward(3);
  EXPECT_TRUE(test.RunFastUntil([&] { return quests->Model()->GetGoal(3)->RewardTaken(); }));
  // The reward isn't asked for a second time; the client finds out by other means that it was
  // taken.
  EXPECT_EQ(Count(DAILY_QUESTS, TAKE_GOAL_REWARD), 1);
  EXPECT_TRUE(Finger::FindText("2/3")) << "the open window knows it, too";
}

TEST_F(QuestsOfLumi, AreTakenOnceByWhoeverOpensThemAgainBeforeTheAnswer) {
  // The first request stays unanswered while the goal is opened and tapped again.
  server.SetFaults({.isHolding = true});
  for (int i = 0; i < 2; ++i) {
    quests->ShowDailyQuestInfoWindow(quests->Model()->GetGoal(3));
    test.Advance(1);
    Finger(test).Tap("Take");
    test.Advance(0.5);
    // Closing makes the second round start with a new window, so what keeps it from asking twice
    // can't be the state of the old one.
    IApp::Instance().PopupController().Close<DailyQuestReadViewWindow>(WindowCloseReason::unknown);
    test.Advance(1);
  }
  server.Release();
  EXPECT_TRUE(test.RunFastUntil([&] { return quests->Model()->GetGoal(3)->RewardTaken(); }));
  EXPECT_EQ(Count(DAILY_QUESTS, TAKE_GOAL_REWARD), 1);
}

}  // namespace
