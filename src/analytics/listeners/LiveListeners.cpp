/*
 * Logs progress in live events, rewards for goals and daily quests, small games and guide steps.
 * Each listener binds the bus events of one scope to event names, with callbacks that fill the
 * properties straight from the arguments. The slot machine is the exception: its price is worked
 * out from the static tables of the game. None of these listeners keeps state, so the order of
 * events does not matter to them.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "data/cost/ResourceSetExt.h"
#include "framework/bus/DailyQuestScope.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/bus/GoalsScope.h"
#include "framework/bus/GuideScope.h"
#include "framework/bus/SmallGamesScope.h"
#include "liveops/quests/IQuest.h"
#include "player/guide/GuideConfig.h"
#include "protocol/Dic.pb.h"
#include "protocol/Names.h"

namespace {

/// The timed live events.
class GdEventsAnalyticListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "gdevents"; }
  void Init() override {
    // Generic, so that it fits the arguments of all four events; they only need to have
    // GetEventProperties. The event itself decides what is recorded, and a property added there
    // shows up here without a change.
    const auto all = [](const auto& args, EventProperties& properties) {
      properties = args.GetEventProperties();
    };
    const auto& scope = Bus().GdEventsScope;
    On(scope, &GdEventsScope::MilestoneSelectedEvent, "milestone_selected", all);
    On(scope, &GdEventsScope::GameActivityNavigationEvent, "game_activity_navigation", all);
    On(scope, &GdEventsScope::MilestoneCompleteEvent, "milestine_complete", all);
    On(scope, &GdEventsScope::CompleteEvent, "complete", all);
  }
};

class GoalsAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "goals"; }
  void Init() override {
    // Daily quests below log the same event name; the theme and the property keys tell the two
    // apart.
    On(Bus().GoalsScope, &GoalsScope::RewardTakenEvent, "reward_taken",
       [](const auto& args, EventProperties& properties) {
         properties = {{"goal_id", args.Quest->Id()}, {"goal_title", args.Quest->Title()}};
       });
  }
};

class DailyQuestAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "daily_quest"; }
  void Init() override {
    On(Bus().DailyQuestScope, &DailyQuestScope::RewardTakenEvent, "reward_taken",
       [](const auto& args, EventProperties& properties) {
         properties = {{"daily_quest_id", args.Quest->Id()}, {"daily_quest_title", args.Quest->Title()}};
       });
  }
};

/// The daily bonus and the slot machines.
class SmallGamesAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "small_games"; }
  void Init() override;
  // Takes the arguments first, unlike the price helpers, because it is handed to On directly as
  // the callback. Being static, it needs no listener to be captured.
  static void AddSpins(const SmallGamesScope::SlotMachineSpinEventArgs& args, EventProperties& properties);
};

void SmallGamesAnalyticsListener::Init() {
  const auto& scope = Bus().SmallGamesScope;
  // Logged without a callback, as there is nothing to add.
  On(scope, &SmallGamesScope::DailyBonusTakenEvent, "daily_bonus_taken");
  On(scope, &SmallGamesScope::SlotMachineSpinEvent, "slotmachine_spin", &AddSpins);
}

void SmallGamesAnalyticsListener::AddSpins(const SmallGamesScope::SlotMachineSpinEventArgs& args,
                                           EventProperties& properties) {
  properties = {{"type", protocol::ProgramName(args.SlotMachineType)},
                {"spin_count", args.SpinCount},
                {"free_attempts_count", args.FreeAttemptsCount}};
  // With free attempts the spin is logged without a price, so a missing price does not have to
  // mean an unknown machine.
  if (args.FreeAttemptsCount > 0) {
    return;
  }
  const auto& machines = TablesOf(args)->slot_machine();
  const auto machine =
      std::ranges::find(machines, args.SlotMachineType, &protocol::dic::SlotMachineDic::machine_id);
  // A machine that is not in the tables is still logged with its type and counts, but gets no
  // price.
  if (machine != machines.end()) {
    // A copy, so that working out the total cannot touch the row in the shared tables.
    protocol::ResourceSet price = machine->pay_for_try();
    // The row holds the price of one try, so it is multiplied by the spins: 5 crystals a try and
    // 10 spins give a price_crystals of 50.
    AddPrice(properties, ResourceSetExt::Multiply(price, args.SpinCount));
  }
}

/// The hint guide.
class GuideAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "guide"; }
  void Init() override {
    On(Bus().GuideScope, &GuideScope::GuideStepCompleteEvent, "step_complete",
       [](const auto& args, EventProperties& properties) {
         const guide::GuideConfig& step = *args.Config;
         // Worked out from the layout, not from a flag of its own: a step counts as required when
         // its pointer lays the black shade over the screen. Another overlap type in the guide's
         // settings therefore also changes what is recorded here.
         const bool isRequired = step.Layout().TargetPointer.OverlapType == OverlapType::BLACK_SHADE;
         properties = {
             {"tutorial_id", step.Id.TutorialId}, {"step_id", step.Id.StepId}, {"step_required", isRequired}};
       });
  }
};

// Registered from top to bottom; && stops at the first one that returns false, and those after it
// would stay unregistered.
const bool ARE_KNOWN =
    AnalyticsParts::AddListener<GdEventsAnalyticListener>("GdEventsAnalyticListener") &&
    AnalyticsParts::AddListener<GoalsAnalyticsListener>("GoalsAnalyticsListener") &&
    AnalyticsParts::AddListener<DailyQuestAnalyticsListener>("DailyQuestAnalyticsListener") &&
    AnalyticsParts::AddListener<SmallGamesAnalyticsListener>("SmallGamesAnalyticsListener") &&
    AnalyticsParts::AddListener<GuideAnalyticsListener>("GuideAnalyticsListener");

}  // namespace
