/*
 * Raises events of tournaments, blitz tournaments and theme duels and compares what their
 * listeners tell with the expected calls. The expected values come from the events themselves, so
 * a test engine is enough and no game is set up. Most checks go through tables of rows; the last
 * test drives a listener by hand, because one of its properties is a nested map behind a pointer.
 */
#include "data/contests/TournamentData.h"
#include "framework/bus/BlitzTournamentScope.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/bus/TournamentsScope.h"
#include "protocol/DicContests.pb.h"
#include "tests/analytics/ListenedGame.h"
#include "ui/windows/BaseWindowArgs.h"

namespace {

// Generic, because both kinds of tournament have a final event with the same field names but
// arguments of their own. FINAL_TOLD is the matching expectation for both.
const auto FINAL = [](auto& args) {
  args.TournamentType = 4;
  args.WinnerId = 7;
  args.LooserId = 8;
};
// The types are part of the comparison: the tournament's type is unsigned, while the two player
// IDs have 64 bits.
const EventProperties FINAL_TOLD{
    {"tournament_type", 4u}, {"winner_id", uint64_t{7}}, {"looser_id", uint64_t{8}}};

TEST(TournamentsAnalyticsListener, TellsOfBetsAndTheFinal) {
  TestEngine test;
  PlayTable(
      KnownListener("TournamentsAnalyticsListener"),
      {{Raise(&EventBus::TournamentsScope, &TournamentsScope::AddBetEvent,
              [](auto& args) {
                args.TournamentType = 4;
                args.TournamentId = 12;
                // `money_game` in a bet is told as "bet_crystals", and as a floating-point 50.0
                // although the message holds a whole number.
                args.Bet = Read<protocol::ResourceSet>("money_game: 50");
              }),
        "tournaments/add_bet",
        {{"tournament_type", 4u}, {"tournament_id", 12u}, {"bet_crystals", 50.0}}},
       {Raise(&EventBus::TournamentsScope, &TournamentsScope::FinalCombatCompleteEvent, FINAL),
        "tournaments/final_combat_complete", FINAL_TOLD},
       {Raise(&EventBus::TournamentsScope, &TournamentsScope::LeaveTournamentEvent), "tournaments/leave"}});
}

TEST(BlitzTournamentAnalyticsListener, TellsOfTheQueueAndTheFinal) {
  TestEngine test;
  // Puts the row straight into the tournament's data, so no table has to be loaded. The text is
  // captured by copy, as it is read only when the event is raised.
  const auto join = [](const std::string& row) {
    return Raise(&EventBus::BlitzTournamentScope, &BlitzTournamentScope::JoinedQueueEvent, [=](auto& args) {
      args.BlitzTournamentData = Make<BlitzTournamentData>();
      args.BlitzTournamentData->Dic = Read<protocol::dic::BlitzTournamentsDic>(row);
    });
  };
  // A row without a cost leaves the price property out altogether instead of telling 0.
  PlayTable(KnownListener("BlitzTournamentAnalyticsListener"),
            {{join("type_id: 4 resource_cost { energy: 5 }"),
              "blitz_tournaments/joined_queue",
              {{"tournament_type", 4u}, {"price_energy", 5.0}}},
             {join("type_id: 5"), "blitz_tournaments/joined_queue", {{"tournament_type", 5u}}},
             {Raise(&EventBus::BlitzTournamentScope, &BlitzTournamentScope::LeftQueueEvent),
              "blitz_tournaments/left_queue"},
             {Raise(&EventBus::BlitzTournamentScope, &BlitzTournamentScope::FinalCombatCompleteEvent, FINAL),
              "blitz_tournaments/final_combat_complete", FINAL_TOLD}});
}

TEST(ThemeDuelAnalyticsListener, TellsOfBattlesAndTheShop) {
  TestEngine test;
  const auto scope = &EventBus::ThemeDuelScope;
  // Takes the source as a parameter, so that a named value and an unnamed one can be tried with
  // the same event.
  const auto open = [=](WindowOpenReasonSource source) {
    return Raise(scope, &ThemeDuelScope::OpenWindowEvent, [=](auto& args) {
      args.EventId = 3;
      args.OpenReasonSource = source;
    });
  };
  PlayTable(KnownListener("ThemeDuelAnalyticsListener"),
            {{Raise(scope, &ThemeDuelScope::BattleBeginEvent,
                    [](auto& args) {
                      args.EventId = 3;
                      // This balance is told as "balance_theme" and is separate from the resources
                      // given to SetBalance below.
                      args.Balance = 90;
                      args.OpponentId = 8;
                      args.BattleId = 11;
                      // Only two resources are set; the other amounts are expected as 0 and not
                      // left out, unlike the blitz tournament's price. The values 2 and 4 end up
                      // as "amount_brilliants" and "amount_onix".
                      args.SetPrice(*Read<protocol::ResourceSet>("money_real: 2 new_resource: 4"));
                      // Each resource has a different number from 1 to 5, so two swapped
                      // properties can't go unnoticed. The colossus fragments are expected as an
                      // int, the others as int64_t.
                      args.SetBalance(*Read<protocol::ResourceSet>(
                          "money_game: 1 money_real: 2 energy: 3 new_resource: 4 colossus_fragments: 5"));
                    }),
              "theme_duel/event_battle_begin",
              {{"balance_theme", int64_t{90}},
               {"opponent_id", uint64_t{8}},
               {"battle_id", 11},
               {"event_id", int64_t{3}},
               {"amount_crystals", int64_t{0}},
               {"amount_brilliants", int64_t{2}},
               {"amount_energy", int64_t{0}},
               {"amount_onix", int64_t{4}},
               {"amount_colossus_fragments", 0},
               {"balance_crystals", int64_t{1}},
               {"balance_brilliants", int64_t{2}},
               {"balance_energy", int64_t{3}},
               {"balance_onix", int64_t{4}},
               {"balance_colossus_fragments", 5}}},
             {Raise(scope, &ThemeDuelScope::BuyItemEvent,
                    [](auto& args) {
                      // Amount, balance, article and count all differ, so each expected property
                      // can come from one field only.
                      args.EventId = 3;
                      args.Amount = 10;
                      args.Balance = 80;
                      args.ArticleId = 6;
                      args.Count = 2;
                    }),
              "theme_duel/event_shop",
              {{"amount_theme", int64_t{10}},
               {"balance_theme", int64_t{80}},
               {"artikul_id", 6},
               {"count", 2},
               {"event_id", int64_t{3}}}},
             {open(WindowOpenReasonSource::ThemeDuelCombat),
              "theme_duel/event_window",
              {{"from", "ThemeDuelCombat"}, {"event_id", int64_t{3}}}},
             {open(WindowOpenReasonSource(77)),
              "theme_duel/event_window",
              {{"from", "77"}, {"event_id", int64_t{3}}}}});
}

/// The properties hold a map of their own, which only its content can be compared by.
TEST(ThemeDuelAnalyticsListener, TellsHowManyStonesFell) {
  TestEngine test;
  const auto bus = Make<EventBus>();
  const auto service = Make<RecordingService>();
  const auto listener = KnownListener("ThemeDuelAnalyticsListener");
  // The bus is set before Init, so that the listener has it when it starts, and the service is
  // added before the event is published, since it records the calls.
  listener->SetEventBus(bus);
  listener->Init();
  listener->AddService(service);
  bus->ThemeDuelScope->BattleFinishedEvent.Publish([](auto& args) {
    // Pairs of a key and a count. The listener turns the keys into text, so 3 with 12 is expected
    // as "3" with 12.
    args.Combinations = {{3, 12}, {5, 1}};
    args.WinnerId = 7;
  });
  listener->Dispose();
  // Stops the test here unless there is exactly one call, because the lines below read calls[0].
  ASSERT_EQ(service->calls.size(), 1u);
  std::vector<std::string> names;
  for (const auto& [name, value] : service->calls[0].properties) {
    names.push_back(name);
  }
  // The event sets only the combinations and the winner, yet all eight names are expected, in this
  // order. Fields left at their defaults are told too.
  EXPECT_EQ(names, (std::vector<std::string>{"amount_theme", "balance_theme", "combinations", "battle_id",
                                             "step_time", "event_id", "step_number", "winner_id"}));
  const EventProperty* combinations = service->calls[0].properties.Find("combinations");
  // Comparing the shared pointers would compare addresses, so the maps behind them are compared.
  // std::get throws if the property holds another type, which fails the test as well.
  EXPECT_EQ(*std::get<std::shared_ptr<const EventProperties>>(*combinations),
            (EventProperties{{"3", 12}, {"5", 1}}));
}

}  // namespace
