/*
 * Holds one link at a time, the newest that could be read, until someone takes it. The link of the
 * launch is fetched by hand in Init, later ones come through the device's event.
 */
#include "liveops/links/DeepLinkManager.h"

#include "app/AppParts.h"
#include "engine/device/Device.h"
#include "framework/Debug.h"

namespace {
const bool IS_KNOWN =
    AppParts::AddManager<DeepLinkManager>("DeepLinkManager", [](IApp&) { return Make<DeepLinkManager>(); });
}

void DeepLinkManager::Init() {
  if (const std::string start = Device::Get().LaunchLink(); !start.empty()) {
    HandleDeepLinkActivated(start);
  }
  Device::Get().LinkOpenedEvent += {this, &DeepLinkManager::HandleDeepLinkActivated};
  InitCompleteEvent(*this);
}

void DeepLinkManager::Deinit() {
  Device::Get().LinkOpenedEvent -= {this, &DeepLinkManager::HandleDeepLinkActivated};
  _link.reset();
  DeinitCompleteEvent(*this);
}

void DeepLinkManager::HandleDeepLinkActivated(const std::string& text) {
  const auto link = Link::Parse(text);
  // A link equal to the waiting one isn't announced twice. After Take() nothing waits, so the same
  // link counts as new.
  if (!link) {
    Debug::LogWarning("No link that can be read: {0}", text);
  } else if (!_link || !_link->IsSameAs(*link)) {
    _link = link;
    UriChangedEvent();
  }
}
