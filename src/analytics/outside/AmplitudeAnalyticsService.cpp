/*
 * Passes events, revenue and user properties to the `Amplitude` object in `OutsideServices`. User
 * properties first go through `Convert`, which brings a value to a kind the service takes, or logs
 * an error and sends nothing. Event and revenue properties are handed over as they are.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "app/platform/OutsideServices.h"
#include "engine/io/Assets.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"
#include "framework/PropertyText.h"

namespace {

/// The service's own kind of a user property; none if it takes no such value.
struct Converted {
  // Widened because the upper half of the range doesn't fit a signed 32-bit number: 4294967295
  // stays itself.
  EventProperty operator()(uint32_t value) const { return int64_t{value}; }
  EventProperty operator()(uint64_t value) const { return static_cast<float>(value); }
  // An empty result is the sign of refusal that `Convert` looks for. Enums and nested properties
  // are refused in the same way.
  EventProperty operator()(std::monostate) const { return {}; }
  EventProperty operator()(const EnumProperty&) const { return {}; }
  EventProperty operator()(const std::shared_ptr<const EventProperties>&) const { return {}; }
  // Takes the kinds that have no overload above, such as texts and truth values, and leaves them
  // unchanged. For the others the plain overloads win over the template.
  template <class T>
  EventProperty operator()(const T& value) const {
    return value;
  }
};

/// Tells Amplitude everything.
class AmplitudeAnalyticsService final : public Object, public IAnalyticsService {
 public:
  void Init(const std::string& userId, const std::string& serverName,
            const IDeviceIDProvider& deviceIDProvider) override {
    const auto& settings =
        Assets::Get().Settings<AmplitudeSettingsDataAsset>(ResourcesConfigPaths::AmplitudeSettings);
    Debug::Log("Amplitude: init for {}", userId);
    // The settings depend on the server the player is on.
    Amplitude().Init(settings.GetSettingsForServer(serverName), userId);
    // Set once and after `Init`, by the same path as other user properties.
    SetUserPropertyOnce(AnalyticsUserPropertyNames::ZUK_DEVICE_ID, deviceIDProvider.GetDeviceId(userId));
  }

  void SetUserPropertyOnce(std::string_view property, const EventProperty& value) override {
    Convert("log", property, value,
            [&](const EventProperty& own) { Amplitude().SetOnceUserProperty(property, own); });
  }
  void SetUserProperty(std::string_view property, const EventProperty& value) override {
    Convert("log", property, value,
            [&](const EventProperty& own) { Amplitude().SetUserProperty(property, own); });
  }
  void AddUserProperty(std::string_view property, const EventProperty& value) override {
    Convert("add", property, value,
            [&](const EventProperty& own) { Amplitude().AddUserProperty(property, own); });
  }
  void LogEvent(std::string_view eventTheme, std::string_view eventName,
                const EventProperties& properties) override {
    // Of the mediator's derived events only the tutorial steps pass; `game_loading` is held back
    // here.
    if (eventTheme != "analytics_event_mediator" || eventName == "tutorial_step_new") {
      // Theme and name become one: `auth` and `login` give "[auth] login".
      Amplitude().LogEvent("[" + std::string(eventTheme) + "] " + std::string(eventName), properties);
    }
  }
  void LogRevenue(std::string_view productId, int32_t quantity, double price,
                  const EventProperties& properties) override {
    Amplitude().LogRevenue(productId, quantity, price, properties);
  }

 private:
  static IAmplitude& Amplitude() { return *OutsideServices::Get().Amplitude; }

  // `action` is more than a word for the error text: "add" also turns away truth values, which can
  // be set but not summed. `send` is called at most once, before `Convert` returns, so the
  // callers' lambdas may capture by reference.
  template <class Send>
  static void Convert(std::string_view action, std::string_view property, const EventProperty& value,
                      const Send& send) {
    const bool isTruth = std::holds_alternative<bool>(value);
    const EventProperty own = std::visit(Converted(), value);
    if (std::holds_alternative<std::monostate>(own) || (isTruth && action == "add")) {
      // Tells the value as it was given, since the converted one may be empty.
      Debug::LogError("Try {} unknown type of property: {} value : {}", action, property,
                      PropertyText(value));
    } else {
      send(own);
    }
  }
};

const bool IS_KNOWN = AnalyticsParts::AddService<AmplitudeAnalyticsService>("AmplitudeAnalyticsService");

}  // namespace
