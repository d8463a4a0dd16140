#pragma once

#include <string>
#include <string_view>

#include "engine/Event.h"
#include "engine/Service.h"

enum class Reachability { NONE, CARRIER, LOCAL };

struct ScreenSize {
  int width = 0;
  int height = 0;
};

/// What the machine and the system around the game offer.
class Device : public Service<Device> {
 public:
  virtual ~Device() = default;

  /// The player's language as an IETF tag: "ru-RU".
  virtual std::string Language() const = 0;
  /// The same for every start on this device, and nothing that names the player.
  virtual std::string Id() const = 0;
  /// "1.4.2"
  virtual std::string Version() const = 0;
  /// A build for developers, with their tools.
  virtual bool IsDevelopment() const = 0;
  virtual ScreenSize Screen() const = 0;
  virtual Reachability InternetReachability() const = 0;

  virtual std::string Clipboard() const = 0;
  virtual void SetClipboard(const std::string& text) = 0;
  /// Shows a page in the player's browser. Refuses all but http and https addresses; false if it didn't open.
  bool OpenUrl(const std::string& url);

  /// The link that the game was started with, or none.
  virtual std::string LaunchLink() const = 0;
  /// A link was opened while the game runs.
  Event<const std::string&> LinkOpenedEvent;

 protected:
  virtual bool OpenInBrowser(const std::string& url) = 0;
};
