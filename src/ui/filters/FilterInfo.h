#pragma once

#include <string>
#include <variant>

#include "ui/GameTable.h"

/// How one filter narrows a list. A panel owns and rewrites it; whoever filters shares it, and reads it when
/// the panel tells of a change. One that isn't enabled lets everything pass.
struct FilterInfo final : Object {
  enum class FilterType { Skill = 1, Other, Price, Title, Achieved, Craft };
  template <class T>
  using Shared = std::shared_ptr<const std::vector<T>>;
  /// The indexes of skills, a search text, or the live list of a view.
  using Value =
      std::variant<std::monostate, std::vector<int>, std::string, Shared<ItemFilter>, Shared<MetaFilter>>;

  explicit FilterInfo(FilterType type = {}) : Type(type) {}

  /// 0 where it stands alone.
  FilterType Type;
  Value Data;
  bool Enabled = false;
};
