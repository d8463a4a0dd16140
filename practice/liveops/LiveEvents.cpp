// Live events: what their milestones pay, and when they run.

#include "practice/liveops/LiveEvents.h"

#include <algorithm>
#include <istream>
#include <stdexcept>

#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/liveops/Rounds.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol::consts;
using namespace protocol::main;
using namespace std::chrono_literals;
using practice::GameServer;
using practice::Reward;
using protocol::dic::GameEventDic;

namespace {

/// Of the letters.
constexpr uint32_t LANTERN_LIT = 5;

constexpr uint32_t FESTIVAL = 1;
/// Its pass, and what it brings more.
constexpr uint32_t PASS = 66;
constexpr uint32_t CHEST = 52;
/// The counter of its end. Those of its milestones follow.
constexpr int32_t FESTIVAL_COMPLETE = 931;

struct Milestones {
  /// By their events.
  std::map<uint32_t, std::set<uint32_t>> paid;
  /// Of the festival's, those that have brought what the pass brings more.
  std::set<uint32_t> paidWithPass;
  /// In which they were.
  int64_t round = 0;
};
const practice::PlayerKept<Milestones> KEPT("milestones",
                                            [](practice::Fields& fields, Milestones& milestones) {
                                              fields("paid", milestones.paid)("round", milestones.round);
                                              fields("paidWithPass", milestones.paidWithPass);
                                            });

/// One after the other, each for as long as its row says.
const practice::HourOfTables TURNS([](GameServer& server, protocol::dic::Dictionaries& tables) {
  const auto now = static_cast<uint64_t>(practice::WorldClock::UtcMillis());
  // 71 hours is longer than a day and shorter than a round, so PresentRun counts in rounds here,
  // and begin is the start of the present one.
  uint64_t turn = practice::PresentRun(server, practice::ROUND - 1h).begin;
  for (GameEventDic& event : *tables.mutable_game_events()) {
    // Read before both dates are overwritten. The new dates keep this length, so the same can be
    // done again each hour.
    const uint64_t time = event.expiration_date() - event.start_date();
    const bool isOver = turn + time <= now;
    // An event that is over gets its place in the next round. With events of 24 and 48 hours, at
    // hour 30 the first moves to hours 72 to 96 and rests, while the second has hours 24 to 72 and
    // is active.
    event.set_start_date(turn + (isOver ? practice::ROUND / 1ms : 0));
    event.set_expiration_date(event.start_date() + time);
    event.set_active(event.start_date() <= now);
    // Goes on from the event's place in this round, even if the event itself was moved to the
    // next. One whose place begins 72 hours or more after the round's start never becomes active,
    // as a new round begins before.
    turn += time;
  }
});

using Rewards = std::vector<protocol::RewardInfo>;

// For the end of an event, on top of what its last milestone pays: 50 diamonds, as they count in
// hundredths, and a thing for the festival, 500 crystals for the others.
Rewards RewardsOf(uint32_t event) {
  return event == FESTIVAL ? Rewards{Reward(DIAMONDS_REWARD, {5000}), Reward(ARTIFACTS_REWARD, {45})}
                           : Rewards{Reward(CRYSTALS_REWARD, {50000})};
}

bool HasPass(GameServer& server) { return server.Remembered<practice::Items>().Count(PASS) > 0; }
protocol::RewardInfo RewardOfPass() { return Reward(STACKABLE_ARTIFACT_REWARD, {CHEST, 2}); }

/// Each pays more than the one before, every other a thing as well, and to who has the pass one more.
Rewards RewardsOf(GameServer& server, uint32_t event, uint32_t milestone) {
  // The odd milestones take them in turn: 1 gives 5, 3 gives 42, 5 gives 51, 7 gives 11, and 9
  // begins again with 5.
  constexpr int64_t THINGS[] = {5, 42, 51, 11};
  Rewards rewards{Reward(CRYSTALS_REWARD, {10000 * int64_t{milestone}})};
  if (event == FESTIVAL && milestone % 2 == 1) {
    rewards.push_back(Reward(ARTIFACTS_REWARD, {THINGS[milestone / 2 % std::size(THINGS)]}));
  }
  if (event == FESTIVAL && HasPass(server)) {
    rewards.push_back(RewardOfPass());
  }
  return rewards;
}

/// Whoever buys the pass late gets what it brings for the lanterns that are lit already.
void PayPass(GameServer& server) {
  auto& milestones = server.Remembered<Milestones>();
  if (HasPass(server)) {
    for (const uint32_t milestone : milestones.paid[FESTIVAL]) {
      // The insert tells whether the milestone is new here, so that calling this again posts
      // nothing twice. Those paid while he had the pass are in the set already, from Pay.
      if (milestones.paidWithPass.insert(milestone).second) {
        Post(server, {.type = LANTERN_LIT,
                      .numbers = {double(FESTIVAL), double(milestone)},
                      .rewards = {RewardOfPass()}});
      }
    }
  }
}

// The caller has to put the milestone into paid first, as the size of that set decides whether the
// event is done: of 5 milestones the fifth to be paid, whatever its number, brings the event's own
// rewards in the same letter.
void Pay(GameServer& server, const GameEventDic& event, uint32_t milestone) {
  const auto& paid = server.Remembered<Milestones>().paid[event.event_id()];
  practice::Letter letter{.type = LANTERN_LIT,
                          .numbers = {double(event.event_id()), double(milestone)},
                          .rewards = RewardsOf(server, event.event_id(), milestone)};
  const bool isLast = paid.size() == static_cast<size_t>(event.milestones_size());
  if (isLast) {
    const Rewards more = RewardsOf(event.event_id());
    letter.rewards.insert(letter.rewards.end(), more.begin(), more.end());
  }
  Post(server, letter);
  if (event.event_id() == FESTIVAL) {
    if (HasPass(server)) {
      // RewardsOf has put the share of the pass into this letter; without the mark PayPass would
      // send it once more.
      server.Remembered<Milestones>().paidWithPass.insert(milestone);
    }
    Count(server, FESTIVAL_COMPLETE + static_cast<int32_t>(milestone));
    if (isLast) {
      Count(server, FESTIVAL_COMPLETE);
    }
  }
}

const practice::PlayerScript EVENTS([](GameServer& server) {
  server.On(MAIN, GET_GAME_EVENTS_REWARDS_INFO,
            [](GameServer&, const ProtoGetGameEventRewardsInfoCmd& request,
               ProtoGetGameEventRewardsInfoAns& answer) {
              const Rewards rewards = RewardsOf(request.event_id());
              answer.mutable_rewards()->Assign(rewards.begin(), rewards.end());
            });
  server.On(MAIN, GET_EVENT_MILESTONES_REWARDS_INFO,
            [](GameServer& server, const ProtoGetEventMilestonesRewardsInfoCmd& request,
               ProtoGetEventMilestonesRewardsInfoAns& answer) {
              for (const uint32_t number : request.milestone_numbers()) {
                auto& milestone = *answer.add_rewards();
                milestone.set_milestone_number(number);
                // The same function fills the letter in Pay, so the answer includes the share of
                // the pass if he has it now.
                const Rewards rewards = RewardsOf(server, request.event_id(), number);
                milestone.mutable_rewards()->Assign(rewards.begin(), rewards.end());
              }
            });
});

void ChangeEvent(GameServer& server, std::istream& words) {
  uint32_t id = 0;
  std::string state;
  if (!(words >> id >> state) || (state != "on" && state != "off" && state != "gone")) {
    throw std::runtime_error("event wants a number, and on, off or gone");
  }
  Content(server).Change([&](protocol::dic::Dictionaries& tables) {
    auto& events = *tables.mutable_game_events();
    const auto event = std::ranges::find(events, id, &GameEventDic::event_id);
    if (event == events.end()) {
      throw std::runtime_error("There is no such event");
    }
    if (state == "gone") {
      events.erase(event);
    } else {
      // Lasts until the tables are turned the next time, since TURNS sets active for each event
      // from its dates.
      event->set_active(state == "on");
    }
  });
  TellNewData(server);
}
const practice::ServerOrder EVENT("event",
                                  "ID on|off|gone: this live event runs, rests, or leaves the tables",
                                  ChangeEvent);

}  // namespace

