#pragma once

#include <utility>

#include "app/AppParts.h"
#include "engine/io/Files.h"

/// As long as it lives, the application has only these parts and those that the test adds.
class OwnParts {
 public:
  explicit OwnParts(AppParts parts = {}) : _before(std::exchange(AppParts::Get(), std::move(parts))) {}
  OwnParts(const OwnParts&) = delete;
  ~OwnParts() { AppParts::Get() = std::move(_before); }

  /// All that the application has by itself, but the line to the game server.
  static AppParts AllButConnection() {
    AppParts parts = AppParts::Get();
    parts.Managers.erase("ConnectionManager");
    return parts;
  }

 private:
  AppParts _before;
};

/// Lets the start ask no boot service.
inline void ConfigureWithoutBootService() {
  Files::Get().Write("cfg.txt", R"({"EndpointUri":"tls://localhost:1"})");
}
