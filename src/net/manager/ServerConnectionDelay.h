#pragma once

#include <algorithm>
#include <cstdint>

/// How many seconds to wait before connecting: the longest of three counters, which grow with each attempt,
/// each move to another server and each time the server sends the client away.
class ServerConnectionDelay {
 public:
  int32_t GetDelay() const { return std::max({_common, _move, _server}); }

  void IncreaseCommon() { ++_common; }
  void IncreaseMove() { ++_move; }
  void IncreaseServer() { ++_server; }
  void ResetCommon() { _common = 0; }
  void ResetMove() { _move = 0; }
  void ResetServer() { _server = 0; }
  void ResetAll() { *this = {}; }

 private:
  int32_t _common = 0;
  int32_t _move = 0;
  int32_t _server = 0;
};
