/*
 * Checks an address before the platform's browser opener gets it; the scheme may be in any letter
 * case.
 */
#include "engine/device/Device.h"

#include <strings.h>

#include <algorithm>

#include "engine/Log.h"

bool Device::OpenUrl(const std::string& url) {
  const bool isWeb = !strncasecmp(url.c_str(), "https://", 8) || !strncasecmp(url.c_str(), "http://", 7);
  // Unsigned, so bytes above 127 pass instead of counting as negative.
  const bool isPlain =
      std::all_of(url.begin(), url.end(), [](unsigned char c) { return c > ' ' && c != 127; });
  if (!isWeb || !isPlain) {
    Log::Warning("Not opened, as it is no web address: " + url);
    return false;
  }
  return OpenInBrowser(url);
}
