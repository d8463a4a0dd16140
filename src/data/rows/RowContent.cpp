/*
 * Turns absent texts and assets into empty strings and logs missing assets.
 */
#include "data/rows/RowContent.h"

#include <set>

#include "framework/Debug.h"
#include "protocol/Common.pb.h"

std::string OrNothing(const std::string* text) { return text ? *text : std::string(); }

std::string OrNothing(const protocol::ContentResourceAsset* asset) {
  return asset ? asset->asset_id() : std::string();
}

void LogMissingAsset(const std::string& what) {
  // Kept until the program ends, so a repeated message is logged only once.
  static std::set<std::string> logged;
  if (logged.insert(what).second) {
    Debug::LogWarning("{0}", what);
  }
}
