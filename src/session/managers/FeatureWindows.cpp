/*
 * Holds the one shared `FeatureWindows`, made at the first `Get`.
 */
#include "session/managers/FeatureWindows.h"

FeatureWindows& FeatureWindows::Get() {
  static FeatureWindows windows;
  return windows;
}
