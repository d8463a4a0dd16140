#pragma once

#include <utility>

/// Base of what an engine has one of: `Files::Get()` reaches the one of the running engine from anywhere.
template <class T>
class Service {
 public:
  Service(const Service&) = delete;
  Service& operator=(const Service&) = delete;
  static T& Get() { return *_current; }
  static bool IsThere() { return _current; }

 protected:
  Service() : _before(std::exchange(_current, static_cast<T*>(this))) {}
  ~Service() { _current = _before; }

 private:
  static inline T* _current = nullptr;
  T* _before;
};
