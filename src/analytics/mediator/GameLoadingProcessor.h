#pragma once

#include <optional>

#include "framework/EventProperties.h"

/// Measures how long the game takes to load, from the first progress to the end or a refused login.
class GameLoadingProcessor {
 public:
  void ProcessApp(std::string_view eventName, const EventProperties& properties);
  void ProcessAuth(std::string_view eventName, const EventProperties& properties);

 private:
  struct Loading {
    int64_t start;  // on the steady clock, in microseconds
    EventProperty percent = 0.0f;
  };
  int64_t StepTime() const;

  std::optional<Loading> _loading;
};
