#pragma once

#include <optional>

#include "framework/app/IBaseManager.h"
#include "session/links/Link.h"

/// Keeps the link that the application was opened with, or that came while it ran, until a game can follow
/// it.
class DeepLinkManager final : public Object, public IBaseManager {
 public:
  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "DeepLinkManager"; }

  /// None if nothing waits to be followed.
  const std::optional<Link>& LinkUri() const { return _link; }
  /// Whoever follows it takes it away: it leads there once.
  std::optional<Link> Take() { return std::exchange(_link, {}); }

  /// There is a link to be followed.
  Event<> UriChangedEvent;

 private:
  void HandleDeepLinkActivated(const std::string& text);

  std::optional<Link> _link;
};
