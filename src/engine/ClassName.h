#pragma once

#include <string>
#include <typeinfo>

/// A name of the compiler's as people write it; as it stands if it is none.
std::string Readable(const char* symbol);

inline std::string ClassName(const std::type_info& type) { return Readable(type.name()); }
/// The very class of an object, whatever it is seen as.
template <class T>
std::string ClassName(const T& object) {
  return ClassName(typeid(object));
}
