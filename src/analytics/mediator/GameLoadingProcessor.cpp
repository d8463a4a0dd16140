/*
 * Turns loading progress and refused logins into `GameLoadingEvent` on the bus. The first
 * `game_loading` event starts the clock and later ones only renew the percentage. Completion
 * publishes the time and clears `_loading`, so that the next progress starts a new measurement.
 */
#include "analytics/mediator/GameLoadingProcessor.h"

#include "engine/Rounding.h"
#include "engine/Time.h"
#include "framework/bus/AnalyticsEventMediatorScope.h"
#include "framework/EventBus.h"

namespace {

EventProperty ValueOr(const EventProperties& properties, std::string_view name, EventProperty other) {
  const EventProperty* value = properties.Find(name);
  return value ? *value : std::move(other);
}

void Publish(std::string_view theme, EventProperties properties) {
  EventBus::Instance().AnalyticsEventMediatorScope->GameLoadingEvent.Publish([&](auto& args) {
    args.EventTheme = theme;
    args.Properties = std::move(properties);
  });
}

}  // namespace

// Needs `_loading`, which both callers check first. From a start at 1000000 to a reading of
// 2520400 it gives 1520 milliseconds.
int64_t GameLoadingProcessor::StepTime() const {
  return ToWhole<int64_t>(RoundToEven(static_cast<double>(Time::RealMicros() - _loading->start) / 1000));
}

void GameLoadingProcessor::ProcessApp(std::string_view eventName, const EventProperties& properties) {
  if (eventName == "game_loading") {
    if (!_loading) {
      _loading = {Time::RealMicros()};
    }
    // Progress that names no percentage keeps the last one known.
    _loading->percent = ValueOr(properties, "percent", _loading->percent);
  } else if (eventName == "game_loading_complete" && _loading) {
    Publish("app", {{"step_time", StepTime()}, {"result", "complete"}});
    _loading.reset();
  }
}

void GameLoadingProcessor::ProcessAuth(std::string_view eventName, const EventProperties& properties) {
  if (eventName == "login_error" && _loading) {
    // `_loading` stays as it is, so a second refusal is published too, with its time counted from
    // the same start.
    Publish("auth", {{"percent", _loading->percent},
                     {"step_time", StepTime()},
                     {"result", "fail"},
                     {"error_code", ValueOr(properties, "error_code", -1)},
                     {"short_desc", ValueOr(properties, "error_message", "unknown")},
                     {"pack_id", "auth"}});
  }
}
