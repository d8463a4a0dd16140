/*
 * Checks the records for ads, live events, quests, goals, slot machines and guide steps. As in the
 * fight tests, rows of raised events and expected calls go through PlayTable. The ad test needs
 * just the engine, whose clock it moves by hand, while the others use LiveListeners for a game
 * with static data. Models such as quests and ad transactions are built before the table and
 * captured by the lambdas, so both passes of PlayTable share them.
 */
#include "framework/bus/AdScope.h"
#include "framework/bus/DailyQuestScope.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/bus/GoalsScope.h"
#include "framework/bus/GuideScope.h"
#include "framework/bus/SmallGamesScope.h"
#include "liveops/ads/AdStatisticsHelper.h"
#include "liveops/events/GdEventCategories.h"
#include "liveops/events/GdEventData.h"
#include "liveops/quests/IQuest.h"
#include "player/guide/GuideConfig.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModDailyQuests.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdTransaction.h"
#include "session/ads/IAdProvider.h"
#include "tests/analytics/ListenedGame.h"

namespace {

TEST(AdAnalyticsListener, FollowsAFilm) {
  using namespace protocol::services;
  TestEngine test;
  // The source, placement and option given here come back as IronSource, BattleFinishReward and 8.
  // The transaction id from the payload is expected in the error record, but not in those for
  // requests and views.
  const auto film = Make<ads::AdTransaction>(IRON_SOURCE, BATTLE_FINISH_REWARD, 8);
  film->Payload = Read<CreateAdPlacementTxCmd::Ans>("transaction_id: 'tx'");
  // Both infos start at the same moment. This one is watched after 5.5 seconds and closed after
  // 13, so the delay of 7.5 is expected as 7, cut and not rounded, and the lifetime as 13.
  const auto seen = Make<ads::AdTransactionStatisticsInfo>("seen", 8);
  // Closed without being watched, so its delay is expected to be an empty text, while its lifetime
  // is still 13.
  const auto brokenOff = Make<ads::AdTransactionStatisticsInfo>("broken off", 8);
  test.Advance(5.5);
  seen->SetWatched();
  test.Advance(7.5);
  seen->SetClosed();
  // Has to follow both advances of the clock, since the expected lifetime of 13 seconds is their
  // sum, 5.5 + 7.5.
  brokenOff->SetClosed();

  const auto scope = &EventBus::AdScope;
  // Generic, because it fills the arguments of several ad events, which need nothing in common but
  // the AdTransaction field.
  const auto shows = [=](auto& args) { args.AdTransaction = film; };
  // Fills in the error alone. Used without shows, it gives an error that belongs to no
  // transaction: the record then keeps the four names taken from the transaction, with empty
  // values.
  const auto fails = [](auto& args) { args.ErrorData = Make<ads::AdErrorEventData>(1, 509, "no films"); };
  const auto closes = [=](const auto& info) {
    return Raise(scope, &AdScope::AdTransactionClosedEvent, [=](auto& args) { args.Info = info; });
  };
  const EventProperties shown{
      {"ad_placement", "BattleFinishReward"}, {"ad_source", "IronSource"}, {"option_id", 8u}};
  PlayTable(KnownListener("AdAnalyticsListener"),
            {{Raise(scope, &AdScope::AdPlacementShownEvent,
                    [](auto& args) {
                      args.AdPlacement = BANK_OPTIONS;
                      args.OptionId = 8;
                    }),
              "ad/placement_shown",
              {{"ad_placement", "BankOptions"}, {"option_id", 8u}}},
             {Raise(scope, &AdScope::AdAppRequestEvent, shows), "ad/app_request", shown},
             {Raise(scope, &AdScope::AdProviderRequestEvent, shows), "ad/provider_request", shown},
             {Raise(scope, &AdScope::AdWatchedEvent, shows), "ad/watch_success", shown},
             {Raise(scope, &AdScope::AdErrorEvent,
                    [=](auto& args) {
                      // Both helpers fill the same arguments, one the transaction and the other
                      // the error, so the record is expected to hold the properties of both.
                      shows(args);
                      fails(args);
                    }),
              "ad/watch_error",
              {{"ad_placement", "BattleFinishReward"},
               {"ad_source", "IronSource"},
               {"option_id", 8u},
               {"transaction_id", "tx"},
               {"code", 1},
               {"error_message", "no films"},
               {"error_code", 509}}},
             {Raise(scope, &AdScope::AdErrorEvent, fails),
              "ad/watch_error",
              {{"ad_placement", {}},
               {"ad_source", {}},
               {"option_id", {}},
               {"transaction_id", {}},
               {"code", 1},
               {"error_message", "no films"},
               {"error_code", 509}}},
             {closes(seen),
              "ad/ad_transaction_closed",
              {{"callback_delay_sec", "7"},
               {"transaction_lifetime_sec", "13"},
               {"transaction_id", "seen"},
               {"option_id", 8u}}},
             {closes(brokenOff),
              "ad/ad_transaction_closed",
              {{"callback_delay_sec", ""},
               {"transaction_lifetime_sec", "13"},
               {"transaction_id", "broken off"},
               {"option_id", 8u}}}});
  // A second listener hears the same watched event, but its record has a theme and name of its own
  // and no properties. It gets its own call of PlayTable, since a table plays one listener.
  PlayTable(KnownListener("AfVideoAdAnalyticsListener"),
            {{Raise(scope, &AdScope::AdWatchedEvent, shows), "af_video_ad/Af_ad_view"}});
}

/// The second machine is free.
constexpr const char* ROWS = R"(
    game_events { event_id: 3 messages { content_string_id: 166 message: "Harvest" } }
    triggers { trigger_id: 1 name: "harvested" }
    daily_quests { quest_id: 4 messages { content_string_id: 62 message: "Fish" } }
    daily_goals { quest_id: 5 messages { content_string_id: 179 message: "Sail" } }
    slot_machine { machine_id: DIAMOND_MACHINE pay_for_try { money_real: 2 } }
    tutorial_steps { tutorial_id: 8 step_id: 1 payload_json: '{"TargetPointer":{"OverlapType":1}}' }
    tutorial_steps { tutorial_id: 8 step_id: 2 payload_json: '{"TargetPointer":{"OverlapType":2}}' })";

