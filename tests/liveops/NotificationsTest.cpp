/*
 * Checks which reminders are switched on and when the device has them scheduled. The first test
 * builds the model alone from a few rows. The others play a whole game: they change energy or
 * quest counters on the practice server, run the client until the news has got through, and ask
 * the device's notifications what is due. The last one loses an answer and counts the requests.
 */
#include "engine/device/Notifications.h"
#include "engine/testing/Finger.h"
#include "liveops/notifications/GameNotificationsManager.h"
#include "player/menu/MenuWindow.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModNotifier.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/session/WholeGame.h"

using namespace notifications;
using namespace protocol::notifier;
using protocol::consts::NOTIFIER;

namespace {

TEST(GameNotificationsModel, KnowsEachReminderByItsFirstGroup) {
  TestEngine test;
  // Notification 10 stands in group 1, which is off by default, and in group 2, which is on. Group
  // 2 sorts first, yet group 1 decides.
  const auto model = Make<GameNotificationsModel>(
      Ref<UserData>(),
      GivenDicts::Read(
          "notifications_categories { category_id: 1 sort_order: 2 }"
          "notifications_categories { category_id: 2 sort_order: 1 }"
          "notifications_groups { group_id: 1 category_id: 1 sort_order: 2 notifications: 10 }"
          "notifications_groups { group_id: 2 category_id: 1 sort_order: 1 default_setting: true "
          "notifications: 10 notifications: 11 }"
          "notifications_groups { group_id: 3 category_id: 9 default_setting: true notifications: 12 }"));
  const auto& categories = model->NotificationCategories();
  ASSERT_EQ(categories.size(), 2u);
  // Categories are ordered by sort_order and not by number, so category 2 comes first, and it is
  // listed though it has no groups.
  EXPECT_TRUE(categories[0]->Groups.empty());
  EXPECT_EQ(categories[1]->Groups.at(0)->GroupId(), 2u);
  EXPECT_FALSE(model->IsNotificationEnabled(10));
  EXPECT_TRUE(model->IsNotificationEnabled(11));
  EXPECT_TRUE(model->IsNotificationEnabled(12)) << "its group has no category";
  // Asked for by itself, the group without a category is off, while its notification above is on.
  EXPECT_FALSE(model->IsGroupEnabled(3));
  // A notification that is in no group is off.
  EXPECT_FALSE(model->IsNotificationEnabled(13));
  EXPECT_EQ(model->AllGroupIds().size(), 3u);
}

class Reminders : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
  // The tests use ENERGY_REGEN both here and in IsDue(), so that group and its notification share
  // one number.
  static Ref<NotificationGroupData> Group(uint32_t id) {
    return ::Game::Find<GameNotificationsManager>()->Model()->GetGroup(id);
  }
  static bool IsDue(int32_t id) { return Notifications::Get().IsScheduled(id); }
};

TEST_F(Reminders, FollowWhatTheyTellAndTheSwitch) {
  // Protobuf gives each field its own setter, so the loop runs over pointers to them. Energy alone
  // gets an amount; the four others are set to -1.
  const auto setEnergy = [&](double energy) {
    protocol::NullableResourceSet change;
    for (const auto set :
         {&protocol::NullableResourceSet::set_money_game, &protocol::NullableResourceSet::set_money_real,
          &protocol::NullableResourceSet::set_new_resource,
          &protocol::NullableResourceSet::set_colossus_fragments}) {
      (change.*set)(-1);
    }
    change.set_energy(energy);
    server.Do([&] { server.Remembered<practice::Purse>().Set(change); });
  };
  setEnergy(3);
  EXPECT_TRUE(test.RunFastUntil([] { return IsDue(ENERGY_REGEN); }));
  Group(ENERGY_REGEN)->SetIsGroupEnabled(false);
  // Nothing runs between the switch and this check: the reminder must be cancelled, and below
  // scheduled again, at once.
  EXPECT_FALSE(IsDue(ENERGY_REGEN));
  Group(ENERGY_REGEN)->SetIsGroupEnabled(true);
  EXPECT_TRUE(IsDue(ENERGY_REGEN));
  setEnergy(10000);
  EXPECT_TRUE(test.RunFastUntil([] { return !IsDue(ENERGY_REGEN); }));
  EXPECT_TRUE(IsDue(1'000'001)) << "the call to come back";
  EXPECT_FALSE(IsDue(DAILY_BONUS)) << "nobody is reminded of what he hasn't begun";
  server.Do([&] {
    // One quest is begun, another one done.
    practice::Count(server, 902, 1);
    practice::Count(server, 901, 1);
  });
  EXPECT_TRUE(test.RunFastUntil([] { return IsDue(DAILY_BONUS); }));
  // Now 902 is counted on as well, and with no quest left half-way the reminder goes.
  server.Do([&] { practice::Count(server, 902, 2); });
  EXPECT_TRUE(test.RunFastUntil([] { return !IsDue(DAILY_BONUS); }));
}

TEST_F(Reminders, AreSwitchedAgainIfTheAnswerIsLost) {
  EXPECT_EQ(Count(NOTIFIER, UPDATE_GROUPS), 0);
  server.LoseAnswer(NOTIFIER, UPDATE_GROUPS);
  Group(BUILDING_UPGRADED)->SetIsGroupEnabled(false);
  // Two requests are the lost one and its repetition.
  EXPECT_TRUE(test.RunFastUntil([&] { return Count(NOTIFIER, UPDATE_GROUPS) == 2; }));
  // The repetition doesn't bring on another reading of the groups.
  EXPECT_EQ(Count(NOTIFIER, GET_GROUPS), 1);
}

}  // namespace