void practice::BeginEvents(GameServer& server) {
  KeepTablesInTime(server);
  auto& milestones = server.Remembered<Milestones>();
  // Only a greater number begins anew. If the clock is put back, the number stays or falls, and
  // nothing is forgotten and paid a second time.
  if (const int64_t round = PresentRun(server, ROUND - 1h).number; round > milestones.round) {
    milestones = {.round = round};
    for (const int32_t trigger : {Counters::FESTIVAL_WINS, Counters::FESTIVAL_GIFTS}) {
      // Brings the counter to zero by counting its own total off, 12 by -12. This must come before
      // PayMilestones, or the wins and gifts of the last round would reach the new milestones at
      // once.
      Count(server, trigger, -server.Remembered<Counters>().totals[trigger]);
    }
  }
  PayMilestones(server);
}

void practice::PayMilestones(GameServer& server) {
  PayPass(server);
  for (const auto& event : Content(server).Tables().game_events()) {
    for (const auto& milestone : event.milestones()) {
      // The order matters: insert both asks and marks, so it may be reached only when the event is
      // active and the conditions are met. Put first, it would mark milestones as paid that the
      // player hasn't reached.
      if (event.active() && Meets(server, milestone.restrictions()) &&
          server.Remembered<Milestones>()
              .paid[event.event_id()]
              .insert(milestone.milestone_number())
              .second) {
        Pay(server, event, milestone.milestone_number());
      }
    }
  }
}
