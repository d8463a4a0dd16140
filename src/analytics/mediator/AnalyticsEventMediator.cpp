/*
 * Sorts incoming events by theme for two processors, and keeps the user id, device id, level and
 * temporary-user flag in the `DataTemplate` shared with `ZukAnalytics`. An `auth` event reaches
 * both processors, and a login is first taken in by `HandleLogin`. Events of a theme that
 * `LogEvent` doesn't name are dropped.
 */
#include "analytics/mediator/AnalyticsEventMediator.h"

#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "analytics/own/ZukAnalytics.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/PropertyText.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = AnalyticsParts::AddService<AnalyticsEventMediator>("AnalyticsEventMediator");

ZukAnalyticsData& DataTemplate() { return ZukAnalytics::Instance().DataTemplate(); }

}  // namespace

bool AnalyticsEventMediator::UserIsRegistered() {
  // Without a manager or a user the answer is no, so early in a run he counts as unregistered.
  const auto manager = Game::Find<UserManager>();
  const auto user = manager ? manager->User() : Ref<UserData>();
  return user && !user->RefAccounts.empty();
}

void AnalyticsEventMediator::Init(const std::string& userId, const std::string&,
                                  const IDeviceIDProvider& deviceIDProvider) {
  DataTemplate().DeviceId = deviceIDProvider.GetDeviceId(userId);
}

void AnalyticsEventMediator::SetUserProperty(std::string_view property, const EventProperty& value) {
  ZukAnalyticsData& data = DataTemplate();
  if (property == AnalyticsUserPropertyNames::GAME_USER_ID) {
    data.UserId = PropertyNumber<int64_t>(value);
  } else if (property == AnalyticsUserPropertyNames::ZUK_DEVICE_ID) {
    data.DeviceId = std::get<std::string>(value);
  } else if (property == AnalyticsUserPropertyNames::LEVEL) {
    data.UserLevel = PropertyNumber<int32_t>(value);
  } else {
    // Other properties don't touch the template, and don't make the registration be looked up
    // either.
    return;
  }
  // Once registered, he stays so for this run.
  if (data.IsTempUser || !std::exchange(_isTempUserInitialized, true)) {
    // Reached while the flag is true, and a single time when it is false, since at first false may
    // only mean that nobody has looked yet.
    data.IsTempUser = !UserIsRegistered();
  }
}

void AnalyticsEventMediator::LogEvent(std::string_view eventTheme, std::string_view eventName,
                                      const EventProperties& properties) {
  if (eventTheme == "app") {
    _gameLoading.ProcessApp(eventName, properties);
  } else if (eventTheme == "auth") {
    if (eventName == "login") {
      HandleLogin(properties);
    }
    _gameLoading.ProcessAuth(eventName, properties);
    _tutorialStep.Process(eventTheme, eventName, properties);
  } else if (eventTheme == "tutorial_details" || eventTheme == "combat") {
    _tutorialStep.Process(eventTheme, eventName, properties);
  }
}

void AnalyticsEventMediator::HandleLogin(const EventProperties& properties) {
  if (const EventProperty* id = properties.Find("game_user_id")) {
    DataTemplate().UserId = PropertyNumber<int64_t>(*id);
    ZukAnalytics::Instance().SetUserId(DataTemplate().UserId);
    // The `&&` lets a login clear the flag but not set it.
    DataTemplate().IsTempUser = DataTemplate().IsTempUser && !UserIsRegistered();
  }
}
