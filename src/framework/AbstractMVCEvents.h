#pragma once

#include "engine/Event.h"

/// A feature's notifications, raised by its controller. Features add their own fields of the same kind.
class AbstractMVCEvents : public Object {
 public:
  /// The first data is there; raised once.
  Event<> InitEvent;
  /// Around a request during which views show that they wait. The second also comes when the request was
  /// lost.
  Event<> StartRequestEvent;
  Event<> StopRequestEvent;

 protected:
  AbstractMVCEvents() = default;
};
