#include "client/HastyClock.h"

#include <algorithm>
#include <thread>

#include "engine/io/Http.h"
#include "net/ServerConnection.h"

namespace {

constexpr int64_t FRAME_MICROS = 1'000'000 / 60;
/// Other threads and the servers need their share of the machine.
constexpr int64_t REST_MICROS = 1000;
/// What takes longer won't come at all: a server that keeps silent.
constexpr int64_t PATIENCE_MICROS = 4'000'000;

}  // namespace

void HastyClock::Sleep(int64_t micros) {
  const int64_t rest = std::min(micros, REST_MICROS);
  std::this_thread::sleep_for(std::chrono::microseconds(rest));
  if (!IsAnythingOwed()) {
    _ahead += std::clamp<int64_t>(micros - rest, 0, FRAME_MICROS);
  }
}

bool HastyClock::IsAnythingOwed() {
  size_t owed = Http::IsThere() ? Http::Get().UnderWayCount() : 0;
  size_t answers = 0;
  if (ServerConnection::IsThere()) {
    owed += ServerConnection::Get().AwaitedCount();
    answers = ServerConnection::Get().AnswerCount();
  }
  // An answer that leads to the next question leaves as much owed as before.
  if (owed != std::exchange(_owed, owed) || answers != std::exchange(_answers, answers)) {
    _owedSince = _real.SteadyMicros();
  }
  return owed > 0 && _real.SteadyMicros() - _owedSince < PATIENCE_MICROS;
}
