#pragma once

#include "app/AppParts.h"

/// As long as it lives, the application has only the parts that a test gives it.
class NoParts {
 public:
  NoParts() : _known(std::exchange(AppParts::Get(), {})) {}
  ~NoParts() { AppParts::Get() = std::move(_known); }

 private:
  AppParts _known;
};
