/*
 * Prints each entry to the console at once, on the thread that wrote it, and then tells the hooks
 * on the main thread. Entries from other threads reach the hooks through MainThread::Post, so
 * hooks may hear them later than the console shows them, and after newer lines of the main thread.
 */
#include "engine/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>

#include "engine/ClassName.h"
#include "engine/MainThread.h"

namespace Log {
namespace {

void Print(Kind kind, std::string_view text) {
  // Keeps lines from several threads whole.
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  FILE* out = kind == Kind::INFO ? stdout : stderr;
  static constexpr const char* NAMES[] = {"", "warning: ", "error: ", "exception: "};
  // The names stand in the order of Kind. The length is passed along because a string_view need
  // not end in a zero.
  std::fprintf(out, "%s%.*s\n", NAMES[static_cast<int>(kind)], static_cast<int>(text.size()), text.data());
  std::fflush(out);
}

void TellHooks(Entry entry) {
  // A hook that logs is told of its own line after this one, not inside it.
  static std::deque<Entry> waiting;
  // Needs no lock, since Write lets only the main thread in here.
  static bool isTelling = false;
  if (WrittenEvent().IsEmpty()) {
    return;
  }
  waiting.push_back(std::move(entry));
  // A nested call only queues its entry; the outer call's loop delivers it.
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

}  // namespace

void Write(Kind kind, std::string_view text) { Write(Entry{kind, std::string(text), {}}); }

void Exception(const std::exception_ptr& fault) {
  std::string stack = StackOf(fault);
  // Without a stack from the throw, the stack of this call is logged.
  Write(Entry{Kind::EXCEPTION, Describe(fault), stack.empty() ? CallStack() : std::move(stack)});
}

Event<const Entry&>& WrittenEvent() {
  static Event<const Entry&> event;
  return event;
}

std::string Describe(const std::exception_ptr& fault) {
  // Throwing it again is how its type is found, so `fault` must not be null.
  try {
    std::rethrow_exception(fault);
  } catch (const std::exception& exception) {
    return ClassName(exception) + ": " + exception.what();
  } catch (...) {
    return "a fault of an unknown kind";
  }
}

}  // namespace Log
