#pragma once

#include <vector>

#include "engine/Object.h"

/// Objects that are found by a type, one for each, in about a nanosecond. It keeps them alive.
class TypeTable {
 public:
  template <class T>
  void Set(const Ref<T>& object) {
    const size_t index = INDEX<T>;
    if (index >= _places.size()) {
      _places.resize(index + 1);
    }
    _places[index] = {object.Get(), Ref<Object>(object.CountedObject())};
  }
  /// Null if there is none.
  template <class T>
  T* Find() const {
    const size_t index = INDEX<T>;
    return index < _places.size() ? static_cast<T*>(_places[index].value) : nullptr;
  }
  void Clear() { std::exchange(_places, {}); }

 private:
  struct Place {
    void* value = nullptr;
    Ref<Object> owner;
  };

  static size_t NextIndex();
  template <class T>
  inline static const size_t INDEX = NextIndex();

  std::vector<Place> _places;
};
