#pragma once

#include <cstdint>

namespace protocol::consts {
enum LocationTypes : int;
}  // namespace protocol::consts

namespace world {

/// What the sky knows of an isle, be it a player's, a clan's or that of the colossi. Across the
/// levels isles are told apart as objects: a player and a clan may have the same id, and 0 is that of the
/// colossi.
class IIsle {
 public:
  /// The owner's.
  virtual uint64_t Id() const = 0;
  /// The player stands on it.
  virtual bool IsCurrentIsle() const = 0;
  virtual void SetIsCurrentIsle(bool isCurrent) = 0;
  /// It may still be seen until a flight has ended.
  virtual bool IsDisposed() const = 0;
  virtual protocol::consts::LocationTypes LocationType() const = 0;

 protected:
  ~IIsle() = default;
};

}  // namespace world
