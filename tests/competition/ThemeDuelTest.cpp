/*
 * Checks theme duels on two levels. The state tests use the model alone, with a small dictionary
 * and a list that records the events it raises, so they can tell exactly what was announced and
 * what was kept quiet. The other tests run in a started game and cover the rating, the state
 * controller, a shop and duel entry whose time has run out, and a whole duel. There the server's
 * messages are pushed or replaced, and what the client sent is counted.
 */
#include "competition/themeduel/ThemeDuels.h"
#include "competition/themeduel/ThemeDuelWindow.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/EventBus.h"
#include "items/menu/ItemMenu.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModRating.pb.h"
#include "protocol/ModThemeDuel.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/protocol/Read.h"
#include "tests/session/WholeGame.h"

using namespace protocol::themeduel;
using protocol::consts::THEMEDUEL;
using testing::ElementsAre;

namespace {

struct ThemeDuelStateTest : testing::Test {
  TestEngine test;
  // The entry counts for level 10 are out of order on purpose, so the price can't be found by
  // position. Event 2 has no prices at all.
  Ref<GivenDicts> dicts = Make<GivenDicts>(R"(
    theme_duel_event {
      id: 1
      prices { user_level: 20 entry_count: 1 price { energy: 200 } }
      prices { user_level: 10 entry_count: 5 price { energy: 105 } }
      prices { user_level: 10 entry_count: 2 price { energy: 102 } }
      prices { user_level: 10 entry_count: 3 price { energy: 103 } }
    }
    theme_duel_event { id: 2 })");
  Ref<ThemeDuelStateEvents> events = Make<ThemeDuelStateEvents>();
  std::vector<std::string> told;

  // Both kinds of event go into one list, which keeps their order as well: "event 1" before "0"
  // means that the event was told before its balance.
  void SetUp() override {
    events->CurrentThemeDuelChanged += [this](const Row<protocol::dic::ThemeDuelDic>& event) {
      told.push_back(event ? "event " + std::to_string(event->id()) : "none");
    };
    events->EventBalanceChanged += [this](int64_t points) { told.push_back(std::to_string(points)); };
  }
  Ref<ThemeDuelStateModel> MakeModel(int level = 1) {
    const auto user = Read<protocol::UserInfo>("user_id: 1 level: " + std::to_string(level));
    return Make<ThemeDuelStateModel>(UserData::Create(user, *dicts), dicts);
  }
  // Forgets what was told earlier, so the result holds only what this message caused. The message
  // lives just until the call is over.
  std::vector<std::string> Apply(ThemeDuelStateModel& model, const std::string& info) {
    told.clear();
    model.SetCurrentThemeDuel(Read<ThemeduelEventInfo>(info).get(), *events);
    return told;
  }
};

TEST_F(ThemeDuelStateTest, TheNextEntryCostsWhatLevelAndEntriesSay) {
  // The next entry is the number of entries plus one, and the row with the highest count not above
  // it applies. At level 15, 3 entries make the next one the 4th, which still costs 103; with 4
  // entries the 5th costs 105. Levels work alike: 19 uses the rows for 10, and 25 those for 20.
  // What lies below the lowest row gets that row, as level 5 with its first entry does: 102.
  const struct {
    int level;
    int entries;
    int energy;
  } cases[] = {{5, 0, 102},  {10, 1, 102},  {15, 2, 103}, {15, 3, 103},
               {15, 4, 105}, {19, 10, 105}, {20, 0, 200}, {25, 7, 200}};
  for (const auto& [level, entries, energy] : cases) {
    const auto model = MakeModel(level);
    EXPECT_FALSE(model->Price());
    Apply(*model, "current_id: 1 event_backtimer: 9000");
    model->SetEventEntryAttempt(entries, *events);
    EXPECT_EQ(model->Price()->energy(), energy) << "level " << level << ", " << entries << " entries";
    Apply(*model, "current_id: 2 event_backtimer: 9000");
    // The price of the event before must not linger.
    EXPECT_FALSE(model->Price()) << "it has no prices";
  }
}

TEST_F(ThemeDuelStateTest, OnlyWhatIsNewIsTold) {
  const auto model = MakeModel();
  EXPECT_THAT(Apply(*model, "current_id: 1 duel_backtimer: 5000 event_backtimer: 9000"),
              ElementsAre("event 1", "0"));
  // A balance other than 0 shows below whether the same message, told again, would reset it.
  model->SetEventBalance(40, *events);
  const auto duels = model->DuelBackTime();
  EXPECT_THAT(Apply(*model, "current_id: 1 duel_backtimer: 5000 event_backtimer: 8000"), ElementsAre());
  // Compares the timer objects: a repeated duel time must not replace the running one, even though
  // the event time differs.
  EXPECT_EQ(model->DuelBackTime(), duels) << "what was told again goes on";
  EXPECT_EQ(model->EventBalance(), 40);
  // Another event starts with a balance of 0, and this is told along with it.
  EXPECT_THAT(Apply(*model, "current_id: 2 event_backtimer: 9000"), ElementsAre("event 2", "0"));
  // Three ways to end an event: no id at all, an id without a time, and an id that the dictionary
  // doesn't know. Each is told once, without a balance.
  for (const char* end : {"", "current_id: 2", "current_id: 3 event_backtimer: 9000"}) {
    EXPECT_THAT(Apply(*model, end), ElementsAre("none")) << end;
    EXPECT_FALSE(model->HasCurrentThemeDuel());
    // Starts the event again, so that the next way has something to end.
    Apply(*model, "current_id: 2 event_backtimer: 9000");
  }
}

TEST_F(ThemeDuelStateTest, AnEventThatHasRunOutHereMayGoOn) {
  const auto model = MakeModel();
  Apply(*model, "current_id: 1 event_backtimer: 1000");
  model->SetEventBalance(40, *events);
  // Two seconds outlast the timer of 1000, and the event ends here without a word from the server.
  test.Advance(2);
  EXPECT_FALSE(model->HasCurrentThemeDuel());
  // The same event coming back is told again, but unlike a new one it keeps its balance of 40, so
  // no "0" follows.
  EXPECT_THAT(Apply(*model, "current_id: 1 event_backtimer: 3000"), ElementsAre("event 1"));
  EXPECT_EQ(model->EventBalance(), 40);
}

struct ThemeDuelTest : WholeGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    duels = ::Game::Instance()->Get<ThemeDuels>();
  }

  Ref<ThemeDuels> duels;
  Finger finger{test};
};

