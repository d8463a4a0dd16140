/*
 * Runs jobs on a few threads and reports their end on the main thread. Start queues a job, a
 * thread in Work takes it, and Do runs it and posts its done. _mutex guards the queue, and a job's
 * stop state is shared by the caller, the worker and the posted call.
 */
#include "engine/io/Workers.h"

#include "engine/Log.h"
#include "engine/MainThread.h"

struct Workers::Job {
  std::function<void(std::stop_token)> work;
  /// Called and let go on the main thread only.
  std::function<void()> done;
  std::stop_source stop;
};

Workers::Workers(int threads) {
  for (int i = 0; i < threads; ++i) {
    _threads.emplace_back([this](std::stop_token stop) { Work(std::move(stop)); });
  }
}

Workers::~Workers() {
  for (auto& thread : _threads) {
    // All are asked before the first is joined, or a long job on the second thread would hear of
    // it only after the first had ended.
    thread.request_stop();
  }
  _threads.clear();
}

std::stop_source Workers::Start(std::function<void(std::stop_token)> work, std::function<void()> done) {
  auto job = std::make_shared<Job>(std::move(work), std::move(done));
  std::stop_source stop = job->stop;
  if (_threads.empty()) {
    Do(std::move(job));
    return stop;
  }
  {
    std::lock_guard lock(_mutex);
    _jobs.push_back(std::move(job));
  }
  _changed.notify_one();
  return stop;
}

void Workers::Work(std::stop_token stop) {
  for (;;) {
    std::shared_ptr<Job> job;
    {
      std::unique_lock lock(_mutex);
      // The wait also returns true if it is stopped with jobs in the queue; the second test leaves
      // those unstarted.
      if (!_changed.wait(lock, stop, [this] { return !_jobs.empty(); }) || stop.stop_requested()) {
        return;
      }
      job = std::move(_jobs.front());
      _jobs.pop_front();
    }
    // A long job also hears of the end of the game.
    std::stop_source& source = job->stop;
    // The callback holds its own copy of the source, because the main thread may let go of the job
    // before this scope ends.
    const std::stop_callback ending(stop, [source]() mutable { source.request_stop(); });
    Do(std::move(job));
  }
}

void Workers::Do(std::shared_ptr<Job> job) {
  if (!job->stop.stop_requested()) {
    Guarded([&] { job->work(job->stop.get_token()); });
  }
  job->work = nullptr;
  // Moved, so that the last to let go of `done` is the main thread.
  MainThread::Post([job = std::move(job)] {
    if (!job->stop.stop_requested()) {
      job->done();
    }
  });
}

void JobWait::Begin() {
  Wait::Begin();
  // The destructor of JobWait requests this job's stop, so a done that is due later isn't called
  // on a wait that is gone.
  _job = Workers::Get().Start(std::move(_work), [this] { End(WaitResult::DONE); });
}
