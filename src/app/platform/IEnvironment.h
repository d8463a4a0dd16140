#pragma once

#include "engine/Object.h"

/// What differs from platform to platform and features ask for.
class IEnvironment {
 public:
  /// The store's purchase wrapper, the same for all games; none if the platform has no store. Throws if it is
  /// of another class.
  template <class T>
  Ref<T> GetUiapWrapper() const {
    return UiapWrapper() ? Ref<T>(&dynamic_cast<T&>(*UiapWrapper())) : Ref<T>();
  }

 protected:
  ~IEnvironment() = default;
  virtual const Ref<Object>& UiapWrapper() const = 0;
};
