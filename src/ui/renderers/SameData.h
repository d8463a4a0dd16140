#pragma once

#include <concepts>

#include "protocol/Wire.h"

namespace detail {

template <class T>
concept Pointer = requires(const T& value) {
  value == nullptr;
  *value;
};

}  // namespace detail

/// Whether two views' data are the same: messages by their fields, other objects by their own equality if
/// they have one, else by identity. `T` is a reference, a pointer, an optional or a plain value.
template <class T>
bool SameData(const T& a, const T& b) {
  if constexpr (detail::Pointer<T>) {
    using Value = std::remove_cvref_t<decltype(*a)>;
    if (!a || !b) {
      return !a == !b;
    }
    if (&*a == &*b) {
      return true;
    }
    if constexpr (std::derived_from<Value, google::protobuf::Message>) {
      return protocol::SameMessage(*a, *b);
    } else if constexpr (std::equality_comparable<Value>) {
      return *a == *b;
    } else {
      return false;
    }
  } else if constexpr (std::derived_from<T, google::protobuf::Message>) {
    return protocol::SameMessage(a, b);
  } else {
    return a == b;
  }
}
