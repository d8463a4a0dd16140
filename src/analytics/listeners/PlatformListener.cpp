/*
 * Reports the player's consent and the attribution data of AppsFlyer. That data passes through
 * WithoutSecrets first. Opened links and successful conversions then go to HandleAttribution,
 * which writes them to the user's properties and logs them, while a failed conversion is only
 * logged.
 */
#include "analytics/AnalyticsParts.h"
#include "framework/bus/PlatformSpecificScope.h"
#include "framework/log/Secrets.h"

namespace {

/// The player's consent, and which advertisement has brought him.
class PlatformSpecificAnalyticsListener final : public AbstractAnalyticsListener {
 public:
  void Init() override;

 private:
  std::string_view Theme() const override { return "misc"; }

  void HandleAttribution(std::string_view name, const PlatformSpecificScope::AppsFlyerEventArgs& args);
};

/// A link may carry more than where it was found.
EventProperties WithoutSecrets(const EventProperties& properties) {
  EventProperties safe;
  for (const auto& [name, value] : properties) {
    // Values that are not text stay as copied here; a text is set again below under the same name,
    // in its masked form.
    safe.Set(name, value);
    if (const auto* text = std::get_if<std::string>(&value)) {
      // The name is joined to the value so that MaskSecrets sees both together, as in "link=abc".
      // The cut afterwards skips the name and the sign, five characters for "link", so masking
      // must leave the length of that prefix alone.
      std::string line = name + "=" + *text;
      MaskSecrets(line, 0);
      safe.Set(name, line.substr(name.size() + 1));
    }
  }
  return safe;
}

void PlatformSpecificAnalyticsListener::Init() {
  using Scope = PlatformSpecificScope;
  const auto& scope = Bus().PlatformSpecificScope;
  On(scope, &Scope::GDPRAgreedEvent, "gdpr_agreed");
  On(scope, &Scope::OnAppsFlyerAppOpenAttributionEvent,
     [this](const auto& args) { HandleAttribution("af_app_open_attribution", args); });
  On(scope, &Scope::OnAppsFlyerConversionDataFailEvent, "af_conversion_data_fail",
     [](const auto& args, EventProperties& properties) {
       properties = WithoutSecrets(args.GetEventProperties());
     });
  On(scope, &Scope::OnAppsFlyerConversionDataSuccessEvent,
     [this](const auto& args) { HandleAttribution("af_conversion_data_success", args); });
}

void PlatformSpecificAnalyticsListener::HandleAttribution(
    std::string_view name, const PlatformSpecificScope::AppsFlyerEventArgs& args) {
  const EventProperties properties = WithoutSecrets(args.AfProperties);
  // Each attribution property becomes a user property under its own name, without a prefix, before
  // the event is logged with the same set.
  for (const auto& [property, value] : properties) {
    AnalyticsServiceProxy().SetUserProperty(property, value);
  }
  LogEvent(name, properties);
}

const bool IS_KNOWN =
    AnalyticsParts::AddListener<PlatformSpecificAnalyticsListener>("PlatformSpecificAnalyticsListener");

}  // namespace
