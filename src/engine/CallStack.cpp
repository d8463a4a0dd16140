#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <memory>
#include <mutex>

#include "engine/ClassName.h"
#include "engine/Log.h"

namespace {

struct Frames {
  /// Begins with the frame that holds `innermost`, as those above it are this file's own.
  void Take(const void* innermost) {
    const auto end = addresses.begin() + backtrace(addresses.data(), static_cast<int>(addresses.size()));
    const auto begin = std::find(addresses.begin(), end, innermost);
    count = static_cast<int>(std::move(begin == end ? addresses.begin() : begin, end, addresses.begin()) -
                             addresses.begin());
  }

  std::array<void*, 48> addresses;
  int count = 0;
};

/// Where the latest faults were thrown: one is caught far from there, when its stack is gone.
class Throws {
 public:
  static Throws& Get() {
    static Throws throws;
    return throws;
  }

  void Remember(const void* fault, const Frames& frames) {
    std::lock_guard lock(_mutex);
    _next = (_next + 1) % _latest.size();
    _latest[_next] = {fault, frames};
  }
  Frames Find(const void* fault) {
    std::lock_guard lock(_mutex);
    // The newest first, as memory of an old fault may be used again.
    for (size_t i = 0; i < _latest.size(); ++i) {
      const auto& [thrown, frames] = _latest[(_next + _latest.size() - i) % _latest.size()];
      if (thrown == fault) {
        return frames;
      }
    }
    return {};
  }

 private:
  std::mutex _mutex;
  std::array<std::pair<const void*, Frames>, 16> _latest{};
  size_t _next = 0;
};

/// "library(_ZN3Foo3BarEv+0x1c) [0x55...]" becomes "Foo::Bar()".
std::string ReadableFrame(const char* symbol) {
  std::string_view line = symbol;
  const size_t open = line.find('(');
  const size_t plus = line.find('+', open);
  if (open == line.npos || plus == line.npos || plus == open + 1) {
    return {};
  }
  const std::string name(line.substr(open + 1, plus - open - 1));
  return Readable(name.c_str());
}

std::string ToText(const Frames& frames) {
  const std::unique_ptr<char*, void (*)(void*)> symbols(
      backtrace_symbols(frames.addresses.data(), frames.count), std::free);
  std::string stack;
  for (int i = 0; symbols && i < frames.count; ++i) {
    if (std::string name = ReadableFrame(symbols.get()[i]); !name.empty()) {
      stack += "  at " + name + "\n";
    }
  }
  return stack;
}

}  // namespace

/// Stands before the run-time's function of this name, which every `throw` calls.
extern "C" void __cxa_throw(void* fault, std::type_info* type, void (*destroy)(void*)) {
  using Throw = decltype(&__cxa_throw);
  static const auto next = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
  Frames frames;
  frames.Take(__builtin_return_address(0));
  Throws::Get().Remember(fault, frames);
  next(fault, type, destroy);
  std::abort();
}

std::string Log::CallStack() {
  Frames frames;
  frames.Take(__builtin_return_address(0));
  return ToText(frames);
}

std::string Log::StackOf(const std::exception_ptr& fault) {
  // All that the run-time's class holds is where the fault lies.
  static_assert(sizeof(fault) == sizeof(void*));
  return ToText(Throws::Get().Find(*reinterpret_cast<void* const*>(&fault)));
}
