/*
 * Checks how the client follows the colossus season: the countdown, the meaning of each battle,
 * seats in squads, renting a squad from the treasury and the flight to the axis isle. Schedules
 * are written as protobuf text and pushed by Tell, which returns once the client has raised its
 * event, so the model can be read right after it. The squad tests work through the visible texts
 * with a finger, and compare what is seen with the number of requests sent.
 */
#include <google/protobuf/text_format.h>

#include "clans/squads/SquadView.h"
#include "data/cost/Payer.h"
#include "engine/testing/Finger.h"
#include "framework/time/BackTime.h"
#include "practice/clans/Clan.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModColossus.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/managers/WorldManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::colossus;
using protocol::consts::COLOSSUS;
using State = ColossusBattleData::State;

namespace {

/// Lumi's clan holds the first colossus, and has one squad with two free places.
struct SeasonTest : WholeGame {
  // The season has to be running already, since the squad and flight tests push no schedule of
  // their own.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    manager = ::Game::Instance()->Get<WorldAxisManager>();
    clans = ::Game::Instance()->Get<ClansManager>();
    ASSERT_TRUE(manager->Model()->SeasonActive);
  }

  /// Once it has arrived.
  void Tell(const std::string& schedule) {
    // An ASSERT in a helper leaves just the helper; the calling test goes on after a schedule that
    // failed to parse or arrive.
    ProtoGetScheduleAns news;
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(schedule, &news));
    Subscriptions subscriptions;
    const auto heard = Make<Heard>();
    // Listening begins before the push, so the event can't slip by unheard.
    subscriptions.Listen(manager->Events(), &WorldAxisEvents::ScheduleChangedEvent, {heard, &Heard::Note});
    server.Push(COLOSSUS, SCHEDULE_CHANGED, news);
    ASSERT_TRUE(test.RunUntil([&] { return heard->count > 0; }));
    subscriptions.Clear();
  }
  void OpenSquads() {
    clans->ShowClanInfoWindow(clans->OwnClanId(), ClansManager::Tab::SQUAD);
    ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Join")); }));
  }

  // The subscription takes an object and one of its methods, so the counter lives in an object of
  // its own.
  class Heard final : public Object {
   public:
    void Note() { ++count; }
    int count = 0;
  };

  Ref<WorldAxisManager> manager;
  Ref<ClansManager> clans;
  Finger finger{test};
};

TEST_F(SeasonTest, TheSignOfItsStartTellsWhetherTheSeasonRuns) {
  // Times are in milliseconds from now, the countdown in seconds. Begun 10000 ago and lasting
  // 60000, a season has 50 seconds left; begun 70000 ago it is over by 10000, which shows as 0
  // though it still counts as active. A start at 30000 counts down the 30 seconds until then, and
  // without a start time the season is inactive.
  const struct {
    const char* season;
    bool isActive;
    float left;
  } cases[] = {
      {"season { start_time: -10000 duration: 60000 }", true, 50},
      {"season { start_time: -70000 duration: 60000 }", true, 0},
      {"season { start_time: 30000 duration: 60000 }", false, 30},
      {"season { duration: 60000 }", false, 0},
  };
  for (const auto& [season, isActive, left] : cases) {
    Tell(season);
    EXPECT_EQ(manager->Model()->SeasonActive, isActive) << season;
    // The countdown runs on while the news travels, hence the tolerance of one second.
    EXPECT_NEAR(manager->Model()->SeasonBacktime->Backtime(), left, 1) << season;
  }
  Tell("season { start_time: -10000 duration: 60000 }");
  Tell("");
  EXPECT_FALSE(manager->Model()->SeasonActive);
  EXPECT_GT(manager->Model()->SeasonBacktime->Backtime(), 40) << "the old countdown stays";
}

TEST_F(SeasonTest, WhatABattleMeansHangsOnWhoTakesPart) {
  // A reference into the model: the same four entries are read after each schedule, which updates
  // them in place.
  const auto& battles = manager->Model()->ColossusBattles;
  ASSERT_EQ(battles.size(), 4u);
  EXPECT_EQ(battles.front()->ColossusId(), 1u);
  const std::string season = "season { start_time: -10000 duration: 60000 }";
  const std::string own =
      "events { type_id: ONGOING_BATTLE duration: 9000 params: 1 clan_info { clan_id: 1001 } }";
  const std::string other =
      "events { type_id: ONGOING_BATTLE duration: 9000 params: 2 clan_info { clan_id: 1005 } }";
  // The number in params picks the colossus. Clan 1005 fights at the second while the own clan
  // fights at the first, so its battle is NEUTRAL; a scheduled attack alone gives the third no
  // known state.
  Tell(season + own + other + "events { type_id: SCHEDULE_ATTACK start_time: 5000 params: 3 }");
  EXPECT_EQ(battles[0]->ColossusState(), State::ALLY);
  EXPECT_EQ(battles[1]->ColossusState(), State::NEUTRAL);
  EXPECT_EQ(battles[2]->ColossusState(), State::UNKNOWN_STATE);
  EXPECT_EQ(manager->Model()->FindBattleOfClan(1005), battles[1]);

  // The battle of clan 1005 comes as before but without one of the own clan, and turns from
  // NEUTRAL to ENEMY. Colossus 77 doesn't exist and the last event names none; neither may add an
  // entry.
  Tell(season + other + "events { type_id: ONGOING_BATTLE params: 77 } events { type_id: ONGOING_BATTLE }");
  EXPECT_EQ(battles[1]->ColossusState(), State::ENEMY);
  EXPECT_EQ(battles[0]->ColossusState(), State::ALLY) << "nobody has told of it";
  EXPECT_EQ(battles.size(), 4u);
}

