/*
 * Parses a link, finds its locator and runs it; the first step that fails decides the answer.
 */
#include "session/links/IRouter.h"

#include "framework/Debug.h"

Followed IRouter::Follow(std::string_view text) {
  const auto link = Link::Parse(text);
  if (!link) {
    return Followed::UNREADABLE;
  }
  const Ref<ILocator> locator = TryGetLocator(*link);
  if (!locator) {
    return Followed::UNKNOWN;
  }
  if (!locator->TryExecute(*link)) {
    Debug::LogWarning("Locator.TryExecute Failed. Locator: {0}  Uri: {1}", locator->Name(), text);
    return Followed::REFUSED;
  }
  return Followed::DONE;
}

void IRouter::FollowButton(std::string_view text) {
  const Followed followed = Follow(text);
  // REFUSED gets no line here, since Follow has already logged it with the locator's name.
  if (followed == Followed::UNREADABLE) {
    Debug::Log("MenuButtonClickHandler_Create_Uri_FAILED {0}", text);
  } else if (followed == Followed::UNKNOWN) {
    Debug::LogWarning("MenuButtonClickHandler_LOCATOR_NOT_FOUND: {0}", text);
  }
}
