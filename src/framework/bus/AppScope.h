#pragma once

#include <optional>

#include "framework/bus/AbstractEventBusScope.h"

/// The application: its start, its connection, its faults.
class AppScope final : public AbstractEventBusScope {
 public:
  struct UnhandledExceptionEventArgs : BaseEventBusEventArgs {
    std::string Condition;
    std::string Stacktrace;
  };

  struct AverageFpsCalculatedEventArgs : BaseEventBusEventArgs {
    float FPS = 0;
  };

  struct AnswerFromServerReceivedEventArgs : BaseEventBusEventArgs {
    Ref<SrvCommand> Command;
  };

  /// A manager of the application or the game is ready.
  struct LoadingEventArgs : BaseEventBusEventArgs {
    std::string Name;
    int32_t Index = 0;  // from 0
    int32_t Total = 0;
  };

  struct LatencyMonitorArgs {
    std::optional<double> StartTestAvgLatency{};
  };

  /// The player has agreed to data processing; the platform's services start.
  BusEvent<BaseEventBusEventArgs> AppInitEvent{this};
  BusEvent<BaseEventBusEventArgs> AppInitCompleteEvent{this};
  BusEvent<BaseEventBusEventArgs> ServerIdChangedEvent{this};
  BusEvent<BaseEventBusEventArgs> GameInitCompleteEvent{this};
  BusEvent<UnhandledExceptionEventArgs> UnhandledExceptionEvent{this};
  BusEvent<AverageFpsCalculatedEventArgs> AverageFpsCalculatedEvent{this};
  BusEvent<AnswerFromServerReceivedEventArgs> AnswerFromServerReceivedEvent{this};
  BusEvent<LoadingEventArgs> AppLoadingEvent{this};
  BusEvent<LoadingEventArgs> GameLoadingEvent{this};
  BusEvent<LatencyMonitorArgs> LatencyMonitorEvent{this};
};
