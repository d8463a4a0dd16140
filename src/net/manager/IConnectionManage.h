#pragma once

#include <string>

#include "engine/Callback.h"

/// Connecting to the game server, for whoever decides that it is time.
class IConnectionManage {
 public:
  /// Connects after the present delay. Does nothing while an attempt is waiting or the line is there.
  virtual void RunConnect() = 0;
  /// Drops the line, if there is one, and connects anew. The callback runs once the line is open.
  virtual void ReConnect(Callback<void()> callback) = 0;
  /// The same to another server.
  virtual void ReConnect(std::string uri, Callback<void()> callback) = 0;

 protected:
  ~IConnectionManage() = default;
};
