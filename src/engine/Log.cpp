#include "engine/Log.h"

#include <execinfo.h>

#include <array>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <memory>
#include <mutex>

#include "engine/ClassName.h"
#include "engine/MainThread.h"

namespace Log {
namespace {

void Print(Kind kind, std::string_view text) {
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  FILE* out = kind == Kind::INFO ? stdout : stderr;
  static constexpr const char* NAMES[] = {"", "warning: ", "error: ", "exception: "};
  std::fprintf(out, "%s%.*s\n", NAMES[static_cast<int>(kind)], static_cast<int>(text.size()), text.data());
  std::fflush(out);
}

void TellHooks(Entry entry) {
  // A hook that logs is told of its own line after this one, not inside it.
  static std::deque<Entry> waiting;
  static bool isTelling = false;
  if (WrittenEvent().IsEmpty()) {
    return;
  }
  waiting.push_back(std::move(entry));
  if (std::exchange(isTelling, true)) {
    return;
  }
  while (!waiting.empty()) {
    Entry next = std::move(waiting.front());
    waiting.pop_front();
    try {
      WrittenEvent()(next);
    } catch (...) {
      // Logged to the console only: a hook that always fails would never come to an end.
      Print(Kind::EXCEPTION, Describe(std::current_exception()));
    }
  }
  isTelling = false;
}

void Write(Entry entry) {
  Print(entry.kind, entry.stack.empty() ? entry.text : entry.text + "\n" + entry.stack);
  if (MainThread::IsCurrent()) {
    TellHooks(std::move(entry));
  } else {
    MainThread::Post([entry = std::move(entry)]() mutable { TellHooks(std::move(entry)); });
  }
}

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

}  // namespace

void Write(Kind kind, std::string_view text) { Write(Entry{kind, std::string(text), {}}); }

void Exception(const std::exception_ptr& fault) {
  Write(Entry{Kind::EXCEPTION, Describe(fault), CallStack()});
}

Event<const Entry&>& WrittenEvent() {
  static Event<const Entry&> event;
  return event;
}

std::string CallStack() {
  std::array<void*, 48> frames;
  const int count = backtrace(frames.data(), static_cast<int>(frames.size()));
  std::unique_ptr<char*, void (*)(void*)> symbols(backtrace_symbols(frames.data(), count), std::free);
  std::string stack;
  for (int i = 1; symbols && i < count; ++i) {
    if (std::string name = ReadableFrame(symbols.get()[i]); !name.empty()) {
      stack += "  at " + name + "\n";
    }
  }
  return stack;
}

std::string Describe(const std::exception_ptr& fault) {
  try {
    std::rethrow_exception(fault);
  } catch (const std::exception& exception) {
    return ClassName(exception) + ": " + exception.what();
  } catch (...) {
    return "a fault of an unknown kind";
  }
}

}  // namespace Log
