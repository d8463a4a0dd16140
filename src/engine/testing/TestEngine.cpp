/*
 * Builds an engine from fake parts and drives it frame by frame. The engine takes over the parts
 * while references to them stay behind, so a test can script answers and read what was sent, shown
 * or played. The clock is moved before each frame is run, so a frame sees its new time. Real time
 * serves only to wait for other threads and to give up in the end.
 */
#include "engine/testing/TestEngine.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/MainThread.h"
#include "engine/Random.h"
#include "engine/scene/FieldBinder.h"
#include "engine/testing/OtherFolders.h"
#include "engine/text/CultureInfo.h"
#include "engine/Time.h"

HttpAnswer ScriptedHttp::Ok(std::string body, int32_t status) {
  return {.state = HttpState::FINISHED, .status = status, .statusText = "OK", .body = std::move(body)};
}

HttpAnswer ScriptedHttp::Ended(HttpState state) { return {.state = state, .error = "ended by the script"}; }

// Takes the id off the list before finishing it, so no request ends twice. With none waiting the
// answer is dropped.
void ScriptedHttp::Answer(HttpAnswer answer) {
  if (!_waiting.empty()) {
    const int64_t id = _waiting.front();
    _waiting.erase(_waiting.begin());
    Finish(id, std::move(answer));
  }
}

void ScriptedHttp::Start(int64_t id, const HttpMessage& message) {
  sent.push_back(message);
  // Calling an empty `script` would throw, so without one the request waits, as it does when the
  // script gives no answer.
  if (auto answer = script ? script(message) : std::nullopt) {
    Finish(id, std::move(*answer));
  } else {
    _waiting.push_back(id);
  }
}

void ScriptedHttp::Abort(int64_t id) {
  // A finished id is no longer in the list, so a late abort does nothing.
  if (std::erase(_waiting, id)) {
    Finish(id, Ended(HttpState::ABORTED));
  }
}

namespace {

using RealClock = std::chrono::steady_clock;
/// Only ends a test that fails.
constexpr std::chrono::minutes PATIENCE{2};

std::string MakeFolder() {
  std::string path = (std::filesystem::temp_directory_path() / "client-test-XXXXXX").string();
  // `mkdtemp` writes the real name over the X's in place, so `path` holds it afterwards.
  return mkdtemp(path.data()) ? path : throw std::runtime_error("no temporary folder");
}

EngineParts TestParts() {
  EngineParts parts;
  parts.clock = std::make_unique<SteppedClock>();
  parts.device = std::make_unique<FakeDevice>();
  parts.http = std::make_unique<ScriptedHttp>();
  parts.notifications = std::make_unique<FakeNotifications>();
  parts.sound = std::make_unique<FakeSound>();
  parts.workerThreads = 0;
  return parts;
}

}  // namespace

TemporaryFolder::TemporaryFolder() : path(MakeFolder()) {}
TemporaryFolder::~TemporaryFolder() {
  std::error_code error;
  std::filesystem::remove_all(path, error);
}

TestEngine::TestEngine() : TestEngine(TestParts()) {}

// `folder` is declared first: its path exists before the engine is made, and it is removed after
// the engine is gone. The references are bound before the parts move, and moving the owning
// pointers leaves the objects where they are. The casts need exactly the types that `TestParts`
// makes.
TestEngine::TestEngine(EngineParts parts)
    : clock(static_cast<SteppedClock&>(*parts.clock)),
      device(static_cast<FakeDevice&>(*parts.device)),
      http(static_cast<ScriptedHttp&>(*parts.http)),
      notifications(static_cast<FakeNotifications&>(*parts.notifications)),
      sound(static_cast<FakeSound&>(*parts.sound)),
      engine((parts.dataFolder = folder.path, std::move(parts))),
      _logHook([this](const Log::Entry& entry) { log.push_back(entry); }) {
  // Hooked after the engine is made, so lines logged while making it are not in `log`.
  Log::WrittenEvent() += _logHook;
  FieldBinder::isElsewhere = IsInSources;
  Random::SetSeed(1);
  CultureInfo::SetCurrent(CultureInfo("en-US"));
  setenv("TZ", "UTC", 1);
  // Clips are read by the mixer, which opens a device for that.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
}

// The event outlives this object and the hook captures `this`, so it has to come off.
TestEngine::~TestEngine() { Log::WrittenEvent() -= _logHook; }

void TestEngine::StepFrame(double seconds) {
  clock.now += Time::ToMicros(seconds);
  engine.RunFrame();
}

void TestEngine::Advance(double seconds) {
  const int64_t end = clock.now + Time::ToMicros(seconds);
  const int64_t frame = Time::ToMicros(1.0 / 60);
  // Runs at least one frame, even for 0 seconds. The last frame is cut to fit: 0.02 s gives a full
  // one and one of about 3.3 ms.
  do {
    clock.now = std::min(clock.now + frame, end);
    engine.RunFrame();
  } while (clock.now < end);
}

bool TestEngine::RunUntil(const std::function<bool()>& condition) {
  const auto end = RealClock::now() + PATIENCE;
  for (auto last = RealClock::now(); !condition();) {
    const auto now = RealClock::now();
    if (now > end) {
      return false;
    }
    // Real time since the last frame, but capped: a stall of 100 ms moves the game by only 16.7
    // ms.
    StepFrame(std::min(std::chrono::duration<double>(now - last).count(), 1.0 / 60));
    last = now;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}

bool TestEngine::RunFastUntil(const std::function<bool()>& condition) {
  const auto end = RealClock::now() + PATIENCE;
  while (!condition()) {
    if (RealClock::now() > end) {
      return false;
    }
    // The condition is looked at once per 0.05 s of game time, so the game may run past it by that
    // much.
    Advance(0.05);
    // Time for the answers of other threads.
    std::this_thread::sleep_for(std::chrono::microseconds(200));
  }
  return true;
}
