#pragma once

#include <utility>

#include "app/AppParts.h"

/// An application without any parts but those that the test adds.
class OwnParts {
 public:
  OwnParts() = default;
  OwnParts(const OwnParts&) = delete;
  ~OwnParts() { AppParts::Get() = std::move(_before); }

 private:
  AppParts _before = std::exchange(AppParts::Get(), {});
};
