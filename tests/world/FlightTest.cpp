/*
 * Follows the player's flights between isles in a whole game. The tests start flights through the
 * WorldManager, collect the start and end events, and compare them with the model and with the
 * location reports that reach the server. They cover a flight replaced by another, a lost
 * connection, repeated visits and travel without animations.
 */
#include "data/player/UserSettings.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModLocation.pb.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "tests/session/WholeGame.h"

namespace {

using world::WorldMovementTypes;

class FlightTest : public WholeGame {
 protected:
  // Counts the reports since the start of the test. The arrival at home after the login is already
  // one of them.
  int Reports() const { return Count(protocol::consts::LOCATION, protocol::location::CHANGE_LOCATION); }
};

TEST_F(FlightTest, TheSkyAndTheServerFollowThePlayer) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto world = ::Game::Instance()->Get<WorldManager>();
  ASSERT_TRUE(test.RunFastUntil([&] { return !world->Model()->IsMovingOnWorldLevel; }));
  EXPECT_TRUE(world->Model()->CurrentIsle()->IsCurrentIsle());
  EXPECT_EQ(Reports(), 1);

  std::vector<WorldMovementTypes> begun;
  std::vector<WorldMovementTypes> ended;
  world->WorldEngineEvents()->MoveStartEvent += [&](WorldMovementTypes type) { begun.push_back(type); };
  world->WorldEngineEvents()->MoveCompleteEvent += [&](WorldMovementTypes type) { ended.push_back(type); };
  world->GoToUserIsleById(11);
  // A tenth of a second is too short to arrive, so GoHome below meets a flight that is still going
  // on.
  test.Advance(0.1);
  EXPECT_TRUE(world->Model()->IsMovingOnWorldLevel);
  // Another flight takes the place of the first.
  world->GoHome();
  ASSERT_TRUE(test.RunUntil([&] { return begun.size() == 2; }));
  ASSERT_TRUE(
      test.RunFastUntil([&] { return world->Model()->IsAtHome() && !world->Model()->IsMovingOnWorldLevel; }));
  // Home was still in sight.
  EXPECT_THAT(begun, testing::ElementsAre(WorldMovementTypes::TO_ISLE_NEXT_VISIBLE,
                                          WorldMovementTypes::TO_ISLE_NEXT_VISIBLE));
  // The replaced flight ends properly as well. Whoever waits for the end of a movement gets one
  // for each start.
  EXPECT_EQ(ended, begun);
  // One report from the login and one for each of the two flights make three.
  EXPECT_TRUE(test.RunUntil([&] { return Reports() == 3; }));

  // After a lost connection the server has to be told the place again, although the player hasn't
  // moved. That is the fourth report.
  server.Cut();
  EXPECT_TRUE(test.RunUntil([&] { return Reports() == 4; })) << "he is where he was";
}

TEST_F(FlightTest, AClansIsleThatIsEnteredAgainKeepsItsNeighbour) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto world = ::Game::Instance()->Get<WorldManager>();
  // A reference to the heap's own list, so the size below is the current one after each visit.
  const auto& isles = world->Model()->ClanIsleHeap->List;
  int entered = 0;
  world->Events()->CurrentIsleChangedEvent += [&](uint64_t) { ++entered; };
  for (int time = 1; time <= 2; ++time) {
    world->GoToClanIsleById(1001);
    // The number of isle changes tells the visits apart. The second time the player enters an isle
    // he is already on, and the event has to come nevertheless.
    ASSERT_TRUE(test.RunFastUntil([&] { return entered == time && !world->Model()->IsMovingOnWorldLevel; }));
    // Entering again must neither drop the neighbour nor add the same isle twice.
    EXPECT_EQ(isles.size(), 2u);
  }
}

TEST_F(FlightTest, WithoutAnimationsEachIsleIsReachedOnce) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto world = ::Game::Instance()->Get<WorldManager>();
  // The first flight after the login ends before the setting is changed and before the listener is
  // added, so it isn't among those counted.
  ASSERT_TRUE(test.RunFastUntil([&] { return !world->Model()->IsMovingOnWorldLevel; }));
  ::Game::Find<IUserSettings>()->Settings()->WorldMovementAnimationsEnabled = false;
  std::vector<WorldMovementTypes> begun;
  world->WorldEngineEvents()->MoveStartEvent += [&](WorldMovementTypes type) { begun.push_back(type); };
  const auto isAt = [&](protocol::consts::LocationTypes type) {
    return test.RunUntil([&] { return world->Model()->CurrentLocationType() == type; });
  };
  world->GoToAxisIsle();
  ASSERT_TRUE(isAt(protocol::consts::COLOSSUS_ISLE));
  world->GoHome();
  ASSERT_TRUE(isAt(protocol::consts::USER_ISLE));
  EXPECT_THAT(begun, testing::Each(WorldMovementTypes::TO_ISLE_AFTER_LEVEL_CHANGES));
  // The check of the types would also pass for an empty list. The size proves that each of the two
  // journeys started a movement, and just one.
  EXPECT_EQ(begun.size(), 2u);
}

}  // namespace
