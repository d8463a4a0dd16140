/*
 * Checks that the rewards of a letter reach the player once, whether he takes them out or deletes
 * the letter with things still in it. The tests run the whole game but leave the windows aside:
 * they call the client's EventsService, wait for its token to complete and compare with the purse
 * and items that the practice server keeps. That server state is touched inside server.Do. Letters
 * share one drop, so asking for one letter's reward changes what lies there.
 */
#include "net/services/EventsService.h"
#include "net/services/ServiceFactory.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/player/Purse.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/session/WholeGame.h"

using namespace protocol::consts;
using practice::Place;
using practice::Reward;

namespace {

/// Things that were left in one letter stay out of the other, though both use the same drop.
TEST_F(WholeGame, EachLetterKeepsItsOwnThings) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  double before = 0;
  uint64_t last = 0;
  server.Do([&] {
    before = server.Remembered<practice::Purse>().Amounts().money_game();
    practice::Post(server, {.type = 3, .numbers = {1}, .rewards = {Reward(ARTIFACTS_REWARD, {21, 3})}});
    practice::Post(server,
                   {.type = 2,
                    .rewards = {Reward(STACKABLE_ARTIFACT_REWARD, {12, 4}), Reward(CRYSTALS_REWARD, {1250})},
                    .from = 11});
    // This is the id of the second letter; the first one is last - 1.
    last = server.Remembered<practice::Letters>().lastId;
  });
  const auto service = ServiceFactory::GetService<EventsService>();
  // Asks for the reward of a letter and returns the kinds of its artifacts. Amounts and crystals
  // don't show in it, so four pieces of kind 12 appear as a single 12.
  const auto kindsOf = [&](uint64_t letter) {
    const auto token = service->GetEventReward(letter);
    EXPECT_TRUE(test.RunUntil([&] { return token->Status() == OpTokenStatus::COMPLETE; }));
    std::vector<uint32_t> kinds;
    for (const auto& item : token->Result()->artifacts()) {
      kinds.push_back(item.artikul_id());
    }
    return kinds;
  };
  EXPECT_THAT(kindsOf(last - 1), testing::UnorderedElementsAre(21, 3));
  server.Do([&] {
    auto& items = server.Remembered<practice::Items>();
    // Moves out whichever thing lies first. That is why the later look into this letter expects
    // one thing but doesn't say which.
    items.Move(items.InDrop(protocol::main::EVENT_DROP).front()->info.art_id(), {Place::SLOT});
  });
  EXPECT_THAT(kindsOf(last), testing::ElementsAre(12));
  EXPECT_THAT(kindsOf(last), testing::ElementsAre(12)) << "paid once";
  EXPECT_EQ(kindsOf(last - 1).size(), 1u);
  double after = 0;
  server.Do([&] { after = server.Remembered<practice::Purse>().Amounts().money_game(); });
  // The reward of 1250 comes to 12.5 in the purse, and asking twice for the same letter pays it
  // once.
  EXPECT_DOUBLE_EQ(after, before + 12.5);
}

/// What he hasn't taken out of a letter is his all the same, and only once.
TEST_F(WholeGame, DeletedLettersHandOverWhatLiesInThem) {
  constexpr uint32_t SWORD = 21;
  constexpr uint32_t ROBE = 3;
  constexpr uint32_t FEATHER = 12;
  constexpr uint32_t PILE = 99;
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto service = ServiceFactory::GetService<EventsService>();
  const auto items = [&]() -> practice::Items& { return server.Remembered<practice::Items>(); };
  // Each letter made here holds one sword, one robe, four feathers and 12.5 crystals, which the
  // sums below are made of.
  const auto post = [&] {
    uint64_t id = 0;
    server.Do([&] {
      practice::Post(server, {.type = 3,
                              .numbers = {1},
                              .rewards = {Reward(ARTIFACTS_REWARD, {SWORD, ROBE}),
                                          Reward(STACKABLE_ARTIFACT_REWARD, {FEATHER, 4}),
                                          Reward(CRYSTALS_REWARD, {1250})}});
      id = server.Remembered<practice::Letters>().lastId;
    });
    return id;
  };
  const auto await = [&](const auto& token) {
    ASSERT_TRUE(test.RunUntil([&] { return token->Status() == OpTokenStatus::COMPLETE; }));
  };
  // Crystals, swords, robes, feathers.
  const auto owned = [&] {
    std::vector<double> all;
    server.Do([&] {
      all = {server.Remembered<practice::Purse>().Amounts().money_game(),
             static_cast<double>(items().Count(SWORD)), static_cast<double>(items().Count(ROBE)),
             static_cast<double>(items().Count(FEATHER))};
    });
    return all;
  };
  std::vector<double> wanted = owned();
  // Adds the expected gain to a running total and compares that with what the server holds, so
  // each call builds on the one before. When a test changes the items by other means, wanted has
  // to be read anew first.
  const auto expectMore = [&](std::vector<double> more) {
    std::ranges::transform(wanted, more, wanted.begin(), std::plus());
    EXPECT_EQ(owned(), wanted);
  };

  const uint64_t untouched = post();
  await(service->DeleteEvents({untouched}));
  expectMore({12.5, 1, 1, 4});
  // Deleting a letter that is gone still completes, but brings nothing.
  await(service->DeleteEvents({untouched}));
  expectMore({0, 0, 0, 0});

  const uint64_t opened = post();
  const uint64_t openedLast = post();
  for (const uint64_t id : {opened, openedLast}) {
    // Asking pays the crystals of each letter, and the first thing in its drop, the sword, is
    // moved out. Robes and feathers stay behind in both letters, also in the one whose things have
    // left the drop for those of the other, and come with the deletion: two robes and eight
    // feathers.
    await(service->GetEventReward(id));
    server.Do([&] {
      items().Move(items().InDrop(protocol::main::EVENT_DROP).front()->info.art_id(), {Place::SLOT});
    });
  }
  expectMore({25, 2, 0, 0});
  await(service->DeleteEvents({opened, openedLast}));
  expectMore({0, 0, 2, 8});

  // Only one more feather finds room, on a pile.
  server.Do([&] {
    // Give fails when nothing more fits, which ends the loop. Taking one feather back then leaves
    // room for exactly one.
    while (items().Give(FEATHER, PILE)) {
    }
    items().TakeKind(FEATHER, 1);
  });
  wanted = owned();
  await(service->DeleteEvents({post()}));
  // Of the letter just the crystals and one feather get through. Sword, robe and three feathers
  // find no room and stay in it.
  expectMore({12.5, 0, 0, 1});
  // With three piles gone there is room again. Deleting the same letter once more hands over the
  // rest, and the crystals aren't paid a second time.
  server.Do([&] { items().TakeKind(FEATHER, 3 * PILE); });
  wanted = owned();
  uint64_t last = 0;
  server.Do([&] { last = server.Remembered<practice::Letters>().lastId; });
  await(service->DeleteEvents({last}));
  expectMore({0, 1, 1, 3});
}

}  // namespace
