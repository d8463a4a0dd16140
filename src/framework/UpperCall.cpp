/*
 * Logs a call that has no function; each shown argument brings its own leading space.
 */
#include "framework/UpperCall.h"

#include "framework/Debug.h"

void detail::LogUndone(std::string_view name, const std::string& shown) {
  Debug::Log("Nobody does this yet: {}{}", name, shown);
}
