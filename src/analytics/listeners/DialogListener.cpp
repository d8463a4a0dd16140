/*
 * Times how long windows stay open and logs an event when one of a few known windows closes.
 * Opening puts an entry with its start time in a list; closing takes the entry out and picks the
 * sender by window id. The offer, bank tab and milestone arrive through other bus events in
 * between and are read at the moment of sending. A change of bank tab ends one step and starts the
 * next in the same entry. When the app quits, whatever is still listed goes through the same
 * closing path.
 */
#include "analytics/AnalyticsParts.h"
#include "app/App.h"
#include "engine/Time.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/bus/UiScope.h"
#include "items/bank/BankWindow.h"
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "items/offers/OptionsOfferWindow.h"
#include "items/offers/SpecialOffersWindow.h"
#include "liveops/events/GdEventWindow.h"
#include "liveops/events/MilestoneData.h"
#include "session/bank/BankModel.h"
#include "session/bank/BankOptionData.h"
#include "ui/tabs/TabBarItemData.h"
#include "ui/windows/DialogWindow.h"

namespace {

using bank::BankTabType;

/// How long the player stays in a dialog, and how he leaves it.
class PopupListener final : public AbstractAnalyticsListener {
 public:
  void Init() override;
  void Dispose() override;

 private:
  /// Without the window's arguments, which would keep what it shows.
  struct OpenedWindow {
    std::string id;
    WindowOpenReasonSource source;
    EventProperties properties;
    /// Of the present step: the bank's tabs are one each.
    int64_t startMicros;
  };

  std::string_view Theme() const override { return "popup"; }

  void HandleOpened(const UiScope::WindowOpenedEventArgs& args);
  void HandleClosed(const std::string& windowId, WindowCloseReason reason);
  void HandleBankTab(uint32_t tabId);
  void HandleQuit();

  // There is at most one entry for an id, since HandleOpened first removes an older one.
  std::vector<OpenedWindow>::iterator Find(std::string_view windowId) {
    return std::ranges::find(_openedWindows, windowId, &OpenedWindow::id);
  }

  void SendDlgOfferEvent(const OpenedWindow& window, WindowCloseReason reason);
  // Exit is a WindowCloseReason when the bank closes, and a BankTabType when the player moves to
  // another tab.
  template <class Exit>
  void SendDlgBankEvent(const OpenedWindow& window, Exit exit);
  void SendMilestoneSelected(const OpenedWindow& window);
  void SendDlgEndlessOptionEvent(const OpenedWindow& window, WindowCloseReason reason);

