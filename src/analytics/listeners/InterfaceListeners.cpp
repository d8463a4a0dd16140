/*
 * Mirrors the player's settings into user properties and logs the opening of certain windows, the
 * first tooltips and the effects shown. Both settings events write the whole set of properties,
 * and a change also logs an event. For windows, a table gives the event name and a function that
 * draws further properties from the window's arguments; windows outside the table are ignored. The
 * tooltip counter is the only state kept here.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "data/player/UserSettings.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/bus/SettingsScope.h"
#include "framework/bus/UiScope.h"
#include "framework/PropertyText.h"
#include "items/bank/BankWindow.h"
#include "items/comparer/ArtifactComparerWindow.h"
#include "items/market/MarketWindow.h"
#include "items/offers/SpecialOffersWindow.h"
#include "liveops/events/GdEventListWindow.h"
#include "liveops/events/GdEventWindow.h"
#include "liveops/rating/RateGameWindow.h"
#include "player/accounts/AccountsListWindow.h"
#include "player/accounts/AccountWindow.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountDataDecorator.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/discounts/DiscountsWindow.h"

namespace {

/// What the player has switched on and off.
class SettingsAnalyticsListener final : public AbstractAnalyticsListener {
 public:
  void Init() override;

 private:
  std::string_view Theme() const override { return "settings"; }
  void SetSettings(const UserSettings& settings);
};

void SettingsAnalyticsListener::Init() {
  // The first load only sets the properties; no event is logged, since the player has changed
  // nothing.
  On(Bus().SettingsScope, &SettingsScope::SettingsInitializedEvent,
     [this](const auto& args) { SetSettings(*args.UserSettings); });
  On(Bus().SettingsScope, &SettingsScope::SettingsChangedEvent, [this](const auto& args) {
    // Set before the event, so that the change is logged with the new values already in place.
    SetSettings(*args.UserSettings);
    LogEvent("changed");
  });
}

void SettingsAnalyticsListener::SetSettings(const UserSettings& settings) {
  using namespace AnalyticsUserPropertyNames;
  // All six are written each time, whichever one has changed. The pairs must share one type for
  // the list to be deduced, so a new setting has to be a bool like the rest.
  for (const auto& [property, isOn] : {
           std::pair(SETTINGS_GUIDE, settings.GuideEnabled()),
           std::pair(SETTINGS_MUSIC, settings.MusicEnabled),
           std::pair(SETTINGS_SOUND, settings.SoundEnabled),
           std::pair(SETTINGS_ANIMATED_STONES, settings.CombatAnimationsEnabled),
           std::pair(SETTINGS_SPELL_ANIMATIONS, settings.CombatSpellAnimationsEnabled),
           std::pair(SETTINGS_WORLD_MOVEMENT_ANIMATIONS, settings.WorldMovementAnimationsEnabled),
       }) {
    AnalyticsServiceProxy().SetUserProperty(property, isOn);
  }
}

/// Which windows the player opens, and the first tooltips that he reads.
class UiAnalyticsListener final : public AbstractAnalyticsListener {
 public:
  void Init() override;

 private:
  static constexpr int MaxToolTipEventNum = 3;

  std::string_view Theme() const override { return "ui"; }
  void HandleWindowOpened(const UiScope::WindowOpenedEventArgs& args);
  void HandleToolTipShown(const UiScope::ToolTipShownEventArgs& args);

  // Counts over the life of the listener. With a maximum of 3, tooltips are logged at counts 0, 1,
  // 2 and 3, which makes four; at 4 the test stops the rest.
  int _toolTipEventCounterCounter = 0;
};

// Stands in for windows that have nothing to add, so getMore is never null and can be called
// without a test.
EventProperties NoMore(const BaseWindowArgs&) { return {}; }

// The arguments arrive as their base type, so the cast checks what they really are. With other
// arguments, no account or no row, the window is still logged, just without the account.
EventProperties AccountOf(const BaseWindowArgs& args) {
  const auto* window = dynamic_cast<const AccountWindowArgs*>(&args);
  if (!window || !window->Account || !window->Account->AccountDic()) {
    return {};
  }
  const auto& row = *window->Account->AccountDic();
  return {{"account_id", row.account_id()}, {"account_title", AccountDicExt::GetTitle(row)}};
}

EventProperties GivenProperties(const BaseWindowArgs& args) { return args.Properties; }

// A row with two values gets NoMore from the default above. To log another window, add a row here;
// HandleWindowOpened needs no change.
const struct {
  std::string_view window;
  const char* name;
  EventProperties (*getMore)(const BaseWindowArgs&) = NoMore;
} LOGGED_WINDOWS[] = {
    {BankWindow::WINDOW_ID, "bank_window_opened"},
    {DiscountsWindow::WINDOW_ID, "discounts_window_opened"},
    {SpecialOffersWindow::WINDOW_ID, "special_offers_window_opened"},
    {MarketWindow::WINDOW_ID, "market_window_opened"},
    {ArtifactComparerWindow::WINDOW_ID, "artifact_comparer_window_opened"},
    {AccountsListWindow::WINDOW_ID, "account_list_window_opened"},
    {AccountWindow::WINDOW_ID, "account_window_opened", AccountOf},
    {RateGameWindow::WINDOW_ID, "rate_game_window_opened"},
    {liveevents::GdEventListWindow::WINDOW_ID, "gdevents_list_opened"},
    {liveevents::GdEventWindow::WINDOW_ID, "gdevent_opened", GivenProperties},
};

void UiAnalyticsListener::Init() {
  const auto& scope = Bus().UiScope;
  // Windows and tooltips go to handlers that may decide to log nothing, while each effect is
  // logged as it comes.
  On(scope, &UiScope::WindowOpenedEvent, [this](const auto& args) { HandleWindowOpened(args); });
  On(scope, &UiScope::ToolTipShownEvent, [this](const auto& args) { HandleToolTipShown(args); });
  On(scope, &UiScope::FxActivatedEvent, "fx_shown", [](const auto& args, EventProperties& properties) {
    properties = {{"fx_name", args.FxName}, {"long_tapped", args.LongTapped}};
  });
}

void UiAnalyticsListener::HandleWindowOpened(const UiScope::WindowOpenedEventArgs& args) {
  // The row type has no name, so a lambda picks out the id to compare.
  const auto logged =
      std::ranges::find(LOGGED_WINDOWS, args.WindowId, [](const auto& row) { return row.window; });
  if (logged == std::end(LOGGED_WINDOWS)) {
    return;
  }
  EventProperties properties{{"source", PropertyText(EnumProperty::Of(args.WindowArgs->Source))}};
  // getMore returns a temporary, which the loop keeps alive until it ends.
  for (const auto& [name, value] : logged->getMore(*args.WindowArgs)) {
    properties.Set(name, value);
  }
  LogEvent(logged->name, properties);
}

void UiAnalyticsListener::HandleToolTipShown(const UiScope::ToolTipShownEventArgs& args) {
  // One more than the number says, which whoever reads the records is used to.
  if (_toolTipEventCounterCounter > MaxToolTipEventNum) {
    return;
  }
  ++_toolTipEventCounterCounter;
  LogEvent("tooltip_shown", {{"tooltip_id", args.ToolTipSource->ToolTipDataProvider().GetData()->Id}});
}

// Registers both listeners as the constant is initialised; the second only if the first returns
// true.
const bool ARE_KNOWN = AnalyticsParts::AddListener<SettingsAnalyticsListener>("SettingsAnalyticsListener") &&
                       AnalyticsParts::AddListener<UiAnalyticsListener>("UiAnalyticsListener");

}  // namespace
