/*
 * Checks timed game events from their clocks up to the controller. The first fixture stops time
 * and hands single events to the categories, which sort them and word the time that is left. The
 * second builds model and controller over dictionary rows; its tests then change rows or send
 * trigger values and look at what is marked, stored or announced. There the rows have to be set
 * before Run, because an event that is active at that moment isn't new, while one that starts
 * later is.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/io/Preferences.h"
#include "engine/testing/TestEngine.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "liveops/events/GdEventsController.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/login/ServerTimeManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"

using namespace liveevents;
using testing::ElementsAre;

namespace {

// A clock that stands at 1000 ms, with an offset of 100 ms. Time left is reckoned from 1000; the
// offset is the margin within which an event is said to start or end soon.
struct Times final : ICurrentTimeProvider, ITimeOffsetProvider {
  uint64_t GetUnixTimeMilliseconds() const override { return now; }
  int64_t Offset() const override { return 100; }
  uint64_t now = 1000;
};

struct EventTimes : testing::Test {
  // Makes an event of a single row. Rewards and user stay empty, since these tests ask for times
  // and order alone.
  Ref<GdEventData> Event(const std::string& row) {
    const auto dicts = GivenDicts::Read("game_events { " + row + " }");
    return Make<GdEventData>(PartOf(dicts, dicts->game_events(0)), Ref<RewardProvider>(), Ref<UserData>());
  }

  TestEngine test;
  const Times times;
  const TimerStrings strings{"Starts in", "Ends in", "Starts soon", "Ends soon"};
  const Ref<CurrentCategory> current = Make<CurrentCategory>("Now", times, times, strings);
  const Ref<UpcomingCategory> upcoming = Make<UpcomingCategory>("Soon", times, times, strings);
};

TEST_F(EventTimes, AreToldUntilItIsSoon) {
  // An end at 1101 leaves 101 ms, more than the offset, so the time is told; 1099 leaves 99, and
  // the title just says soon. At exactly 100 the time still counts but has no title. Dates gone by
  // give 0 seconds and not a negative number. The active flag decides whether start or end is
  // told: the first row starts at 2000 and yet tells its end.
  struct {
    const char* row;
    const char* title;
    bool isCounted;
    float seconds;
  } const CASES[] = {
      {"active: true start_date: 2000 expiration_date: 3000", "Ends in", true, 2},
      {"active: true start_date: 500 expiration_date: 1101", "Ends in", true, 0.101f},
      {"active: true start_date: 500 expiration_date: 1100", "", true, 0.1f},
      {"active: true start_date: 500 expiration_date: 1099", "Ends soon", false, 0.099f},
      {"active: true start_date: 500 expiration_date: 900", "Ends soon", false, 0},
      {"start_date: 1101 expiration_date: 9000", "Starts in", true, 0.101f},
      {"start_date: 1099 expiration_date: 9000", "Starts soon", false, 0.099f},
      // It should have begun, or is over.
      {"start_date: 500 expiration_date: 9000", "", true, 0},
      {"start_date: 500 expiration_date: 900", "", true, 0},
  };
  for (const auto& each : CASES) {
    const auto evt = Event(each.row);
    // The two branches are references to different classes, so one is cast to give the expression
    // a common type.
    const Ref<AbstractGdEventCatData> category =
        evt->IsActive() ? Ref<AbstractGdEventCatData>(current) : upcoming;
    ASSERT_TRUE(category->TryAdd(evt));
    EXPECT_EQ(category->GetBackTimeTitle(*evt, strings), each.title) << each.row;
    EXPECT_EQ(category->IsBackTimeAvail(*evt), each.isCounted) << each.row;
    EXPECT_NEAR(evt->BackTime->Backtime(), each.seconds, 0.001) << each.row;
  }
}

TEST_F(EventTimes, PutThemInOrder) {
  const auto idsOf = [](const AbstractGdEventCatData& category) {
    std::vector<uint32_t> ids;
    for (const auto& evt : category.Items()) {
      ids.push_back(evt->Id());
    }
    return ids;
  };
  for (const char* row :
       {"event_id: 1 start_date: 10", "event_id: 2 start_date: 30", "event_id: 3 start_date: 20"}) {
    current->TryAdd(Event(row));
  }
  // Among running events the latest start comes first: 30, 20, 10.
  EXPECT_THAT(idsOf(*current), ElementsAre(2, 3, 1));
  for (const char* row :
       {"event_id: 1 start_date: 10 sort_order: 1", "event_id: 2 start_date: 3000 sort_order: 2",
        "event_id: 3 start_date: 2000 sort_order: 2", "event_id: 4 start_date: 9000 sort_order: 1"}) {
    upcoming->TryAdd(Event(row));
  }
  // Upcoming events go by sort_order and then by the earlier start, so 4 leads, and 3, which
  // starts at 2000, comes before 2 at 3000. Event 1 should have begun at 10, before the clock's
  // 1000, and falls to the end in spite of its sort_order of 1.
  EXPECT_THAT(idsOf(*upcoming), ElementsAre(4, 3, 2, 1));
}

// Model and controller without windows, with a scripted connection in place of a server. Triggers
// come in through the user, events through the dictionary.
class LiveEvents : public testing::Test {
 protected:
  explicit LiveEvents(const std::string& rows = "") : dicts(Make<GivenDicts>(rows)) {
    game->Add<IDictProvider>(dicts);
    game->Add<ServerTimeManager>(Make<ServerTimeManager>(nullptr));
  }
  ~LiveEvents() override {
    // There is no controller if a test ended before Run. Otherwise it ends while the game instance
    // is still there.
    if (controller) {
      controller->End();
    }
    ::Game::SetInstance({});
  }

  // Builds a new model and controller over the same game and user. After End it serves as a
  // restart: what was new has to come back from the preferences.
  void Run() {
    model = Make<GdEventsModel>(game, user);
    controller = Make<GdEventsController>(model, Make<GdEventsEvents>());
    controller->Run();
  }
  // Hands the user a single trigger record and lets two seconds pass, so that what follows from it
  // has been told when this returns.
  void Count(int32_t trigger, int64_t value) {
    const auto record = std::make_shared<protocol::TriggerValue>();
    record->set_trigger_id(trigger);
    record->set_value(value);
    user->Triggers()->Update({record});
    test.Advance(2);
  }
  std::vector<uint32_t> NewOnes() const {
    std::vector<uint32_t> ids;
    for (const auto& evt : model->MainCategory()->Items()) {
      if (evt->IsNewestInMainCategory) {
        ids.push_back(evt->Id());
      }
    }
    return ids;
  }

  TestEngine test;
  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory services{line, Make<AppScope>()};
  // Members are built in the order in which they are declared, and making the user below reads
  // these rows.
  const Ref<GivenDicts> dicts;
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<UserData> user = UserData::Create(std::make_shared<protocol::UserInfo>(), *dicts);
  Ref<GdEventsModel> model;
  Ref<GdEventsController> controller;
};

TEST_F(LiveEvents, CountAMilestoneByItsCounters) {
  Count(1, 50);
  Count(2, 3);
  Count(3, 995);
  Count(4, 4);
  // Counters are cut off at their bounds before they are summed: 10 of 10 and 3 of 30 make 13 of
  // 40, or 32.5, shown as 32. Rounding never hides a beginning or promises an end: 995 of 1000
  // shows 99, and 4 of 1000 shows 1. Without a bound to reach the milestone is complete, and a
  // trigger without a value gives 0 and an unknown state.
  struct {
    const char* restrictions;
    float percentage;
    MilestoneProgressState state;
  } const CASES[] = {
      {"", 100, MilestoneProgressState::COMPLETE},
      {"restrictions { trigger_id: 1 }", 100, MilestoneProgressState::COMPLETE},
      // What is too much of one counts for no other.
      {"restrictions { trigger_id: 1 lower_bound: 10 } restrictions { trigger_id: 2 lower_bound: 30 }", 32,
       MilestoneProgressState::IN_PROGRESS},
      {"restrictions { trigger_id: 3 lower_bound: 1000 }", 99, MilestoneProgressState::IN_PROGRESS},
      {"restrictions { trigger_id: 4 lower_bound: 1000 }", 1, MilestoneProgressState::IN_PROGRESS},
      {"restrictions { trigger_id: 9 lower_bound: 1000 }", 0, MilestoneProgressState::UNKNOWN},
  };
  Run();
  uint32_t id = 0;
  for (const auto& each : CASES) {
    // A fresh id for each case keeps its event from being taken for that of an earlier one.
    const auto rows = GivenDicts::Read("game_events { event_id: " + std::to_string(++id) +
                                       " active: true milestones { " + each.restrictions + " } }");
    const auto evt = model->GetEvent(PartOf(rows, rows->game_events(0)));
    const auto& milestone = *evt->GetMilestones().front();
    EXPECT_EQ(evt->GetRoundedPercentage(*milestone.MilestoneDic()), each.percentage) << each.restrictions;
    EXPECT_EQ(evt->GetProgressState(milestone), each.state) << each.restrictions;
  }
}

TEST_F(LiveEvents, AreNewFromTheirStartUntilTheyAreOpened) {
  dicts->Change("game_events { event_id: 1 active: true } game_events { event_id: 2 }");
  Run();
  EXPECT_THAT(NewOnes(), ElementsAre()) << "it ran before";
  dicts->Change("game_events { event_id: 1 active: true } game_events { event_id: 2 active: true }");
  // Just event 2 goes from waiting to running while the model looks on.
  EXPECT_THAT(NewOnes(), ElementsAre(2));
  // The ids are kept as JSON in the preferences, which is how the mark outlives the model that set
  // it.
  EXPECT_EQ(Preferences::Get().GetText("gd_events_notviewed_ids"), R"({"Values":[2]})");

  controller->End();
  Run();
  EXPECT_THAT(NewOnes(), ElementsAre(2)) << "after a restart";
  // The last item is event 2. Making it the current one counts as opening it and clears both the
  // mark and the stored list.
  controller->SetCurrentEvent(model->MainCategory()->Items().back());
  EXPECT_THAT(NewOnes(), ElementsAre());
  EXPECT_EQ(Preferences::Get().GetText("gd_events_notviewed_ids"), R"({"Values":[]})");
}

// Writes all that it is told into one list, so a test can check the order across its handlers as
// well as the words.
struct Witness final : Object {
  void HandleCurrent(const Ref<GdEventData>& from, const Ref<GdEventData>& to) {
    // The window reads its title while it closes.
    told.push_back((from ? from->Title() : "none") + " > " + (to ? to->Title() : "none"));
  }
  void HandleRewards(const Ref<GdEventData>& evt) { told.push_back(evt->Title()); }
  void HandleCompleted(const GdEventsScope::CompletionsArgs& args) { told.push_back(args.Trigger->name()); }
  std::vector<std::string> told;
};

TEST_F(LiveEvents, CloseTheirWindowBeforeTheyGo) {
  dicts->Change(
      "game_events { event_id: 1 active: true messages { content_string_id: 166 message: 'Fair' } }"
      "game_events { event_id: 2 active: true }");
  Run();
  const auto fair = model->MainCategory()->Items().front();
  const auto witness = Make<Witness>();
  controller->SetCurrentEvent(fair);
  // Attached after the fair became the current event, so that change isn't in the list.
  controller->Events()->CurrentEventChangedEvent += {witness, &Witness::HandleCurrent};
  controller->Events()->CurrentEventRewardUpdatedEvent += {witness, &Witness::HandleRewards};
  // The answer is held back on the scripted line, so the request is still open when the row
  // disappears.
  controller->RequestRewards(fair);
  dicts->Change("game_events { event_id: 2 active: true }");
  // The fair can still tell its title while it is being replaced, so the handlers have to run
  // before the event is let go.
  EXPECT_THAT(witness->told, ElementsAre("Fair > none"));
  EXPECT_EQ(model->MainCategory()->Items().size(), 1u);
  // What it would have paid comes too late.
  line->Answer<protocol::main::ProtoGetGameEventRewardsInfoAns>([](auto& answer) { answer.add_rewards(); });
  // The answer belongs to an event that is gone, so the handler for rewards isn't called and the
  // list keeps its one entry.
  EXPECT_EQ(witness->told.size(), 1u);
}

TEST_F(LiveEvents, TellOnceWhatIsComplete) {
  dicts->Change(
      "triggers { trigger_id: 5 type_id: 152 name: 'all' } triggers { trigger_id: 6 type_id: 153 name: 'one' "
      "}"
      "triggers { trigger_id: 7 type_id: 1 name: 'none' }");
  Run();
  const auto witness = Make<Witness>();
  bus->GdEventsScope->CompleteEvent += {witness, &Witness::HandleCompleted};
  bus->GdEventsScope->MilestoneCompleteEvent += {witness, &Witness::HandleCompleted};
  // Trigger 6 is told at 1 and not again at 2. Trigger 7 differs in type and isn't told at all.
  // Both handlers write into the same list, so it shows the order but not which of the two events
  // on the bus brought a name.
  Count(6, 1);
  Count(7, 1);
  Count(6, 2);
  Count(5, 1);
  EXPECT_THAT(witness->told, ElementsAre("one", "all"));
}

TEST_F(LiveEvents, LeaveOutWhatHasNoRow) {
  dicts->Change(
      "game_events { event_id: 1 active: true milestones { monsters: [7, 8] medals: 9 gifts: [1, 2, 3]"
      "  collections { collection_id: 5 rank: 1 } activities { activity_id: 1 } activities { activity_id: 2 "
      "} } }"
      "monsters { monster_id: 8 } activity_types { type_id: 1 } game_activities { activity_id: 2 type_id: 1 }"
      "social_gifts { gift_id: 1 enabled: true } social_gifts { gift_id: 2 }");
  Run();
  const auto& milestone = model->MainCategory()->Items().front()->GetMilestones().front();
  // Of monsters 7 and 8 only the second has a row. Where no row is found at all, as for the medals
  // and the collection, or nothing is named, as for the artikuls, the whole group is missing
  // instead of empty.
  EXPECT_EQ(milestone->TryGetMonster(*dicts)->Items.size(), 1u);
  EXPECT_FALSE(milestone->TryGetMedals(*dicts));
  EXPECT_FALSE(milestone->TryGetCollections(*dicts));
  EXPECT_FALSE(milestone->TryGetArtikuls(*dicts));
  // Activity 1 has no row and drops out; activity 2 has one, and its type has one too.
  EXPECT_EQ(milestone->GetActivities(*dicts).at(0)->Items.size(), 1u);
  // Gifts that can't be sent are a secret.
  const auto gifts = milestone->TryGetGifts(*dicts, model->DefaultGiftData());
  // Gifts keep their three places. Gift 1 is enabled and shows itself; gift 2 isn't enabled and
  // gift 3 has no row, so the default gift stands in for both.
  EXPECT_EQ(gifts->Items.at(0)->gift_id(), 1u);
  EXPECT_EQ(gifts->Items.at(1), model->DefaultGiftData());
  EXPECT_EQ(gifts->Items.at(2), model->DefaultGiftData());
}

}  // namespace