  std::vector<OpenedWindow> _openedWindows;
  BankTabType _bankTabType = BankTabType::Undefined;
  std::optional<uint32_t> _milestoneNumber;
  uint32_t _selectedOffer = 0;
  // Held apart from the bus subscriptions, so Dispose clears it itself.
  Subscriptions _quitting;
};

/// Nothing for a value that has no name.
template <class E>
EventProperty NameOf(E value) {
  const std::string_view name = EnumName(value);
  return name.empty() ? EventProperty() : EventProperty(std::string(name));
}

const char* OpenType(WindowOpenReasonSource source) {
  return source == WindowOpenReasonSource::DefaultSource ? "manual" : "auto";
}

// From microseconds to whole milliseconds, the rest cut off: 2,500,999 gives 2500.
int64_t StepTime(int64_t startMicros) { return (Time::RealMicros() - startMicros) / 1000; }

void PopupListener::Init() {
  const auto& scope = Bus().UiScope;
  On(scope, &UiScope::WindowOpenedEvent, [this](const auto& args) { HandleOpened(args); });
  On(scope, &UiScope::WindowClosedEvent,
     [this](const auto& args) { HandleClosed(args.WindowId, args.WindowCloseReason); });
  On(scope, &UiScope::OfferSelectionChangedEvent,
     [this](const auto& args) { _selectedOffer = args.BankOptionData->OptionId(); });
  On(scope, &UiScope::BankTabChangedEvent,
     [this](const auto& args) { HandleBankTab(args.TabBarItemData->Id); });
  On(Bus().GdEventsScope, &GdEventsScope::MilestoneSelectedEvent, [this](const auto& args) {
    _milestoneNumber = args.Milestone ? std::optional(args.Milestone->Number()) : std::nullopt;
  });
  _quitting.Listen(App::Instance(), &App::AppQuitEvent, {this, &PopupListener::HandleQuit});
}

void PopupListener::Dispose() {
  _quitting.Clear();
  AbstractAnalyticsListener::Dispose();
}

void PopupListener::HandleOpened(const UiScope::WindowOpenedEventArgs& args) {
  // Windows that are closed by force tell nobody.
  HandleClosed(args.WindowId, WindowCloseReason::unknown);
  // Reset only after the old entry is closed, because its event still reads these values. Without
  // the reset, the first tab of this opening would look like a change from the last tab of the
  // opening before.
  if (args.WindowId == BankWindow::WINDOW_ID) {
    _bankTabType = BankTabType::Undefined;
  } else if (args.WindowId == liveevents::GdEventWindow::WINDOW_ID) {
    _milestoneNumber.reset();
  }
  _openedWindows.push_back(
      {args.WindowId, args.WindowArgs->Source, args.WindowArgs->Properties, Time::RealMicros()});
}

void PopupListener::HandleClosed(const std::string& windowId, WindowCloseReason reason) {
  const auto found = Find(windowId);
  // An ordinary first opening also ends here, as HandleOpened closes before it adds.
  if (found == _openedWindows.end()) {
    return;
  }
  // Taken out before anything is sent. When HandleQuit calls, windowId refers to the id inside
  // this very entry, so from here on only the local copy may be read.
  const OpenedWindow window = std::move(*found);
  _openedWindows.erase(found);
  if (window.id == DialogWindow::WINDOW_ID) {
    LogEvent("dlg_system_message", {{"type", "internet_error"}, {"step_time", StepTime(window.startMicros)}});
  } else if (window.id == SpecialOffersWindow::WINDOW_ID || window.id == OptionsOfferWindow::WINDOW_ID) {
    SendDlgOfferEvent(window, reason);
  } else if (window.id == BankWindow::WINDOW_ID) {
    SendDlgBankEvent(window, reason);
  } else if (window.id == liveevents::GdEventWindow::WINDOW_ID) {
    SendMilestoneSelected(window);
  } else if (window.id == EndlessPaymentOptionsListWindow::WINDOW_ID) {
    SendDlgEndlessOptionEvent(window, reason);
  }
}

// The first named tab sends nothing and leaves the clock at the opening. Say the bank opens at 0
// s, tells of tab A at 0.1 s and of tab B at 5 s, and closes at 8 s: the first event has type A,
// exit B and 5000 ms, the second has type B, the close reason and 3000 ms.
void PopupListener::HandleBankTab(uint32_t tabId) {
  const auto named = static_cast<BankTabType>(tabId);
  const BankTabType tab = EnumName(named).empty() ? BankTabType::Undefined : named;
  // The bank also tells of the tab that it shows when it sells something new.
  if (tab == _bankTabType) {
    return;
  }
  const auto window = Find(BankWindow::WINDOW_ID);
  if (_bankTabType != BankTabType::Undefined && window != _openedWindows.end()) {
    // Must come before _bankTabType changes, because the sender reads it as the tab being left.
    SendDlgBankEvent(*window, tab);
    window->startMicros = Time::RealMicros();
  }
  _bankTabType = tab;
}

void PopupListener::HandleQuit() {
  // Each call removes the front entry, so the loop ends, and the events go out in the order of
  // opening.
  while (!_openedWindows.empty()) {
    HandleClosed(_openedWindows.front().id, WindowCloseReason::unknown);
  }
}

void PopupListener::SendDlgOfferEvent(const OpenedWindow& window, WindowCloseReason reason) {
  LogEvent("dlg_offer", {{"from", NameOf(window.source)},
                         {"exit", NameOf(reason)},
                         {"store_id", _selectedOffer},
                         {"step_time", StepTime(window.startMicros)},
                         {"open_type", OpenType(window.source)}});
}

template <class Exit>
void PopupListener::SendDlgBankEvent(const OpenedWindow& window, Exit exit) {
  LogEvent("dlg_bank", {{"from", NameOf(window.source)},
                        {"exit", NameOf(exit)},
                        {"type", NameOf(_bankTabType)},
                        {"step_time", StepTime(window.startMicros)}});
}

void PopupListener::SendMilestoneSelected(const OpenedWindow& window) {
  const EventProperty* name = window.properties.Find("event_name");
  const EventProperty* id = window.properties.Find("event_id");
  // Without both the name and the id of the event, nothing is logged.
  if (!name || !id) {
    return;
  }
  EventProperties properties{
      {"event_name", *name}, {"params_event_id", *id}, {"step_time", StepTime(window.startMicros)}};
  // With no milestone chosen the key is left out, rather than sent as 0.
  if (_milestoneNumber) {
    properties.Set("milestone_number", *_milestoneNumber);
  }
  LogEvent("dlg_milestone_selected", properties);
}

void PopupListener::SendDlgEndlessOptionEvent(const OpenedWindow& window, WindowCloseReason reason) {
  LogEvent("dlg_endless_option", {{"from", NameOf(window.source)},
                                  {"exit", NameOf(reason)},
                                  {"step_time", StepTime(window.startMicros)},
                                  {"open_type", OpenType(window.source)}});
}

// Initialising this constant is what registers the listener; its value is not read here.
const bool IS_KNOWN = AnalyticsParts::AddListener<PopupListener>("PopupListener");

}  // namespace
