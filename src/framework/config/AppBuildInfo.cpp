/*
 * Maps the build's data to JSON and joins the parts worth showing into one line.
 */
#include "framework/config/AppBuildInfo.h"

#include "engine/io/Json.h"

void AppBuildInfo::Fields(JsonFields& json) {
  // The text holds the present version before the field is handled and is parsed afterwards. Empty
  // text must bypass Parse, which throws without numbers, and gives an unset version.
  std::string version = Version.ToString();
  json("Version", version);
  Version = version.empty() ? ::Version() : ::Version::Parse(version);
  json("AppVersionExtraInfo", AppVersionExtraInfo);
  json("Separator", Separator);
  json("AppBuildNumber", AppBuildNumber);
  json("BuildTarget", BuildTarget);
}

std::vector<AppBuildInfo::Element> AppBuildInfo::GetValues() const {
  std::vector<Element> values{{"V", Version.ToString()}};
  if (!AppVersionExtraInfo.empty()) {
    values.push_back({"i", AppVersionExtraInfo});
  }
  return values;
}

std::string AppBuildInfo::ToString() const {
  std::string text;
  for (const Element& element : GetValues()) {
    text += (text.empty() ? "" : Separator) + element.ToString();
  }
  return text;
}
