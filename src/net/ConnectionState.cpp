/*
 * Puts a connection state into one line of text; the reason's message is left out, and so is the
 * error code when the reason is unknown.
 */
#include "net/ConnectionState.h"

#include <fmt/format.h>

#include "engine/EnumNames.h"

std::string ConnectionState::ToString() const {
  if (Reason.Reason == ConnectionStateReasons::UNKNOWN) {
    return fmt::format("State: {}, Reason: None", EnumName(State));
  }
  return fmt::format("State: {}, Reason: {} , ErrorCode: {}", EnumName(State), EnumName(Reason.Reason),
                     Reason.ErrorCode);
}
