#include "session/links/IRouter.h"

#include "framework/Debug.h"

Followed IRouter::Follow(std::string_view text) {
  const auto link = Link::Parse(text);
  if (!link) {
    Debug::LogWarning("No link that can be read: {0}", text);
    return Followed::UNREADABLE;
  }
  const Ref<ILocator> locator = TryGetLocator(*link);
  if (!locator) {
    Debug::LogWarning("Nobody knows where this link leads: {0}", text);
    return Followed::UNKNOWN;
  }
  if (!locator->TryExecute(*link)) {
    Debug::LogWarning("What this link leads to isn't there yet: {0}", text);
    return Followed::REFUSED;
  }
  return Followed::DONE;
}
