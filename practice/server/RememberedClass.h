#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <typeinfo>

namespace practice {

class Fields;
class GameServer;

/// A class that `GameServer::Remembered` makes, and how it is kept: see `PlayerKept`. Two files may have
/// classes of the same name.
struct RememberedClass {
  /// As the compiler calls it.
  std::string type;
  /// In the file; empty if it isn't kept.
  std::string name;
  std::function<void(Fields& fields, void* object)> keep;
  void* (*get)(GameServer& server, uint64_t player) = nullptr;
  bool isForgotten = false;
};

namespace detail {

std::deque<RememberedClass>& AllClasses();
RememberedClass& AddClass(const std::type_info& type);
template <class T>
RememberedClass& ClassOf() {
  static RememberedClass& known = AddClass(typeid(T));
  return known;
}
/// Whoever names it has made the class known before the program begins.
template <class T>
inline const RememberedClass* const CLASS = &ClassOf<T>();

}  // namespace detail
}  // namespace practice
