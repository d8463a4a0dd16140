#pragma once

#include <vector>

#include "engine/Shared.h"

class ArtifactData;
namespace protocol {
class ArtifactInfo;
}
namespace protocol::main {
enum DropTypes : int;
}

/// Items that the player has won and may take, sell or leave.
class IArtifactDrop {
 public:
  /// Without items nothing changes.
  virtual void SetDrop(protocol::main::DropTypes dropType,
                       const std::vector<Shared<protocol::ArtifactInfo>>& artifacts) = 0;
  /// Those that are still there.
  virtual std::vector<Ref<ArtifactData>> GetDrop(protocol::main::DropTypes dropType) const = 0;
  virtual void Remove(protocol::main::DropTypes dropType) = 0;

 protected:
  ~IArtifactDrop() = default;
};
