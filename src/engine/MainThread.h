#pragma once

#include <functional>

/// The thread that runs the game. Nothing else may touch an `Object`.
namespace MainThread {

/// Queues a call for the next time the loop runs posted calls: from any thread, also from the main one, first
/// in, first out. What is posted by a posted call waits for the time after that.
void Post(std::function<void()> call);

bool IsCurrent();

/// For the loop: runs the calls that stand there now.
void RunPosted();
/// For the loop and tests: forgets what is still queued.
void DropPosted();

}  // namespace MainThread
