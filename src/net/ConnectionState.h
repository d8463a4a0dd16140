#pragma once

#include <cstdint>
#include <string>

enum class ConnectionStates { CLOSE, OPEN, PENNDING_OPEN };

enum class ConnectionStateReasons {
  UNKNOWN,
  INTERNAL,
  CONNECT_PROCESS_TIMEOUT,
  MANUAL,
  SSL_AUTHENTICATION_FAIL,
  CONNECTION_LOST
};

/// The error codes that say that the server can't be reached at all. The others are the system's own.
enum ConnectionErrorCodes : int32_t { TIMEOUT_ERROR_CODE = 10060, COULD_NOT_RESOLVE_HOST = 11001 };

struct ConnectionStateReason {
  ConnectionStateReasons Reason = ConnectionStateReasons::UNKNOWN;
  std::string Message;
  int32_t ErrorCode = 0;  // the socket's, where one is known
};

/// What the line to the game server does at present, and why.
struct ConnectionState {
  /// "State: CLOSE, Reason: CONNECTION_LOST , ErrorCode: 104"
  std::string ToString() const;

  ConnectionStates State = ConnectionStates::CLOSE;
  ConnectionStateReason Reason;
};
