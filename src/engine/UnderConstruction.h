#pragma once

#include <cstddef>

class Object;

namespace detail {

class AuthoredBase;
class EventBase;

/// The component that is being constructed just now. Its `Event` and `Authored` members announce themselves
/// here; those of other objects made meanwhile lie outside its memory and don't.
struct UnderConstruction {
  const char* begin = nullptr;
  size_t size = 0;
  Object* sceneObject = nullptr;
  AuthoredBase* fields = nullptr;
  EventBase* events = nullptr;

  bool Holds(const void* member) const {
    auto* at = static_cast<const char*>(member);
    return at >= begin && at < begin + size;
  }
  static UnderConstruction& Now();
};

}  // namespace detail
