/*
 * Checks the listeners that follow settings, windows, tooltips and popups. Small helpers return
 * Happenings, functions that raise one event on a given bus, and the tables pair these with the
 * calls expected. The popup rows form a story: a window is opened, time passes, tabs or milestones
 * are chosen, and the report comes when a step ends. Their order therefore matters, since the
 * listener remembers what earlier rows did and measures time on the test engine's clock.
 */
#include "app/App.h"
#include "data/player/UserSettings.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/bus/SettingsScope.h"
#include "framework/bus/UiScope.h"
#include "liveops/events/GdEventCategories.h"
#include "liveops/events/GdEventData.h"
#include "liveops/events/MilestoneData.h"
#include "player/accounts/AccountWindow.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicOptions.pb.h"
#include "session/bank/BankOptionData.h"
#include "tests/analytics/ListenedGame.h"
#include "ui/tabs/TabBarItemData.h"
#include "ui/tooltips/ToolTipData.h"

using Source = WindowOpenReasonSource;

namespace {

using Happening = std::function<void(EventBus&)>;

// Expected side of a row whose event must cause no analytics call.
const std::vector<AnalyticsCall> NOTHING;
constexpr const char* BANK = "Prefabs/UI/Windows/Bank/BankWindow";
constexpr const char* LIVE_EVENT = "Prefabs/UI/Windows/GdEvents/GdEventWindow";
constexpr const char* OFFER = "Prefabs/UI/Windows/SpecialOffers/OptionsOfferWindow";
constexpr const char* ENDLESS =
    "Prefabs/UI/Windows/EndlessPaymentOptionsList/EndlessPaymentOptionsListWindow";

// Copies both arguments into the returned function, which runs later, when its row is played. This
// form serves windows that need arguments of their own type, such as the account window.
Happening Opens(const std::string& window, const Ref<BaseWindowArgs>& with) {
  return Raise(&EventBus::UiScope, &UiScope::WindowOpenedEvent, [=](auto& args) {
    args.WindowId = window;
    args.WindowArgs = with;
  });
}

// Wraps a source and extra properties in plain window arguments. A row that names no source
// reports "DefaultSource".
Happening Opens(const std::string& window, Source source = Source::DefaultSource,
                const EventProperties& properties = {}) {
  const auto with = Make<BaseWindowArgs>();
  with->Source = source;
  with->Properties = properties;
  return Opens(window, with);
}

TEST(SettingsAnalyticsListener, TellsWhatIsOn) {
  TestEngine test;
  const auto settings = Make<UserSettings>();
  // Two switches are turned off so that a listener mixing up its settings, or sending true
  // throughout, would fail; the other four are expected to be on without being touched.
  settings->MusicEnabled = false;
  settings->CombatSpellAnimationsEnabled = false;
  const auto fill = [=](auto& args) { args.UserSettings = settings; };
  std::vector<AnalyticsCall> calls{{"SetUserProperty", {{"settings_guide", true}}},
                                   {"SetUserProperty", {{"settings_music", false}}},
                                   {"SetUserProperty", {{"settings_sound", true}}},
                                   {"SetUserProperty", {{"settings_animated_stones", true}}},
                                   {"SetUserProperty", {{"settings_spell_animations", false}}},
                                   {"SetUserProperty", {{"settings_world_movement_animations", true}}}};
  // A change repeats the six user properties and then adds one event. Initialising sends the
  // properties alone.
  auto changed = calls;
  changed.push_back({"settings/changed", {}});
  const auto scope = &EventBus::SettingsScope;
  PlayTable(KnownListener("SettingsAnalyticsListener"),
            {{Raise(scope, &SettingsScope::SettingsInitializedEvent, fill), calls},
             {Raise(scope, &SettingsScope::SettingsChangedEvent, fill), changed}});
}

TEST(UiAnalyticsListener, TellsWhichWindowsOpen) {
  TestEngine test;
  const ListenedGame game("accounts { account_id: 3 messages { content_string_id: 92 message: 'Craft' } }");
  const auto account = Make<AccountWindowArgs>(Ref<AccountsController>(),
                                               game.game->Get<AccountsManager>()->Model()->TryGetAccount(3));
  // Arguments without an account: the window is still reported, but with the source only, without
  // account_id and account_title.
  const auto nobody = Make<AccountWindowArgs>(Ref<AccountsController>(), Ref<AccountDataDecorator>());
  const std::string windows = "Prefabs/UI/Windows/";
  const EventProperties byPlayer{{"source", "DefaultSource"}};
  // Window ids are matched with regard to case, so the bank's path in lower case gives nothing.
  // The live event row shows that properties given with the window arguments are passed on next to
  // the source.
  PlayTable(
      KnownListener("UiAnalyticsListener"),
      {{Opens(BANK, Source::ResourceBarClick), "ui/bank_window_opened", {{"source", "ResourceBarClick"}}},
       {Opens("prefabs/ui/windows/bank/bankwindow"), NOTHING},
       {Opens(windows + "Discounts/DiscountsWindow"), "ui/discounts_window_opened", byPlayer},
       {Opens(windows + "SpecialOffers/SpecialOffersWindow"), "ui/special_offers_window_opened", byPlayer},
       {Opens(windows + "Market/MarketWindow"), "ui/market_window_opened", byPlayer},
       {Opens(windows + "Inventory/ArtifactComparerWindow"), "ui/artifact_comparer_window_opened", byPlayer},
       {Opens(windows + "Accounts/AccountsListWindow"), "ui/account_list_window_opened", byPlayer},
       {Opens(windows + "Accounts/AccountWindow", account),
        "ui/account_window_opened",
        {{"source", "DefaultSource"}, {"account_id", 3u}, {"account_title", "Craft"}}},
       {Opens(windows + "Accounts/AccountWindow", nobody), "ui/account_window_opened", byPlayer},
       {Opens(windows + "RateGameWindow"), "ui/rate_game_window_opened", byPlayer},
       {Opens(windows + "GdEvents/GdEventListWindow"), "ui/gdevents_list_opened", byPlayer},
       {Opens(LIVE_EVENT, Source::Lobby, {{"event_name", "Harvest"}, {"event_id", 3u}}),
        "ui/gdevent_opened",
        {{"source", "Lobby"}, {"event_name", "Harvest"}, {"event_id", 3u}}}});
}

// Plays both roles a tooltip event needs: it is the source and also its own data provider. The
// path given to its data is what the listener reports as tooltip_id.
struct HoveredThing final : Object, IToolTipSource, IToolTipDataProvider {
  IToolTipDataProvider& ToolTipDataProvider() override { return *this; }
  Vector2 GetStartPosition() const override { return {}; }
  Ref<BaseToolTipData> GetData() override {
    return Make<ToolTipData<std::string>>("Prefabs/UI/ToolTip/Hint");
  }
};

TEST(UiAnalyticsListener, TellsOfTheFirstTooltipsOnly) {
  TestEngine test;
  const auto thing = Make<HoveredThing>();
  const auto hovers =
      Raise(&EventBus::UiScope, &UiScope::ToolTipShownEvent, [=](auto& args) { args.ToolTipSource = thing; });
  // One row used four times below. The fifth hover is the same event and must give nothing, so the
  // listener has to count across rows; the effect that follows is still reported, so the limit
  // doesn't silence the listener as a whole.
  const ListenerRow shown(hovers, "ui/tooltip_shown", {{"tooltip_id", "Prefabs/UI/ToolTip/Hint"}});
  PlayTable(KnownListener("UiAnalyticsListener"), {shown,
                                                   shown,
                                                   shown,
                                                   shown,
                                                   {hovers, NOTHING},
                                                   {Raise(&EventBus::UiScope, &UiScope::FxActivatedEvent,
                                                          [](auto& args) {
                                                            args.FxName = "snow";
                                                            args.LongTapped = true;
                                                          }),
                                                    "ui/fx_shown",
                                                    {{"fx_name", "snow"}, {"long_tapped", true}}}});
}

// Gives the popup tests steps that take time. Each helper captures this and moves the engine's
// clock when its row is played, not when the table is built.
struct PopupListener : testing::Test {
  Happening Closes(const std::string& window, WindowCloseReason reason, double after) {
    return [=, this](EventBus& bus) {
      // The clock moves before the event is raised, so the listener counts this time as part of
      // the step that the event ends.
      test.Advance(after);
      Raise(&EventBus::UiScope, &UiScope::WindowClosedEvent, [&](auto& args) {
        args.WindowId = window;
        args.WindowCloseReason = reason;
      })(bus);
    };
  }
  // Like Closes, waits first and then raises the event. The tab's label is left empty, as the
  // expected names follow from the number alone.
  Happening ChoosesTab(uint32_t tab, double after) {
    return [=, this](EventBus& bus) {
      test.Advance(after);
      Raise(&EventBus::UiScope, &UiScope::BankTabChangedEvent,
            [&](auto& args) { args.TabBarItemData = Make<TabBarItemData<>>("", tab); })(bus);
    };
  }
  // Shapes one bank report: type is the tab being left, exit is the tab gone to or the reason for
  // closing, and from is the source the window was opened with.
  static EventProperties BankStep(const char* from, const char* exit, const char* type, int64_t millis) {
    return {{"from", from}, {"exit", exit}, {"type", type}, {"step_time", millis}};
  }

