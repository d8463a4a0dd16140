/*
 * Carries the mediator's two bus events on to the analytics services, under one common theme and
 * with names of their own.
 */
#include "analytics/AnalyticsParts.h"
#include "framework/bus/AnalyticsEventMediatorScope.h"

namespace {

/// Tells the services what the mediator has derived.
class AnalyticsEventMediatorListener final : public AbstractAnalyticsListener {
 public:
  void Init() override {
    const auto& scope = Bus().AnalyticsEventMediatorScope;
    On(scope, &AnalyticsEventMediatorScope::GameLoadingEvent, "game_loading", Nest);
    On(scope, &AnalyticsEventMediatorScope::TutorialStepEvent, "tutorial_step_new", Nest);
  }

 private:
  std::string_view Theme() const override { return "analytics_event_mediator"; }

  // `Theme` is the same for both events, so the theme they came from travels as a property. Their
  // own properties go in as one nested object, where their names can't clash with `event_theme`.
  static void Nest(const AnalyticsEventMediatorScope::AnalyticsEventMediatorArgs& args,
                   EventProperties& properties) {
    properties.Set("event_theme", args.EventTheme);
    properties.Set("properties", std::make_shared<const EventProperties>(args.Properties));
  }
};

const bool IS_KNOWN =
    AnalyticsParts::AddListener<AnalyticsEventMediatorListener>("AnalyticsEventMediatorListener");

}  // namespace