TEST_F(ThemeDuelTest, WhoHasNoPointsHasARowWithoutPlace) {
  using namespace protocol::rating;
  const auto event = duels->CurrentThemeDuel();
  const auto model = Make<ThemeDuelRatingModel>(duels->Model()->User(), event);
  // The own place is one more than the number of listed users with a higher rating. With 40 nobody
  // is higher, which shares place 1; with 30 one user is; with 3 both are. No rating gives place
  // 0, but the row itself exists.
  for (const auto& [own, place] : {std::pair("rating { rating_value: 40 }", 1),
                                   {"rating { rating_value: 30 }", 2},
                                   {"rating { rating_value: 3 }", 3},
                                   {"rating { }", 0},
                                   {"", 0}}) {
    const RatingRequestDto today{.Type = model->ThemeRatingType(), .Period = TODAY};
    model->PopulateThemeUsers(*Read<ProtoGetUserTDRatingAns>(own), Read<ProtoGetAllUsersTDRatingAns>(R"(
                                ratings { user_info { user_id: 20 } rating_value: 40 }
                                ratings { user_info { user_id: 21 } }
                                ratings { user_info { user_id: 22 } rating_value: 25 })"),
                              today);
    const auto& list = *model->Users().Find(today.Type, TODAY);
    // User 21 has no rating and is left out, so user 22 moves up to place 2.
    ASSERT_EQ(list.Rows.size(), 2);
    EXPECT_EQ(list.Rows[1]->Place, 2);
    EXPECT_EQ(list.Own->Place, place) << own;
  }
}

TEST_F(ThemeDuelTest, PointsCountAlsoWhileOnlyTheDuelsHaveATime) {
  // The event itself is given no time, only its duels. That has to be enough for the balance and
  // the entries to be taken over.
  server.OnForNow(THEMEDUEL, GET_EVENT_STATE, R"(
    event_info { current_id: 1 duel_backtimer: 60000 } user_info { event_balance: 40 battle_entry_attempt: 2 })");
  const auto controller = Make<ThemeDuelStateController>(duels->Model(), Make<ThemeDuelStateEvents>());
  controller->Run();
  EXPECT_TRUE(test.RunUntil([&] { return duels->Model()->EventBalance() == 40; }));
  EXPECT_EQ(duels->Model()->EventEntryAttempt(), 2);
  controller->Stop();
  controller->Dispose();
}

