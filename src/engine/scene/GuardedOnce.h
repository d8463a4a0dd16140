#pragma once

#include <exception>

#include "engine/scene/Component.h"

namespace detail {
void TellOnce(const Component& component, const std::exception_ptr& fault);
}

/// For what each frame asks of a component, as its size and its picture: a fault ends only this call, and is
/// logged the first time only.
template <class F>
void GuardedOnce(const Component& component, F&& callback) {
  try {
    callback();
  } catch (...) {
    detail::TellOnce(component, std::current_exception());
  }
}
