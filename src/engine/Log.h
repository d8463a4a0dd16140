#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "engine/Event.h"

/// The engine's own log: every line goes to the console and, on the main thread, to the hooks.
/// Features log through the framework's `Debug`, which stands on this.
namespace Log {

enum class Kind { INFO, WARNING, ERROR, EXCEPTION };

struct Entry {
  Kind kind;
  std::string text;
  std::string stack;
};

/// From any thread.
void Write(Kind kind, std::string_view text);
inline void Info(std::string_view text) { Write(Kind::INFO, text); }
inline void Warning(std::string_view text) { Write(Kind::WARNING, text); }
inline void Error(std::string_view text) { Write(Kind::ERROR, text); }
/// Reports a fault that ended a callback, with the stack it was thrown from.
void Exception(const std::exception_ptr& fault);

/// Hooks run on the main thread, one entry after the other; a hook may log.
Event<const Entry&>& WrittenEvent();

/// The caller's call stack as text, a line for each function.
std::string CallStack();
/// The same for the place where a fault was thrown; empty if that is too long ago.
std::string StackOf(const std::exception_ptr& fault);

/// What a fault says of itself.
std::string Describe(const std::exception_ptr& fault);

}  // namespace Log

/// Runs one callback of the loop: a fault in it is logged and ends only this call.
template <class F>
void Guarded(F&& callback) {
  try {
    callback();
  } catch (...) {
    Log::Exception(std::current_exception());
  }
}
