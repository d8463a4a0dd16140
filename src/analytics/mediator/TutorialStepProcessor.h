#pragma once

#include <optional>

#include "analytics/mediator/CombatCollector.h"
#include "analytics/mediator/TouchCollector.h"

/// Measures the steps of the first session: how long each took, where the player touched the screen, how his
/// fight went, and who he wants to be.
class TutorialStepProcessor {
 public:
  ~TutorialStepProcessor();
  void Process(std::string_view eventTheme, std::string_view eventName, const EventProperties& properties);

 private:
  struct Step {
    int64_t start;  // on the steady clock, in microseconds
    Ref<TouchCollector> touches;
    std::string gender;
    int32_t cult = 0;
    int32_t nickErrors = 0;
  };

  void BeginStep(std::string_view eventTheme, const EventProperties& properties);
  void FinishStep(std::string_view eventTheme, const EventProperties& properties);
  void DropStep();
  void HandleRegistrationRequest(const EventProperties& properties);
  void HandleRegistrationError(const EventProperties& properties);

  std::optional<Step> _step;
  std::optional<CombatCollector> _combat;
};
