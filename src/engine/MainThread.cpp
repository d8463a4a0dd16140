/*
 * Collects calls from any thread under a lock and runs them in batches on the thread that calls
 * RunPosted.
 */
#include "engine/MainThread.h"

#include <mutex>
#include <thread>
#include <vector>

#include "engine/Log.h"

namespace {

// Set during static initialization, so the thread that does this counts as the main one.
const std::thread::id mainThread = std::this_thread::get_id();

struct Posted {
  std::mutex mutex;
  std::vector<std::function<void()>> calls;
};

Posted& GetPosted() {
  static Posted posted;
  return posted;
}

}  // namespace

void MainThread::Post(std::function<void()> call) {
  Posted& posted = GetPosted();
  std::lock_guard lock(posted.mutex);
  posted.calls.push_back(std::move(call));
}

bool MainThread::IsCurrent() { return std::this_thread::get_id() == mainThread; }

void MainThread::RunPosted() {
  // Two vectors take turns, so that an idle frame allocates nothing.
  static std::vector<std::function<void()>> running;
  Posted& posted = GetPosted();
  {
    std::lock_guard lock(posted.mutex);
    // The calls run after the lock is released, so they may Post themselves.
    running.swap(posted.calls);
  }
  for (auto& call : running) {
    Guarded(call);
    // Frees what the call captured before the next one runs.
    call = nullptr;
  }
  running.clear();
}

void MainThread::DropPosted() {
  Posted& posted = GetPosted();
  // Declared before the lock and so destroyed after it: captures that end here may still Post.
  std::vector<std::function<void()>> dropped;
  std::lock_guard lock(posted.mutex);
  dropped.swap(posted.calls);
}
