#pragma once

#include <map>
#include <vector>

#include "practice/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"

namespace practice {

/// What the player wears and carries, by the slot where it lies. Changes are told at once, all others learn
/// of them by `Numbers`.
class Items {
 public:
  explicit Items(GameServer& server);

  /// Worn things have the lowest slots.
  static constexpr uint32_t LAST_WORN = 13;
  static constexpr uint32_t FIRST_IN_BAG = 57;
  static constexpr uint32_t LAST = 86;

  const std::map<uint32_t, protocol::ArtifactInfo>& BySlot() const { return _bySlot; }
  /// What all that is worn adds to its owner's 18 numbers. Nothing, once it is worn out.
  protocol::main::UserSkillsModifier Numbers() const;

  /// So many of them, or as fresh as that.
  void Put(uint32_t slot, uint32_t kind, uint32_t count);
  /// One of a pile.
  void Use(uint32_t kind);
  /// A fight takes one from each worn thing's durability.
  void Wear();

 private:
  void Tell(const std::vector<uint32_t>& slots);

  GameServer& _server;
  std::map<uint32_t, protocol::ArtifactInfo> _bySlot;
  uint64_t _lastId = 0;
};

}  // namespace practice
