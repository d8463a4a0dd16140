#pragma once

#include <cstdint>
#include <string>

#include "engine/Callback.h"

/// Makes an account for somebody who has none.
class IRegistrationProvider {
 public:
  /// In place of a result: the line was lost, and nobody knows whether the server has heard.
  static constexpr int LOST = -1;

  /// The callback comes exactly once, with a value of `RegisterCmd.Result` or `LOST`. If that is `OK`, the
  /// player is logged in by then.
  virtual void Register(std::string nick, uint32_t aprId, Callback<void(int)> callback) = 0;

 protected:
  ~IRegistrationProvider() = default;
};
