/*
 * Turns events into records for ZukAnalytics, and the user's id and level into corrections of the
 * records it already has. LogEvent first settles the time, then fills a copy of the client's
 * template and hands it over. The first event after the server's time is known also tells the
 * client how far the device's clock is off.
 */
#include "analytics/own/ZukAnalyticsService.h"

#include <fmt/format.h>

#include <ctime>

#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "analytics/mediator/AnalyticsEventMediator.h"
#include "analytics/own/ZukAnalytics.h"
#include "analytics/UtcText.h"
#include "engine/Time.h"
#include "framework/app/Game.h"
#include "framework/PropertyText.h"
#include "session/login/ServerTimeManager.h"

namespace {

// The service is registered as a side effect of making this constant, so nobody has to call for
// it.
const bool IS_KNOWN = AnalyticsParts::AddService<ZukAnalyticsService>("ZukAnalyticsService");

/// By the device's clock, with the hours from 01 to 12, as the back end wants it.
std::string LocalText(int64_t unixMillis) {
  const std::time_t seconds = unixMillis / 1000;
  std::tm time{};
  localtime_r(&seconds, &time);
  // Hours 0 and 12 both become 12, and 13 becomes 01; nothing in the text tells morning from
  // afternoon.
  return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", time.tm_year + 1900, time.tm_mon + 1,
                     time.tm_mday, (time.tm_hour + 11) % 12 + 1, time.tm_min, time.tm_sec);
}

/// What was derived from several events carries its properties inside.
const EventProperties& ParamsOf(const EventProperties& properties) {
  using Inner = std::shared_ptr<const EventProperties>;
  // Both keys must be there and "properties" must hold a shared set, else the outer properties are
  // used. The result is a reference into the argument and lives no longer than that.
  const EventProperty* found = properties.Find("event_theme") ? properties.Find("properties") : nullptr;
  const auto* inner = found ? std::get_if<Inner>(found) : nullptr;
  return inner ? **inner : properties;
}

}  // namespace

void ZukAnalyticsService::SetUserProperty(std::string_view property, const EventProperty& value) {
  ZukAnalytics& client = ZukAnalytics::Instance();
  if (property == AnalyticsUserPropertyNames::GAME_USER_ID) {
    client.SetUserId(PropertyNumber<int64_t>(value));
  } else if (property == AnalyticsUserPropertyNames::LEVEL) {
    client.SetUserLevel(PropertyNumber<int32_t>(value));
  } else {
    return;
  }
  // Asked after an id or a level has come in; other properties have returned above.
  if (AnalyticsEventMediator::UserIsRegistered()) {
    client.SetIsTempUserFlag(false);
  }
}

int64_t ZukAnalyticsService::GetEventTime() {
  const int64_t deviceTime = Time::UtcMillis();
  const auto clock = Game::Find<ServerTimeManager>();
  if (!clock || !clock->IsKnown()) {
    return deviceTime;
  }
  const auto serverTime = static_cast<int64_t>(clock->GetUnixTimeMilliseconds());
  // The flag is set before the call, so the offset is given once. Server time 1000500 and device
  // time 1000000 give +500.
  if (!std::exchange(_globalTimeIsActual, true)) {
    ZukAnalytics::Instance().SetServerTimeOffset(serverTime - deviceTime);
  }
  return serverTime;
}

void ZukAnalyticsService::LogEvent(std::string_view, std::string_view eventName,
                                   const EventProperties& properties) {
  // Has to come before the record is logged: the offset shifts the records already there, while
  // this one has the server's time from the beginning and must not be shifted again.
  const int64_t eventTime = GetEventTime();
  ZukAnalyticsData record = ZukAnalytics::Instance().DataTemplate();
  // The first ten characters are the date. It follows the event time, so near midnight it can
  // differ from the date in UserTimestamp.
  record.Day = UtcText(eventTime).substr(0, 10);
  record.EventTimestamp = eventTime;
  record.UserTimestamp = LocalText(Time::UtcMillis());
  record.EventName = eventName;
  record.Params = ParamsOf(properties);
  ZukAnalytics::Instance().LogEvent(std::move(record));
}
