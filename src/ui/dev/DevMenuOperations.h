#pragma once

#include <span>
#include <string>

/// One thing that the developer menu can do, a button there.
struct DevMenuOperation {
  const char* name;
  /// What stands in its text field at first; null if it has none.
  const char* input;
  /// Whether the running game can do it now.
  bool (*isPossible)();
  void (*run)(const std::string& input);
};

std::span<const DevMenuOperation> DevMenuOperations();
