#pragma once

#include "engine/Object.h"

class MonsterData;

/// A place where a monster can be fought: an isle, the cave, a portal.
class IMonsterSource {
 public:
  /// Of the isle; 0 for the cave.
  virtual uint64_t OwnerId() const = 0;
  virtual Ref<MonsterData> Monster() const = 0;

 protected:
  ~IMonsterSource() = default;
};
