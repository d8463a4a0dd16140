/*
 * Gathers lines in one string, which a routine hands to a worker in batches. The routine ends when
 * nothing is waiting, and the next `Add` starts a new one.
 */
#include "app/platform/OutsideLog.h"

#include <fstream>

#include "engine/Engine.h"
#include "framework/PropertyText.h"

namespace {

/// So many lines are written together.
constexpr float PAUSE_SECONDS = 0.2f;

void Append(const std::filesystem::path& file, const std::string& text) {
  std::ofstream(file, std::ios::app) << text;
}

}  // namespace

OutsideLog& OutsideLog::Get() { return Engine::Get().Single<OutsideLog>(); }

OutsideLog::OutsideLog() : _file(Files::Get().PathOf("outside.log")) {
  std::error_code error;
  // With an error code the call doesn't throw if the file can't be removed.
  std::filesystem::remove(_file, error);
}

void OutsideLog::Add(std::string_view service, std::string_view what, const EventProperties& properties) {
  _waiting.append(service).append(" ").append(what).append(" ");
  AppendJson(_waiting, properties);
  _waiting += '\n';
  if (!_writing || _writing->IsEnded()) {
    _writing = Routine::Start(Write());
  }
}

Task<> OutsideLog::Write() {
  while (!_waiting.empty()) {
    co_await RealSeconds(PAUSE_SECONDS);
    auto writing =
        Workers::Get().Run([file = _file, text = std::exchange(_waiting, {})] { Append(file, text); });
    // The next batch waits for this one, which keeps the lines in order; what is added meanwhile
    // gathers in `_waiting` for another round.
    co_await writing;
  }
}

// Writes directly, without the pause or a worker.
void OutsideLog::Dispose() { Append(_file, _waiting); }
