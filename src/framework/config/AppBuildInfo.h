#pragma once

#include <string>
#include <vector>

#include "framework/config/Version.h"

class JsonFields;

/// What this build of the client is, from the settings asset of that name. The build writes it.
struct AppBuildInfo {
  struct Element {
    std::string Name;
    std::string Value;
    std::string ToString() const { return Name + ": " + Value; }
  };

  void Fields(JsonFields& json);

  /// What the start shows of it.
  std::vector<Element> GetValues() const;
  /// "V: 1.2.3 | i: rc1"
  std::string ToString() const;
  /// For a client without the asset.
  static const char* GetDefaultText() { return "AppBuildInfo Not Avail"; }

  ::Version Version;
  std::string AppVersionExtraInfo;
  std::string Separator = " | ";
  int32_t AppBuildNumber = 0;
  std::string BuildTarget;
};
