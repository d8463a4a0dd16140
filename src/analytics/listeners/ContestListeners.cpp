/*
 * Reports tournaments, blitz tournaments and theme duels, with a listener and a theme for each.
 * The Init methods subscribe to one scope each and give the events their record names. Small
 * fillers copy the event's arguments into properties, and FINAL_COMBAT is shared by the two kinds
 * of tournament. The property names are written out here and don't always match the fields they
 * are filled from.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "data/contests/TournamentData.h"
#include "framework/bus/BlitzTournamentScope.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/bus/TournamentsScope.h"
#include "framework/PropertyText.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "ui/windows/BaseWindowArgs.h"

namespace {

/// How the last fight of either kind of tournament has ended.
constexpr auto FINAL_COMBAT = [](const auto& args, EventProperties& properties) {
  // Generic, as the two scopes have event arguments of their own; any type with these three fields
  // will do. Both records are called "final_combat_complete", and only the theme tells them apart.
  properties = {
      {"tournament_type", args.TournamentType}, {"winner_id", args.WinnerId}, {"looser_id", args.LooserId}};
};

class TournamentsAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "tournaments"; }
  void Init() override {
    const auto& scope = Bus().TournamentsScope;
    // The tournament is always told, the bet only if there is one.
    On(scope, &TournamentsScope::AddBetEvent, "add_bet", [](const auto& args, EventProperties& properties) {
      properties = {{"tournament_type", args.TournamentType}, {"tournament_id", args.TournamentId}};
      if (args.Bet) {
        // Appended after the assignment above, which would have removed it. The prefix keeps the
        // resources of the bet apart from other properties.
        AppendResourceSetToProperties(properties, *args.Bet, "bet_");
      }
    });
    On(scope, &TournamentsScope::FinalCombatCompleteEvent, "final_combat_complete", FINAL_COMBAT);
    On(scope, &TournamentsScope::LeaveTournamentEvent, "leave");
  }
};

class BlitzTournamentAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "blitz_tournaments"; }
  void Init() override {
    const auto& scope = Bus().BlitzTournamentScope;
    On(scope, &BlitzTournamentScope::JoinedQueueEvent, "joined_queue",
       [](const auto& args, EventProperties& properties) {
         // Both the type and the price come from the tournament's data, so the event must carry
         // it, along with its row in Dic.
         properties.Set("tournament_type", args.BlitzTournamentData->TypeId());
         AddPrice(properties, args.BlitzTournamentData->Dic->resource_cost());
       });
    On(scope, &BlitzTournamentScope::LeftQueueEvent, "left_queue");
    On(scope, &BlitzTournamentScope::FinalCombatCompleteEvent, "final_combat_complete", FINAL_COMBAT);
  }
};

class ThemeDuelAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "theme_duel"; }
  void Init() override;
};

// Amounts and balances are listed in pairs, one for each resource. Take care when matching them
// with other records: "balance_brilliants" is filled from BalanceDiamonds and "balance_onix" from
// BalanceOnyxes, while the user properties for balances are called "balance_diamonds" and
// "balance_onyxes".
void AddBegin(const ThemeDuelScope::BattleBeginEventArgs& args, EventProperties& properties) {
  properties = {{"balance_theme", args.Balance},
                {"opponent_id", args.OpponentId},
                {"battle_id", args.BattleId},
                {"event_id", args.EventId},
                {"amount_crystals", args.AmountCrystals},
                {"amount_brilliants", args.AmountDiamonds},
                {"amount_energy", args.AmountEnergy},
                {"amount_onix", args.AmountOnyxes},
                {"amount_colossus_fragments", args.AmountFragments},
                {"balance_crystals", args.BalanceCrystals},
                {"balance_brilliants", args.BalanceDiamonds},
                {"balance_energy", args.BalanceEnergy},
                {"balance_onix", args.BalanceOnyxes},
                {"balance_colossus_fragments", args.BalanceFragments}};
}

// Builds the combinations as a set of properties of their own and nests it in the record under one
// name.
void AddEnd(const ThemeDuelScope::BattleFinishedArgs& args, EventProperties& properties) {
  EventProperties combinations;
  for (const auto& [kind, count] : args.Combinations) {
    // The kind becomes the key as text: kind 3 made 2 times gives "3" with the value 2.
    combinations.Set(std::to_string(kind), count);
  }
  // The nested set is moved into a shared, constant object. Copies of the record can then share
  // it, and the local variable mustn't be used after this.
  properties = {{"amount_theme", args.Amount},
                {"balance_theme", args.Balance},
                {"combinations", std::make_shared<const EventProperties>(std::move(combinations))},
                {"battle_id", args.BattleId},
                {"step_time", args.StepTime},
                {"event_id", args.EventId},
                {"step_number", args.StepNumber},
                {"winner_id", args.WinnerId}};
}

void ThemeDuelAnalyticsListener::Init() {
  const auto& scope = Bus().ThemeDuelScope;
  On(scope, &ThemeDuelScope::BattleBeginEvent, "event_battle_begin", AddBegin);
  On(scope, &ThemeDuelScope::BattleFinishedEvent, "event_battle_finished", AddEnd);
  On(scope, &ThemeDuelScope::OpenWindowEvent, "event_window",
     [](const auto& args, EventProperties& properties) {
       // The source of the opening is turned into text first, so "from" is sent as a plain string
       // and not as an enumeration.
       properties = {{"from", PropertyText(EnumProperty::Of(args.OpenReasonSource))},
                     {"event_id", args.EventId}};
     });
  On(scope, &ThemeDuelScope::BuyItemEvent, "event_shop", [](const auto& args, EventProperties& properties) {
    // Here too the names differ from the fields: "artikul_id" is the ArticleId. The amount and the
    // balance use the same names as in the record of a finished battle, so the two can be
    // compared.
    properties = {{"amount_theme", args.Amount},
                  {"balance_theme", args.Balance},
                  {"artikul_id", args.ArticleId},
                  {"count", args.Count},
                  {"event_id", args.EventId}};
  });
}

// Registers the three listeners as the program starts. Each name given is the same as the class's
// own, and a call that returns false keeps the ones after it from being added.
const bool ARE_KNOWN =
    AnalyticsParts::AddListener<TournamentsAnalyticsListener>("TournamentsAnalyticsListener") &&
    AnalyticsParts::AddListener<BlitzTournamentAnalyticsListener>("BlitzTournamentAnalyticsListener") &&
    AnalyticsParts::AddListener<ThemeDuelAnalyticsListener>("ThemeDuelAnalyticsListener");

}  // namespace