struct LiveListeners : testing::Test {
  /// The first row of a table.
  template <class T>
  Row<T> First(const google::protobuf::RepeatedPtrField<T>& (protocol::dic::Dictionaries::*table)() const,
               int place = 0) const {
    // Calls the table's accessor through the member pointer and takes the row at the given place,
    // counted from 0 and not by id. The place must exist: at checks its bounds and ends the
    // program when it doesn't.
    return PartOf(game.tables->D(), ((*game.tables->D()).*table)().at(place));
  }

  TestEngine test;
  ListenedGame game{ROWS};
};

TEST_F(LiveListeners, TellOfEvents) {
  using protocol::dic::Dictionaries;
  // The reward provider is a null reference, which is enough here because the expected records
  // tell just the event's id and its title from ROWS.
  const auto harvest = Make<liveevents::GdEventData>(First(&Dictionaries::game_events),
                                                     Ref<liveevents::RewardProvider>(), game.user);
  const auto looks = [=](auto& args) { args.Evt = harvest; };
  // Completion events carry a trigger and no event data, so their records are expected to hold the
  // trigger's name alone. Looks and completes can't be exchanged between the rows, as they fill
  // different fields.
  const auto completes = [this](auto& args) { args.Trigger = First(&Dictionaries::triggers); };
  const EventProperties looked{{"event_name", "Harvest"}, {"event_id", 3u}};
  const EventProperties completed{{"trigger_name", "harvested"}};
  const auto scope = &EventBus::GdEventsScope;
  PlayTable(
      KnownListener("GdEventsAnalyticListener"),
      {{Raise(scope, &GdEventsScope::MilestoneSelectedEvent, looks), "gdevents/milestone_selected", looked},
       {Raise(scope, &GdEventsScope::GameActivityNavigationEvent, looks), "gdevents/game_activity_navigation",
        looked},
       {Raise(scope, &GdEventsScope::MilestoneCompleteEvent, completes), "gdevents/milestine_complete",
        completed},
       {Raise(scope, &GdEventsScope::CompleteEvent, completes), "gdevents/complete", completed}});
}

