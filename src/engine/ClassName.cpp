#include "engine/ClassName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string Readable(const char* symbol) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> readable(
      abi::__cxa_demangle(symbol, nullptr, nullptr, &status), std::free);
  return status == 0 ? readable.get() : symbol;
}
