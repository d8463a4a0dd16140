/*
 * Turns tutorial steps, combat moves, notifications and the rating window into analytics events.
 * Each listener subscribes in Init to scopes of the event bus. A subscription gives either an
 * event name, with a function that fills the properties where there are details, or a handler that
 * does the whole work itself. Only the notification listener also writes user properties, through
 * SetSettings and SetChannels. The listeners keep no fields of their own and are registered while
 * the program's statics are initialised.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "engine/device/Notifications.h"
#include "framework/app/IGame.h"
#include "framework/bus/CombatScope.h"
#include "framework/bus/NotificationScope.h"
#include "framework/bus/RateGameScope.h"
#include "framework/bus/Tutorial2Scope.h"
#include "liveops/notifications/GameNotificationsManager.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/Names.h"

namespace {

/// The first session's steps, and the player's moves in all fights, of which those steps are told.
class Tutorial2AnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "tutorial_details"; }
  void Init() override;
};

void Tutorial2AnalyticsListener::Init() {
  // Takes args as auto, so one body serves both the start and the finish event: their argument
  // types need only have Stage and Step.
  const auto step = [](const auto& args, EventProperties& properties) {
    properties = {{"stage", args.Stage}, {"step", args.Step}};
  };
  // An elixir goes out under the same "id" property as a spell, since both events carry it in
  // SpellId. Only the event name tells them apart.
  const auto spell = [](const auto& args, EventProperties& properties) {
    properties.Set("id", args.SpellId);
  };
  On(Bus().Tutorial2Scope, &Tutorial2Scope::TutorialStepStartEvent, "step_start", step);
  On(Bus().Tutorial2Scope, &Tutorial2Scope::TutorialStepFinishEvent, "step_finish", step);
  // No combo is filtered out here, so is_player_step has to pass on whose move it was. The stone
  // type is sent by name, not by number.
  On(Bus().CombatScope, &CombatScope::ComboEvent, "combat_combo",
     [](const auto& args, EventProperties& properties) {
       properties = {{"num_stones", args.NumStones},
                     {"stone_type", protocol::ProgramName(args.StonesType)},
                     {"is_player_step", args.IsPlayersStep}};
     });
  On(Bus().CombatScope, &CombatScope::UseSpellEvent, "use_spell", spell);
  On(Bus().CombatScope, &CombatScope::UseElixirEvent, "use_elixir", spell);
}

/// Reminders, and which of them the player lets through.
class NotificationAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "push"; }
  void Init() override;
  void SetSettings(const BaseEventBusEventArgs& args);
  void SetChannels(const std::vector<std::string>& ids);
};

// Shared by click and receipt, so both events have the same three fixed properties plus the
// payload. The assignment replaces the whole set, so the payload must be added after it. Payload
// names get no prefix: an entry called "sound" becomes a property called "sound".
void AddNotification(const NotificationScope::NotificationEventArgs& args, EventProperties& properties) {
  properties = {
      {"notification_id", args.Id}, {"notification_title", args.Title}, {"notification_body", args.Body}};
  for (const auto& [name, value] : args.DeveloperPayload) {
    properties.Set(name, value);
  }
}

void NotificationAnalyticsListener::Init() {
  const auto& scope = Bus().NotificationScope;
  On(scope, &NotificationScope::NotificationClickedEvent, "notification_clicked", AddNotification);
  On(scope, &NotificationScope::NotificationReceivedEvent, "notification_received", AddNotification);
  // The user properties are renewed before the event is logged. SetSettings sends all groups
  // again, while the event describes only the group in GroupSettings, which must be present.
  On(scope, &NotificationScope::NotificationSettingsChangedEvent, [this](const auto& args) {
    SetSettings(args);
    const notifications::NotificationGroupData& group = *args.GroupSettings;
    LogEvent("notification_settings_changed", {{"group_id", group.GroupId()},
                                               {"group_title", group.Title()},
                                               {"group_enabled", group.IsGroupEnabled()}});
  });
  // The initial settings only fill the user properties; no event is logged for them.
  On(scope, &NotificationScope::NotificationSettingsInitializedEvent,
     [this](const auto& args) { SetSettings(args); });
  On(scope, &NotificationScope::NotificationChannelsInitializedEvent,
     [this](const auto& args) { SetChannels(args.ChannelIds); });
}

// Takes the base argument type, so that both settings events can call it, and reads the groups
// from the manager's model, not from the event. Needs args.Game. Group 3, when enabled, gives the
// prefix followed by "3" with the value true.
void NotificationAnalyticsListener::SetSettings(const BaseEventBusEventArgs& args) {
  const auto model = args.Game->Get<notifications::GameNotificationsManager>()->Model();
  for (const uint32_t id : model->AllGroupIds()) {
    AnalyticsServiceProxy().SetUserProperty(
        std::string(AnalyticsUserPropertyNames::NOTIFICATION_GROUP_PREFIX) + std::to_string(id),
        model->IsGroupEnabled(id));
  }
}

// The ids only say which channels to ask about; whether each is enabled is read from Notifications
// at this moment. The id follows the prefix unchanged, and an empty list sets nothing.
void NotificationAnalyticsListener::SetChannels(const std::vector<std::string>& ids) {
  for (const auto& id : ids) {
    AnalyticsServiceProxy().SetUserProperty(
        std::string(AnalyticsUserPropertyNames::NOTIFICATION_CHANNEL_PREFIX) + id,
        Notifications::Get().IsChannelEnabled(id));
  }
}

/// The window that asks what the player thinks of the game.
class RateGameAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "rate_game"; }
  void Init() override {
    // Only success and request carry a rating; the cancel and the two button events are logged by
    // name alone.
    const auto rate = [](const auto& args, EventProperties& properties) {
      properties.Set("rate", args.Rate);
    };
    const auto& scope = Bus().RateGameScope;
    On(scope, &RateGameScope::RateGameCancelEvent, "rate_game_cancel");
    On(scope, &RateGameScope::RateGameSuccessEvent, "rate_game_success", rate);
    On(scope, &RateGameScope::RateGameRequestEvent, "rate_game_request", rate);
    On(scope, &RateGameScope::StoreButtonClickEvent, "store_button_click");
    On(scope, &RateGameScope::CloseButtonClickedAfterPositiveRateEvent,
       "close_button_click_on_positive_rate");
  }
};

// Initialising this constant is what registers the listeners; its value is not read. && stops at
// the first false, so a listener that is not added keeps those after it from being added too.
const bool ARE_KNOWN =
    AnalyticsParts::AddListener<Tutorial2AnalyticsListener>("Tutorial2AnalyticsListener") &&
    AnalyticsParts::AddListener<NotificationAnalyticsListener>("NotificationAnalyticsListener") &&
    AnalyticsParts::AddListener<RateGameAnalyticsListener>("RateGameAnalyticsListener");

}  // namespace
