/*
 * Finds the build from the suffix of a version and writes a record as a single JSON object, adding
 * its fields one after the other to one string.
 */
#include "analytics/own/ZukAnalyticsData.h"

#include <utility>

#include "engine/io/Json.h"
#include "engine/text/Pattern.h"
#include "framework/PropertyText.h"

// "1.2.3+rs" gives rustore. An unknown suffix, as in "1.2.3+xy", gives undefined, or debug_android
// in development. A text without three numbers, such as "1.2", gives google in both cases.
Build GetBuild(std::string_view version, bool isDevelopment) {
  using Suffix = std::pair<std::string_view, Build>;
  constexpr Suffix SUFFIXES[] = {{"gp", Build::google},
                                 {"ag", Build::huawei},
                                 {"vm", Build::vellmora},
                                 {"rs", Build::rustore},
                                 {"ns", Build::nashstore}};
  // In development the suffix may hold any characters, in a release just word characters.
  const Pattern pattern(isDevelopment ? R"(\d+\.\d+\.\d+(?:-\w+)?(?:\+([\s\S]+))?)"
                                      : R"(\d+\.\d+\.\d+(?:-\w+)?(?:\+(\w+))?)");
  const auto match = pattern.Find(version);
  if (!match) {
    return Build::google;
  }
  const auto* found = std::ranges::find(SUFFIXES, match->groups[1], &Suffix::first);
  return found != std::end(SUFFIXES) ? found->second
         : isDevelopment             ? Build::debug_android
                                     : Build::undefined;
}

std::string ZukAnalyticsData::ToJson() const {
  std::string line;
  line.reserve(512);
  const auto add = [&](std::string_view name, const auto& value) {
    // The first field opens the object and later ones begin with a comma, so at least one has to
    // come before "params", which brings its own comma.
    line.append(line.empty() ? "{\"" : ",\"").append(name).append("\":");
    JsonFields::Write(line, value);
  };
  const auto addText = [&](std::string_view name, const std::string& value) {
    // An empty text is passed on as a missing value, not as "".
    value.empty() ? add(name, std::optional<std::string>()) : add(name, value);
  };
  addText("day", Day);
  add("user_id", UserId);
  add("user_level", UserLevel);
  addText("event_name", EventName);
  add("event_ts", EventTimestamp);
  addText("version", Version);
  addText("user_ts", UserTimestamp);
  addText("device_id", DeviceId);
  add("is_temp_user", IsTempUser);
  add("build", std::string(EnumName(Build)));
  addText("ab_cohort", AbCohort);
  line += ",\"params\":";
  AppendJson(line, Params);
  line += '}';
  return line;
}
