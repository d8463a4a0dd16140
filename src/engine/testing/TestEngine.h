#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/Log.h"

/// A clock that stands still until it is stepped, or the loop sleeps.
class SteppedClock final : public ClockSource {
 public:
  int64_t SteadyMicros() override { return now; }
  int64_t UtcMillis() override { return utcAtStart + now / 1000; }
  int64_t LastingMicros() override { return now + slept; }
  void Sleep(int64_t micros) override { now += micros; }

  int64_t now = 0;
  /// How long the device has slept in all.
  int64_t slept = 0;
  /// 2026-01-02 03:04:05
  int64_t utcAtStart = 1767323045000;
};

/// Answers by a script, and keeps what was sent.
class ScriptedHttp final : public Http {
 public:
  /// An answer that has come back fine.
  static HttpAnswer Ok(std::string body, int32_t status = 200);
  /// No answer, but another end.
  static HttpAnswer Ended(HttpState state);

  /// Asked for each request; none leaves it under way until `Answer` or an abort.
  std::function<std::optional<HttpAnswer>(const HttpMessage&)> script;
  /// Ends the oldest request that is under way.
  void Answer(HttpAnswer answer);

  std::vector<HttpMessage> sent;

 private:
  void Start(int64_t id, const HttpMessage& message) override;
  void Abort(int64_t id) override;
  int64_t ReceivedBytes(int64_t) const override { return 0; }

  std::vector<int64_t> _waiting;
};

/// A device whose every answer a test can set.
class FakeDevice final : public Device {
 public:
  std::string Language() const override { return language; }
  std::string Id() const override { return "test-device"; }
  std::string Version() const override { return "1.2.3"; }
  bool IsDevelopment() const override { return isDevelopment; }
  ScreenSize Screen() const override { return screen; }
  Reachability InternetReachability() const override { return reachability; }
  std::string Clipboard() const override { return clipboard; }
  void SetClipboard(const std::string& text) override { clipboard = text; }
  std::string LaunchLink() const override { return launchLink; }

  std::string language = "en-US";
  std::string clipboard;
  std::string launchLink;
  std::vector<std::string> openedUrls;
  ScreenSize screen{1280, 720};
  Reachability reachability = Reachability::LOCAL;
  bool isDevelopment = false;

 private:
  bool OpenInBrowser(const std::string& url) override {
    openedUrls.push_back(url);
    return true;
  }
};

/// Keeps what would have been shown.
class FakeNotifications final : public Notifications {
 public:
  std::vector<LocalNotification> shown;
  bool isGameWatched = false;

 private:
  bool IsGameWatched() const override { return isGameWatched; }
  void Show(const LocalNotification& notification) override { shown.push_back(notification); }
};

/// Keeps what would have been heard.
class FakeSound final : public Sound {
 public:
  void PlayEffect(const Ref<AudioClip>& clip) override { effects.push_back(clip); }

  std::vector<Ref<AudioClip>> effects;
  /// None while it is quiet.
  Ref<AudioClip> playingMusic;

 private:
  void StartMusic(const Ref<AudioClip>& clip) override { playingMusic = clip; }
  void EndMusic() override { playingMusic = nullptr; }
  void ApplyMusicVolume(float) override {}
};

/// A folder that goes with its owner.
class TemporaryFolder {
 public:
  TemporaryFolder();
  ~TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;

  const std::filesystem::path path;
};

/// An engine for a test: time moves only by `Advance`, preferences live in memory, files in a folder of its
/// own, HTTP answers by a script, random numbers repeat. No display, no network, no sleep.
class TestEngine {
 public:
  TestEngine();
  ~TestEngine();

  /// Runs frames of at most 1/60 s and ends exactly then.
  void Advance(double seconds);
  /// Runs one frame of any length.
  void StepFrame(double seconds = 1.0 / 60);
  /// Runs frames until the condition holds; for work that other threads do. Game time passes no faster than
  /// these frames come, so that a busy machine changes nothing. False if it never holds.
  bool RunUntil(const std::function<bool()>& condition);
  /// The same with game time that flies, for a whole fight against a server.
  bool RunFastUntil(const std::function<bool()>& condition);

  TemporaryFolder folder;
  SteppedClock& clock;
  FakeDevice& device;
  ScriptedHttp& http;
  FakeNotifications& notifications;
  FakeSound& sound;
  Engine engine;
  /// Every line that was logged since.
  std::vector<Log::Entry> log;

 private:
  explicit TestEngine(EngineParts parts);

  Callback<void(const Log::Entry&)> _logHook;
};