TEST_F(SeasonTest, ASeatIsTakenOnceAndKeptThoughTheAnswerIsLost) {
  OpenSquads();
  server.LoseAnswer(COLOSSUS, SWAP_PARTY_SLOT);
  finger.Tap("Join");
  finger.Tap("Join");
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Your squad: First squad")); }));
  EXPECT_EQ(Count(COLOSSUS, SWAP_PARTY_SLOT), 1);

  const auto own = World::Get().Root().AllBelow<MemberSlotView>();
  // A view may have no party slot behind it, so that is tested before MyDoll is read.
  const auto seat = std::ranges::find_if(
      own, [](const auto& slot) { return slot->PartySlot() && slot->PartySlot()->MyDoll; });
  ASSERT_NE(seat, own.end());
  (*seat)->CrossButtonClickedEvent(**seat);
  // Two places were free before he joined, so seeing 2 again means that his seat was given back.
  EXPECT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Free places: 2")); }));
}

TEST_F(SeasonTest, TheTreasuryRentsASquadOnlyIfItCanPay) {
  // Sets the amount on the server and returns whether the client came to show the same balance, so
  // the taps that follow are judged by the new amount.
  const auto setTreasury = [&](double crystals) {
    server.Do([&] {
      protocol::NullableResourceSet amounts = practice::AsNews({});
      amounts.set_money_game(crystals);
      practice::OwnClan(server)->treasury.Set(amounts);
    });
    return test.RunUntil([&] { return clans->Payer()->Balance(MoneyType::CRYSTALS) == crystals; });
  };
  OpenSquads();
  // One crystal short of the price of 500: the client must refuse by itself, without asking the
  // server.
  ASSERT_TRUE(setTreasury(499));
  finger.Tap("Rent");
  test.Advance(0.5);
  EXPECT_EQ(Count(COLOSSUS, BUY_PARTY), 0);
  // Closes the clan window and whatever the refusal has opened, so that OpenSquads starts afresh
  // with the new balance.
  IApp::Instance().PopupController().CloseAllForce();

  ASSERT_TRUE(setTreasury(900));
  OpenSquads();
  test.Advance(0.5);
  finger.Tap("Rent");
  test.Advance(0.5);
  finger.Tap("Rent");
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(Finger::FindText("Free places: 5")); }));
  EXPECT_EQ(Count(COLOSSUS, BUY_PARTY), 1);
  // 900 - 500 = 400, so the treasury was charged once despite two taps.
  EXPECT_TRUE(test.RunUntil([&] { return clans->Payer()->Balance(MoneyType::CRYSTALS) == 400; }));
}

TEST_F(SeasonTest, TheFlightToTheColossiOutlivesALostLine) {
  const auto sky = ::Game::Instance()->Get<WorldManager>();
  server.LoseAnswer(COLOSSUS, GET_COLOSSUS_INFO);
  sky->GoToAxisIsle();
  // Asks for both the kind of place and the isle being current, so the flight is over before the
  // isle is remembered.
  const auto isThere = [&] {
    return sky->Model()->CurrentLocationType() == protocol::consts::COLOSSUS_ISLE &&
           sky->Model()->CurrentIsle()->IsCurrentIsle();
  };
  ASSERT_TRUE(test.RunUntil(isThere));
  const auto isle = sky->Model()->CurrentIsle();
  sky->GoToAxisIsle();
  test.Advance(0.5);
  // A second flight to where he already is must keep the same isle object instead of building a
  // new one.
  EXPECT_EQ(sky->Model()->CurrentIsle(), isle);
  sky->GoHome();
  ASSERT_TRUE(test.RunUntil([&] { return sky->Model()->IsAtHome(); }));
  // The reference held here keeps the object readable after the game has let go of it.
  EXPECT_TRUE(isle->IsDisposed());
}

}  // namespace
