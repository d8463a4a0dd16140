#pragma once

#include <optional>

#include "engine/Task.h"

class ConnectionManager;
namespace protocol::system {
enum DisconnectCode : int;
}

/// Decides what follows when the line has closed, from the reason that the server gave, if it did: whether
/// the client connects anew, perhaps with a new game, or the player is told that it is over.
class DefaultSystemDisconnectResolver final : public Object {
 public:
  using DisconnectCode = protocol::system::DisconnectCode;

  /// None if the server said nothing.
  void SetCode(std::optional<DisconnectCode> code) { _code = code; }

  /// Tells the player if the client won't connect by itself; true if it did.
  bool TryNotify() const;
  /// Has the manager connect again, unless it shouldn't.
  void Resolve(ConnectionManager& manager);

 private:
  std::optional<DisconnectCode> _code;
};