TEST_F(ThemeDuelTest, NothingIsPaidForOnceTheTimeHasRunOut) {
  const auto& popups = IApp::Instance().PopupController();
  const auto isOver = [&] { return static_cast<bool>(Finger::FindText("The contest is over")); };
  duels->ShowWindow(ThemeDuelTargets::Shop, WindowOpenReasonSource::DefaultSource);
  const auto shop = popups.GetLastWindow<ThemeDuelWindow>()->GetBelow<EventShopView>();
  ASSERT_TRUE(test.RunUntil([&] { return !shop->GetObject().AllBelow<EventShopItemView>().empty(); }));
  // The server hasn't said so yet.
  duels->Model()->EventBackTime()->SetBacktime(0);
  EventShopItemView& card = *shop->GetObject().AllBelow<EventShopItemView>().front();
  // Presses the buy action as the item's menu would, which leads through the check of the time.
  ItemMenu::GetElements({{protocol::dic::ArtikulMenuActionDic::BUY_ACTION}}, card).front()->Press(card);
  ASSERT_TRUE(test.RunUntil(isOver));
  // The server's own news comes after the player was told already, so it must not bring up a
  // second message.
  server.Push(THEMEDUEL, STATE_CHANGED_EVENT, ProtoThemeDuelStateChangedEvt());
  test.Advance(0.5);
  finger.Tap("OK");
  EXPECT_TRUE(test.RunUntil([&] { return !popups.HasOpenWindow<ThemeDuelWindow>(); }));
  EXPECT_FALSE(isOver()) << "told once";
  // The purchase was stopped on this side: the server never got a request.
  EXPECT_EQ(Count(THEMEDUEL, BUY_EVENT_SHOP_ITEM), 0);

  // Entering a duel checks the time as well and shows the same message instead of asking to join.
  duels->EnterDuel();
  EXPECT_TRUE(test.RunUntil(isOver));
  EXPECT_EQ(Count(protocol::consts::STONE_GAME, protocol::combat::PUT_JOIN_REQUEST), 0);
}

TEST_F(ThemeDuelTest, ADuelTellsWhatItHasBrought) {
  using namespace protocol::combat;
  const auto& scope = EventBus::Instance().ThemeDuelScope;
  uint64_t opponent = 0;
  std::optional<ThemeDuelScope::BattleFinishedArgs> finished;
  scope->BattleBeginEvent += Callback<void(const ThemeDuelScope::BattleBeginEventArgs&)>(
      [&](const auto& args) { opponent = args.OpponentId; });
  scope->BattleFinishedEvent +=
      Callback<void(const ThemeDuelScope::BattleFinishedArgs&)>([&](const auto& args) { finished = args; });
  duels->EnterDuel();
  // The opponent's id is known only from the event that begins the battle, and the final message
  // below needs it.
  ASSERT_TRUE(test.RunUntil([&] { return opponent != 0; }));
  // These are totals, not gains. From 0 they rise by 3, by nothing, by 4 and by 3, so the repeated
  // 3 must not count as a combination.
  for (const char* score : {"user_id: 1 event_score: 3", "user_id: 1 event_score: 3",
                            "user_id: 1 event_score: 7", "user_id: 1 event_score: 10"}) {
    server.Push(protocol::consts::STONE_GAME, THEME_SCORE_CHANGED, *Read<ProtoThemeScoreChangedEvt>(score));
  }
  // Sent before the end of the combat, so that the report of the finished battle can already
  // contain the new balance.
  server.Push(THEMEDUEL, BALANCE_CHANGED_EVENT, *Read<ProtoUserScoreChangedEvt>("event_balance: 10"));
  server.Push(
      protocol::consts::STONE_GAME, COMBAT_COMPLETE,
      *Read<ProtoCombatCompleteEvt>("my_id: 1 is_win: true opponent_id: " + std::to_string(opponent)));
  ASSERT_TRUE(test.RunUntil([&] { return finished.has_value(); }));
  EXPECT_EQ(finished->Amount, 10);
  EXPECT_EQ(finished->Balance, 10);
  // Pairs of gain and how often it came: 3 points twice, 4 points once.
  EXPECT_THAT(finished->Combinations, ElementsAre(std::pair(3, 2), std::pair(4, 1)));
  EXPECT_EQ(finished->WinnerId, 1);
}

}  // namespace
