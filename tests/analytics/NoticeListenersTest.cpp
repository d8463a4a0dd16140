/*
 * Checks the listeners for tutorial steps, ratings and notifications. Three tests are tables in
 * which a row raises one bus event on a listener and lists the calls it has to make. The last one
 * runs a whole game instead: it flips a real notification group and compares everything that a
 * recording service has heard.
 */
#include "framework/bus/CombatScope.h"
#include "framework/bus/NotificationScope.h"
#include "framework/bus/RateGameScope.h"
#include "framework/bus/Tutorial2Scope.h"
#include "liveops/notifications/GameNotificationsManager.h"
#include "protocol/ModCombat.pb.h"
#include "tests/analytics/ListenedGame.h"
#include "tests/session/WholeGame.h"

namespace {

TEST(Tutorial2AnalyticsListener, TellsOfStepsAndMoves) {
  TestEngine test;
  // Start and finish have the same two fields, so one generic lambda fills the args of both; the
  // spell's does so for elixirs too.
  const auto step = [](auto& args) {
    args.Stage = "first_fight";
    args.Step = 3;
  };
  const auto spell = [](auto& args) { args.SpellId = 4; };
  const EventProperties told{{"stage", "first_fight"}, {"step", 3}};
  // Steps and fights lie in different scopes of the bus, and a pointer to the scope's member picks
  // the one to raise in.
  const auto steps = &EventBus::Tutorial2Scope;
  const auto fights = &EventBus::CombatScope;
  // The stone arrives as RED and is told as Red. Nothing in the args says who made the move, so
  // is_player_step is false.
  PlayTable(
      KnownListener("Tutorial2AnalyticsListener"),
      {{Raise(steps, &Tutorial2Scope::TutorialStepStartEvent, step), "tutorial_details/step_start", told},
       {Raise(steps, &Tutorial2Scope::TutorialStepFinishEvent, step), "tutorial_details/step_finish", told},
       {Raise(fights, &CombatScope::ComboEvent,
              [](auto& args) {
                args.NumStones = 4;
                args.StonesType = protocol::combat::RED;
              }),
        "tutorial_details/combat_combo",
        {{"num_stones", 4}, {"stone_type", "Red"}, {"is_player_step", false}}},
       {Raise(fights, &CombatScope::UseSpellEvent, spell), "tutorial_details/use_spell", {{"id", 4u}}},
       {Raise(fights, &CombatScope::UseElixirEvent, spell), "tutorial_details/use_elixir", {{"id", 4u}}}});
}

TEST(RateGameAnalyticsListener, TellsWhatThePlayerThinks) {
  TestEngine test;
  const auto scope = &EventBus::RateGameScope;
  // Request and success carry the rating; the cancellation and the two button clicks are told by
  // name alone.
  const auto rate = [](auto& args) { args.Rate = 5; };
  PlayTable(KnownListener("RateGameAnalyticsListener"),
            {{Raise(scope, &RateGameScope::RateGameCancelEvent), "rate_game/rate_game_cancel"},
             {Raise(scope, &RateGameScope::RateGameRequestEvent, rate),
              "rate_game/rate_game_request",
              {{"rate", 5u}}},
             {Raise(scope, &RateGameScope::RateGameSuccessEvent, rate),
              "rate_game/rate_game_success",
              {{"rate", 5u}}},
             {Raise(scope, &RateGameScope::StoreButtonClickEvent), "rate_game/store_button_click"},
             {Raise(scope, &RateGameScope::CloseButtonClickedAfterPositiveRateEvent),
              "rate_game/close_button_click_on_positive_rate"}});
}

TEST(NotificationAnalyticsListener, TellsOfReminders) {
  TestEngine test;
  const auto scope = &EventBus::NotificationScope;
  // Entries of the developer's payload win over fields of the same name: Ready gives way to Mill,
  // while level is simply added. Initialized channels give one user property each, in their order,
  // and no event.
  PlayTable(
      KnownListener("NotificationAnalyticsListener"),
      {{Raise(scope, &NotificationScope::NotificationClickedEvent,
              [](auto& args) {
                args.Id = "4";
                args.Title = "Ready";
                args.Body = "Your mill is built";
              }),
        "push/notification_clicked",
        {{"notification_id", "4"},
         {"notification_title", "Ready"},
         {"notification_body", "Your mill is built"}}},
       {Raise(scope, &NotificationScope::NotificationReceivedEvent,
              [](auto& args) {
                args.Id = "4";
                args.Title = "Ready";
                args.DeveloperPayload = {{"notification_title", "Mill"}, {"level", 2}};
              }),
        "push/notification_received",
        {{"notification_id", "4"}, {"notification_title", "Mill"}, {"notification_body", ""}, {"level", 2}}},
       {Raise(scope, &NotificationScope::NotificationChannelsInitializedEvent,
              [](auto& args) {
                args.ChannelIds = {"ENERGY_REGEN", "DAILY_BONUS"};
              }),
        {{"SetUserProperty", {{"notification_channel_enabled_ENERGY_REGEN", true}}},
         {"SetUserProperty", {{"notification_channel_enabled_DAILY_BONUS", true}}}}}});
}

using NotificationSwitches = WholeGame;

TEST_F(NotificationSwitches, AreToldOfAllGroups) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto listener = KnownListener("NotificationAnalyticsListener");
  const auto service = Make<RecordingService>();
  // The switch below is made in the game's own model, so the listener has to hear the global bus
  // and not one made for the test.
  listener->SetEventBus(&EventBus::Instance());
  listener->Init();
  listener->AddService(service);
  const auto model = ::Game::Find<notifications::GameNotificationsManager>()->Model();
  // Needs a game with at least two groups, as at(1) takes the second.
  const auto group = model->GetGroup(model->AllGroupIds().at(1));
  // The opposite of the present state, so the switch is a real change whatever the group starts
  // with.
  const bool isOn = !group->IsGroupEnabled();
  group->SetIsGroupEnabled(isOn);
  listener->Dispose();

  // One switch tells the state of all groups again and then names the changed one. The model is
  // asked after the switch, so that group stands here with its new state.
  std::vector<AnalyticsCall> expected;
  for (const uint32_t id : model->AllGroupIds()) {
    expected.push_back({"SetUserProperty",
                        {{"notification_group_enabled_" + std::to_string(id), model->IsGroupEnabled(id)}}});
  }
  expected.push_back(
      {"push/notification_settings_changed",
       {{"group_id", group->GroupId()}, {"group_title", group->Title()}, {"group_enabled", isOn}}});
  EXPECT_EQ(service->calls, expected);
}

}  // namespace
