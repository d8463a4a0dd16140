// A gift for each day of a week, and a second one on its last day for premium players.

#include <set>

#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSmallGames.pb.h"

using namespace protocol::small_games;
using practice::GameServer;
using protocol::consts::SMALL_GAME;

namespace {

constexpr uint32_t DAYS = 7;

// The day moves on whether or not its gift was taken, so a missed day is simply absent from the
// set.
struct Gifts {
  uint32_t day = 1;
  std::set<uint32_t> taken;
};
const practice::PlayerKept<Gifts> KEPT("gifts_of_the_week", [](practice::Fields& fields, Gifts& gifts) {
  fields("day", gifts.day)("taken", gifts.taken);
});

/// Crystals and diamonds in hundredths. Behind the seven days' stands the second one of the last.
const protocol::RewardInfo GIFTS[] = {
    practice::Reward(protocol::consts::CRYSTALS_REWARD, {5000}),
    practice::Reward(protocol::consts::ENERGY_REWARD, {5}),
    practice::Reward(protocol::consts::CRYSTALS_REWARD, {10000}),
    practice::Reward(protocol::consts::DIAMONDS_REWARD, {500}),
    practice::Reward(protocol::consts::CRYSTALS_REWARD, {20000}),
    practice::Reward(protocol::consts::ENERGY_REWARD, {10}),
    practice::Reward(protocol::consts::DIAMONDS_REWARD, {1500}),
    practice::Reward(protocol::consts::DIAMONDS_REWARD, {1500}),
};

void TellVisit(GameServer& server, ProtoRegisterVisitAns& answer) {
  const auto& gifts = server.Remembered<Gifts>();
  answer.set_day_number(gifts.day);
  answer.set_status(gifts.taken.contains(gifts.day) ? ProtoRegisterVisitAns::BONUS_ALREADY_TAKEN
                                                    : ProtoRegisterVisitAns::BONUS_NOT_TAKEN);
  // Days count from 1 and the table from 0, so day 1 is GIFTS[0], day 7 is GIFTS[6], and GIFTS[7]
  // is the second gift of the last day.
  for (uint32_t day = 1; day <= DAYS; ++day) {
    auto& told = *answer.add_daily_rewards();
    *told.mutable_reward() = GIFTS[day - 1];
    told.set_taken(gifts.taken.contains(day));
  }
  *answer.mutable_daily_rewards(DAYS - 1)->mutable_additional_reward() = GIFTS[DAYS];
  // Tells whether he has a premium account at all, on whichever day he asks; Take also looks at
  // the day.
  answer.set_can_take_additional(server.Remembered<practice::Accounts>().HasAny());
  answer.set_slot_machine_has_drop(
      !server.Remembered<practice::Items>().InDrop(protocol::main::SLOT_MACHINE).empty());
}

void Take(GameServer& server, ProtoTakeDailyBonusAns& answer) {
  auto& gifts = server.Remembered<Gifts>();
  // Inserting checks and marks in one step: if the day was already in the set, nothing is added
  // and he gets an error instead of a second gift.
  if (!gifts.taken.insert(gifts.day).second) {
    answer.set_error_code(ProtoTakeDailyBonusAns::TAKE_ERROR);
    return;
  }
  auto& purse = server.Remembered<practice::Purse>();
  // MoneyOf turns hundredths into whole crystals and diamonds, so 5000 on day 1 earns 50 crystals.
  // Energy isn't divided: 5 stays 5.
  Earn(purse, practice::MoneyOf({GIFTS[gifts.day - 1]}));
  // The second gift comes along with the first in the same call. An account that he gets after
  // taking the seventh gift comes too late for it, since the check above already turns him away.
  if (gifts.day == DAYS && server.Remembered<practice::Accounts>().HasAny()) {
    Earn(purse, practice::MoneyOf({GIFTS[DAYS]}));
  }
}

const practice::PlayerDay NEXT([](GameServer& server) {
  auto& gifts = server.Remembered<Gifts>();
  // After day 7 comes 8, which is past the end, so the whole record starts anew with day 1 and
  // nothing taken. This keeps the day within 1 to 7, on which the table lookups rely.
  if (++gifts.day > DAYS) {
    gifts = {};
  }
  server.Push(SMALL_GAME, REWARD_CHANGED);
});

const practice::PlayerScript ANSWERS([](GameServer& server) {
  server.On(SMALL_GAME, REGISTER_VISIT, TellVisit);
  server.On(SMALL_GAME, TAKE_DAILY_BONUS, Take);
});

}  // namespace
