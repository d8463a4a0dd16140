// Quests of the day and goals. What is done follows from the player's counters; the rewards come by letter.

#include <algorithm>
#include <istream>
#include <set>
#include <stdexcept>

#include "practice/content/ContentServer.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModDailyQuests.pb.h"

using namespace protocol::daily_quests;
using practice::GameServer;
using practice::Reward;
using protocol::consts::DAILY_QUESTS;
using Rewards = std::vector<protocol::RewardInfo>;

namespace {

/// Whose rewards the player has taken: today, and ever.
struct Quests {
  // TODAY empties this one, so a quest can pay again on another day. The goals are left alone
  // there, so each goal pays a player once.
  std::set<uint32_t> quests;
  std::set<uint32_t> goals;
};
const practice::PlayerKept<Quests> KEPT("quests", [](practice::Fields& fields, Quests& taken) {
  fields("quests", taken.quests)("goals", taken.goals);
});
const practice::PlayerDay TODAY([](GameServer& server) { server.Remembered<Quests>().quests.clear(); });

/// Crystals and diamonds count in hundredths.
Rewards RewardsOfQuest(uint32_t quest) {
  using namespace protocol::consts;
  switch (quest) {
    case 1:
      return {Reward(CRYSTALS_REWARD, {5000}), Reward(ARTIFACTS_REWARD, {11})};
    case 2:
      return {Reward(ENERGY_REWARD, {5}), Reward(STACKABLE_ARTIFACT_REWARD, {51, 2})};
    case 3:
      return {Reward(DIAMONDS_REWARD, {300})};
    // Any other id ends here, even one that the tables lack, and gets 30 crystals. That a quest
    // exists is checked in Take, not here.
    default:
      return {Reward(CRYSTALS_REWARD, {3000})};
  }
}
Rewards RewardsOfGoal(uint32_t goal) {
  using namespace protocol::consts;
  switch (goal) {
    case 1:
      return {Reward(DIAMONDS_REWARD, {2000}), Reward(ARTIFACTS_REWARD, {21})};
    case 2:
      return {Reward(DIAMONDS_REWARD, {1000}), Reward(STACKABLE_ARTIFACT_REWARD, {33, 3})};
    // As with the quests, this answers for any other id: 100 crystals and three of a thing.
    default:
      return {Reward(CRYSTALS_REWARD, {10000}), Reward(STACKABLE_ARTIFACT_REWARD, {51, 3})};
  }
}

/// All that he may have by now, or those that he asks for.
template <class Table, class Describe>
void Tell(GameServer& server, const Table& table, const ProtoGetQuestsCmd& request, ProtoGetQuestsAns& answer,
          const Describe& describe) {
  for (const auto& row : table) {
    // An id that is asked for is told even if its conditions for showing aren't met; these count
    // only when the request names no ids. Ids without a row are left out silently: asked for 2 and
    // 99 with rows 1 to 3, the answer holds 2 alone.
    const bool isAsked = std::ranges::count(request.quest_ids(), row.quest_id()) > 0;
    if (isAsked || (request.quest_ids().empty() && practice::Meets(server, row.restrictions_to_show()))) {
      auto& quest = *answer.add_user_quests();
      quest.set_quest_id(row.quest_id());
      // Fills in what differs between quests and goals: the rewards, which set says that they were
      // taken, and the time left.
      describe(quest);
    }
  }
}

void TellQuests(GameServer& server, const ProtoGetQuestsCmd& request, ProtoGetQuestsAns& answer) {
  using UserQuest = ProtoGetQuestsAns::UserQuest;
  const auto& tables = Content(server).Tables();
  // Goals don't end with the day, so they are answered before the day is looked at, and without a
  // backtimer.
  if (request.quest_kind() == ProtoGetQuestsCmd::GOALS) {
    Tell(server, tables.daily_goals(), request, answer, [&](UserQuest& goal) {
      const Rewards rewards = RewardsOfGoal(goal.quest_id());
      goal.mutable_rewards()->Assign(rewards.begin(), rewards.end());
      goal.set_reward_taken(server.Remembered<Quests>().goals.contains(goal.quest_id()));
    });
    return;
  }
  if (practice::UntilTomorrow(server) == 0) {
    // He asks because the day is over. The old counters would finish the new quests at once.
    practice::EndDay(server);
  }
  Tell(server, tables.daily_quests(), request, answer, [&](UserQuest& quest) {
    const Rewards rewards = RewardsOfQuest(quest.quest_id());
    quest.mutable_rewards()->Assign(rewards.begin(), rewards.end());
    quest.set_reward_taken(server.Remembered<Quests>().quests.contains(quest.quest_id()));
    // Asked again after the possible EndDay above, instead of using the 0 that was found there.
    quest.set_backtimer(static_cast<uint32_t>(practice::UntilTomorrow(server)));
  });
}

// Common to quests and goals: QuestDic is the table with the row, taken is the player's own set,
// which is changed here, and letter is the type to post. On success the error code is left
// untouched.
template <class QuestDic>
void Take(GameServer& server, uint32_t id, std::set<uint32_t>& taken, uint32_t letter, const Rewards& rewards,
          protocol::ProtoDefaultAns& answer) {
  const auto* row = practice::FindRow<QuestDic>(server, id);
  if (!row) {
    answer.set_error_code(NO_QUEST);
  } else if (!practice::Meets(server, row->restrictions())) {
    answer.set_error_code(RESTRICTIONS_NOT_SATISFIED);
  } else if (!taken.insert(id).second) {
    answer.set_error_code(REWARD_TAKEN);
  } else {
    Post(server, {.type = letter, .numbers = {static_cast<double>(id)}, .rewards = rewards});
  }
}

const practice::PlayerOrder COUNT("count", "911 3: so much is added to one of the player's counters",
                                  [](GameServer& server, std::istream& words) {
                                    int32_t trigger = 0;
                                    int64_t more = 0;
                                    // Both numbers must be there, or nothing is counted. The
                                    // second may be negative, which lowers the counter.
                                    if (!(words >> trigger >> more)) {
                                      throw std::runtime_error("count wants a counter and a number");
                                    }
                                    practice::Count(server, trigger, more);
                                  });

const practice::PlayerScript ANSWERS([](GameServer& server) {
  // Types of letters, not ids of quests; the number of the quest or goal goes into the letter's
  // numbers.
  constexpr uint32_t QUEST_DONE = 3;
  constexpr uint32_t GOAL_REACHED = 4;
  server.On(DAILY_QUESTS, GET_QUESTS, TellQuests);
  server.On(
      DAILY_QUESTS, TAKE_DAILY_QUEST_REWARD,
      [](GameServer& server, const ProtoTakeDailyQuestRewardCmd& request, protocol::ProtoDefaultAns& answer) {
        // The rewards are worked out before Take has looked at the id, which is possible because
        // RewardsOfQuest has an answer for every id.
        Take<protocol::dic::DailyQuestsDic>(server, request.quest_id(), server.Remembered<Quests>().quests,
                                            QUEST_DONE, RewardsOfQuest(request.quest_id()), answer);
      });
  server.On(DAILY_QUESTS, TAKE_GOAL_REWARD,
            [](GameServer& server, const ProtoTakeGoalRewardCmd& request, protocol::ProtoDefaultAns& answer) {
              Take<protocol::dic::DailyGoalDic>(server, request.quest_id(), server.Remembered<Quests>().goals,
                                                GOAL_REACHED, RewardsOfGoal(request.quest_id()), answer);
            });
});

}  // namespace
