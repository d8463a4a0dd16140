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
    last = server.Remembered<practice::Letters>().lastId;
  });
  const auto service = ServiceFactory::GetService<EventsService>();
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
    items.Move(items.InDrop(protocol::main::EVENT_DROP).front()->info.art_id(), {Place::SLOT});
  });
  EXPECT_THAT(kindsOf(last), testing::ElementsAre(12));
  EXPECT_THAT(kindsOf(last), testing::ElementsAre(12)) << "paid once";
  EXPECT_EQ(kindsOf(last - 1).size(), 1u);
  double after = 0;
  server.Do([&] { after = server.Remembered<practice::Purse>().Amounts().money_game(); });
  EXPECT_DOUBLE_EQ(after, before + 12.5);
}

}  // namespace
