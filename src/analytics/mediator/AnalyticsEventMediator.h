#pragma once

#include "analytics/IAnalyticsService.h"
#include "analytics/mediator/GameLoadingProcessor.h"
#include "analytics/mediator/TutorialStepProcessor.h"

/// Sends nothing anywhere. Out of what a few listeners tell, it keeps up to date who plays, which the game's
/// own records begin with, and derives new events, which it publishes on the bus: how long the game took to
/// load, and each step of the first session.
class AnalyticsEventMediator final : public Object, public IAnalyticsService {
 public:
  /// Whether the player has linked an account to the game.
  static bool UserIsRegistered();

  void Init(const std::string& userId, const std::string& serverName,
            const IDeviceIDProvider& deviceIDProvider) override;
  void SetUserPropertyOnce(std::string_view property, const EventProperty& value) override {
    SetUserProperty(property, value);
  }
  void SetUserProperty(std::string_view property, const EventProperty& value) override;
  void LogEvent(std::string_view eventTheme, std::string_view eventName,
                const EventProperties& properties) override;
  void AddUserProperty(std::string_view, const EventProperty&) override {}
  void LogRevenue(std::string_view, int32_t, double, const EventProperties&) override {}

 private:
  void HandleLogin(const EventProperties& properties);

  GameLoadingProcessor _gameLoading;
  TutorialStepProcessor _tutorialStep;
  bool _isTempUserInitialized = false;
};