  TestEngine test;
};

TEST_F(PopupListener, TellsHowLongDialogsStayOpen) {
  const auto option = Make<bank::BankOptionData>(bank::BankOptionData::Type{});
  // The option's id, 17, is reported as store_id once it has been selected in the offer.
  option->BaseOption = Read<protocol::dic::BaseOption>("option_id: 17");
  const char* dialog = "Prefabs/UI/Windows/DialogWindow";
  // Quitting goes through the App and not through the bus, so the parameter stays unnamed. Two
  // seconds pass first, which gives the step_time of 2000.
  const Happening quits = [this](EventBus&) {
    test.Advance(2);
    App::Instance().AppQuitEvent();
  };
  // Seconds are cut to whole milliseconds, not rounded: 4.2507 gives 4250. A second close of the
  // same dialog is silent because its step has already ended. A scheduled offer counts as opened
  // "auto", a default source as "manual". Quitting ends the step still open with the exit
  // "unknown", and quitting again finds nothing left to report.
  PlayTable(KnownListener("PopupListener"), {{Opens(dialog), NOTHING},
                                             {Closes(dialog, WindowCloseReason::button, 4.2507),
                                              "popup/dlg_system_message",
                                              {{"type", "internet_error"}, {"step_time", int64_t{4250}}}},
                                             {Closes(dialog, WindowCloseReason::button, 1), NOTHING},
                                             {Opens(OFFER, Source::Scheduled), NOTHING},
                                             {Raise(&EventBus::UiScope, &UiScope::OfferSelectionChangedEvent,
                                                    [=](auto& args) { args.BankOptionData = option; }),
                                              NOTHING},
                                             {Closes(OFFER, WindowCloseReason::outside, 1),
                                              "popup/dlg_offer",
                                              {{"from", "Scheduled"},
                                               {"exit", "outside"},
                                               {"store_id", 17u},
                                               {"step_time", int64_t{1000}},
                                               {"open_type", "auto"}}},
                                             {Opens("Prefabs/UI/Windows/Market/MarketWindow"), NOTHING},
                                             {Opens(ENDLESS), NOTHING},
                                             {quits,
                                              "popup/dlg_endless_option",
                                              {{"from", "DefaultSource"},
                                               {"exit", "unknown"},
                                               {"step_time", int64_t{2000}},
                                               {"open_type", "manual"}}},
                                             {quits, NOTHING}});
}

TEST_F(PopupListener, TellsOfEachStepInTheBank) {
  // Choosing the current tab again doesn't restart its time: 1 and 2 seconds on tab 3 add up to
  // 3000. Moving to tab 2 reports TabCr as left and TabOnx as the exit. Closing before a tab is
  // chosen reports "Undefined". Opening the bank while it is open ends the old visit as "unknown",
  // with its old source. Leaving the nameless tab 9 reports nothing, but its second is carried
  // over, so tab 2 ends with 1 + 1 seconds, 2000.
  PlayTable(KnownListener("PopupListener"),
            {{Opens(BANK, Source::ResourceBarClick), NOTHING},
             {ChoosesTab(3, 0), NOTHING},
             // Shown anew.
             {ChoosesTab(3, 1), NOTHING},
             {ChoosesTab(2, 2), "popup/dlg_bank", BankStep("ResourceBarClick", "TabOnx", "TabCr", 3000)},
             {Closes(BANK, WindowCloseReason::close, 2), "popup/dlg_bank",
              BankStep("ResourceBarClick", "close", "TabOnx", 2000)},
             {Opens(BANK), NOTHING},
             {Closes(BANK, WindowCloseReason::close, 1), "popup/dlg_bank",
              BankStep("DefaultSource", "close", "Undefined", 1000)},
             // Closed by force, which nobody is told.
             {Opens(BANK), NOTHING},
             {ChoosesTab(4, 1), NOTHING},
             {Opens(BANK, Source::Discounts), "popup/dlg_bank",
              BankStep("DefaultSource", "unknown", "TabGS", 1000)},
             // A tab without a name.
             {ChoosesTab(1, 0), NOTHING},
             {ChoosesTab(9, 1), "popup/dlg_bank", BankStep("Discounts", "Undefined", "TabBr", 1000)},
             {ChoosesTab(2, 1), NOTHING},
             {Closes(BANK, WindowCloseReason::close, 1), "popup/dlg_bank",
              BankStep("Discounts", "close", "TabOnx", 2000)}});
}

TEST_F(PopupListener, TellsWhichMilestoneThePlayerLookedAt) {
  // The milestone has no event data behind it, so the event's name and id in the report have to
  // come from the window's arguments.
  const auto milestone = Make<liveevents::MilestoneData>(
      Ref<liveevents::GdEventData>(), Read<protocol::dic::GameEventDic::Milestone>("milestone_number: 4"));
  const auto looks = Raise(&EventBus::GdEventsScope, &GdEventsScope::MilestoneSelectedEvent,
                           [=](auto& args) { args.Milestone = milestone; });
  const EventProperties harvest{{"event_name", "Harvest"}, {"event_id", 3u}};
  // The window's event_id is reported under another key, params_event_id; the name keeps its key.
  EventProperties seen{{"event_name", "Harvest"}, {"params_event_id", 3u}, {"step_time", int64_t{1000}}};
  EventProperties looked = seen;
  looked.Set("milestone_number", 4u);
  // Used for all three visits; each time it is played it adds one second, hence the step_time of
  // 1000.
  const Happening closes = Closes(LIVE_EVENT, WindowCloseReason::close, 1);
  // The second visit expects no milestone_number, so the choice made in the first must be
  // forgotten on closing. A window opened without the event's properties gives no report when it
  // closes.
  PlayTable(KnownListener("PopupListener"), {{Opens(LIVE_EVENT, Source::DefaultSource, harvest), NOTHING},
                                             {looks, NOTHING},
                                             {closes, "popup/dlg_milestone_selected", looked},
                                             {Opens(LIVE_EVENT, Source::DefaultSource, harvest), NOTHING},
                                             {closes, "popup/dlg_milestone_selected", seen},
                                             {Opens(LIVE_EVENT), NOTHING},
                                             {closes, NOTHING}});
}

}  // namespace
