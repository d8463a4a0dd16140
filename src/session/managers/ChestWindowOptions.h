#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/Object.h"

class ArtifactData;
namespace protocol::dic {
enum ArtikulMenuActionDic_Actions : int;
}

/// A chest that is opened to choose an item from.
struct ChestWindowOptions {
  using Actions = std::vector<protocol::dic::ArtikulMenuActionDic_Actions>;

  /// What an item's menu offers; none means the usual ones.
  std::optional<Actions> CustomActions;
  /// Of these, those that close the chest.
  Actions CloseWindowActions;
  /// The items that are shown; all without it.
  std::function<bool(const ArtifactData&)> CustomFilter;
};
