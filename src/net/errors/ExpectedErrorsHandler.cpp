/*
 * Decides whether a refusal is dealt with, by searching a table or, as a last resort, by logging
 * the code with its call stack.
 */
#include "net/errors/ExpectedErrorsHandler.h"

#include <algorithm>

#include "engine/Log.h"
#include "framework/Debug.h"

bool ExpectedDefaultError::Handle(int32_t errorCode) const {
  if (errorCode >= 0) {
    return false;
  }
  Debug::LogError("UnhandledError -> ErrorCode: {} \n stackTrace: {}", errorCode, Log::CallStack());
  return true;
}

bool TabledErrors::Handle(int32_t errorCode) const {
  const auto error = std::find_if(_table.begin(), _table.end(),
                                  [&](const ExpectedError& row) { return row.Code == errorCode; });
  // The first matching row wins, whatever its function shows.
  if (error != _table.end()) {
    error->Show(error->Key);
    return true;
  }
  // A logged code ends the chain: later catalogues never see it.
  return _otherwise == Otherwise::IS_LOGGED && ExpectedDefaultError::Handle(errorCode);
}
