#pragma once

#include "engine/Event.h"

class IGameAudio;
namespace protocol::combat {
enum TurnStates : int;
}

/// Shows whose turn it is, and how much of it is left.
class ITurnStatePointer {
 public:
  virtual protocol::combat::TurnStates TurnState() const = 0;
  /// It ticks near the end of the player's own turns. None: it is silent.
  virtual void SetGameAudio(Ref<IGameAudio> audio) = 0;
  /// Begins the countdown anew, in seconds.
  virtual void SetTurnState(protocol::combat::TurnStates state, float timeout) = 0;
  virtual void Stop() = 0;

  Event<> TimeOutEvent;
  Event<> TurnStateChangedEvent;

 protected:
  ~ITurnStatePointer() = default;
};
