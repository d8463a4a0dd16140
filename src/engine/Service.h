#pragma once

#include <utility>

/// Base of what an engine has one of: `Files::Get()` reaches the one of the running engine from anywhere.
template <class T>
class Service {
 public:
  Service(const Service&) = delete;
  Service& operator=(const Service&) = delete;
  static T& Get() { return static_cast<T&>(*_current); }
  static bool IsThere() { return _current; }

 protected:
  Service() : _before(std::exchange(_current, this)) {}
  ~Service() { _current = _before; }

 private:
  static inline Service* _current = nullptr;
  Service* _before;
};