TEST_F(LiveListeners, TellOfRewards) {
  using protocol::dic::Dictionaries;
  using quests::IQuest;
  // The id in the user's quest has to match the row passed beside it: 4 belongs to Fish, as 5 does
  // to Sail below. The record takes its title from that row's message.
  const auto quest = Make<quests::DailyQuestData>(Read<IQuest::UserQuest>("quest_id: 4"),
                                                  First(&Dictionaries::daily_quests));
  const auto goal =
      Make<quests::GoalData>(Read<IQuest::UserQuest>("quest_id: 5"), First(&Dictionaries::daily_goals));
  PlayTable(KnownListener("DailyQuestAnalyticsListener"),
            {{Raise(&EventBus::DailyQuestScope, &DailyQuestScope::RewardTakenEvent,
                    [=](auto& args) { args.Quest = quest; }),
              "daily_quest/reward_taken",
              {{"daily_quest_id", 4u}, {"daily_quest_title", "Fish"}}}});
  // Goals use the same Quest field as daily quests, but another scope, theme and property names.
  PlayTable(
      KnownListener("GoalsAnalyticsListener"),
      {{Raise(&EventBus::GoalsScope, &GoalsScope::RewardTakenEvent, [=](auto& args) { args.Quest = goal; }),
        "goals/reward_taken",
        {{"goal_id", 5u}, {"goal_title", "Sail"}}}});
}

TEST_F(LiveListeners, TellWhatSpinsCost) {
  using namespace protocol::small_games;
  // Copies the three numbers into the inner lambda, which runs long after this helper has
  // returned.
  const auto spin = [](SlotMachineType machine, uint32_t count, uint32_t free) {
    return Raise(&EventBus::SmallGamesScope, &SmallGamesScope::SlotMachineSpinEvent, [=](auto& args) {
      args.SlotMachineType = machine;
      args.SpinCount = count;
      args.FreeAttemptsCount = free;
    });
  };
  // Holds what a spin's record has in any case; a price is added separately where one is due.
  const auto spun = [](const char* machine, uint32_t count, uint32_t free) {
    return EventProperties{{"type", machine}, {"spin_count", count}, {"free_attempts_count", free}};
  };
  EventProperties paid = spun("DiamondMachine", 10, 0);
  // Ten spins at 2 diamonds make 20, written as a double because amounts are recorded that way.
  // The single spin with 2 free attempts left is expected without a price, and so is the onyx
  // machine, which has no row in ROWS.
  paid.Set("price_diamonds", 20.0);
  PlayTable(KnownListener("SmallGamesAnalyticsListener"),
            {{Raise(&EventBus::SmallGamesScope, &SmallGamesScope::DailyBonusTakenEvent),
              "small_games/daily_bonus_taken"},
             {spin(DIAMOND_MACHINE, 10, 0), "small_games/slotmachine_spin", paid},
             // What the first one cost hasn't changed the price.
             {spin(DIAMOND_MACHINE, 10, 0), "small_games/slotmachine_spin", paid},
             {spin(DIAMOND_MACHINE, 1, 2), "small_games/slotmachine_spin", spun("DiamondMachine", 1, 2)},
             {spin(ONYX_MACHINE, 1, 0), "small_games/slotmachine_spin", spun("OnyxMachine", 1, 0)}});
}

TEST_F(LiveListeners, TellWhichHintsHadToBeFollowed) {
  // Takes the place of the row in tutorial_steps, not the step's id: place 0 is step 1 and place 1
  // is step 2.
  const auto step = [this](int place) {
    return Raise(&EventBus::GuideScope, &GuideScope::GuideStepCompleteEvent, [=, this](auto& args) {
      args.Config = Make<guide::GuideConfig>(First(&protocol::dic::Dictionaries::tutorial_steps, place));
    });
  };
  // The two steps differ in the OverlapType of their JSON payload, and that decides step_required:
  // 1 is expected to give true, 2 to give false.
  PlayTable(
      KnownListener("GuideAnalyticsListener"),
      {{step(0), "guide/step_complete", {{"tutorial_id", 8u}, {"step_id", 1u}, {"step_required", true}}},
       {step(1), "guide/step_complete", {{"tutorial_id", 8u}, {"step_id", 2u}, {"step_required", false}}}});
}

}  // namespace
