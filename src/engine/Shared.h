#pragma once

#include <memory>

#include "engine/Object.h"

/// A shared plain record: a message, a row of the static data. It owns like any `std::shared_ptr` and
/// converts from and to one, but using an empty one throws `NullReference`, as with `Ref`.
template <class T>
class Shared : public std::shared_ptr<T> {
 public:
  using std::shared_ptr<T>::shared_ptr;
  Shared() = default;
  Shared(std::shared_ptr<T> other) : std::shared_ptr<T>(std::move(other)) {}

  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!this->get()) [[unlikely]] {
      ThrowNullReference();
    }
    return *this->get();
  }
};
