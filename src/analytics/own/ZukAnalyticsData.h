#pragma once

#include "framework/EventProperties.h"

/// Where this installation comes from; the names are sent.
enum class Build {
  undefined,
  google,
  huawei,
  vellmora,
  apple,
  rustore,
  nashstore,
  debug_android,
  debug_webgl,
  debug_ios
};

/// From what a version ends with: "1.2.3-beta+gp".
Build GetBuild(std::string_view version, bool isDevelopment);

/// One record, as the game's own analytics keep and send it.
struct ZukAnalyticsData {
  /// One line.
  std::string ToJson() const;

  std::string Day;  // in UTC: "2024-03-05"
  int64_t UserId = 0;
  int32_t UserLevel = 0;
  std::string EventName;
  int64_t EventTimestamp = 0;  // milliseconds since 1970
  std::string Version;
  std::string UserTimestamp;  // by the device's clock
  std::string DeviceId;
  bool IsTempUser = false;  // not registered yet
  ::Build Build = ::Build::undefined;
  std::string AbCohort;
  EventProperties Params;
};
