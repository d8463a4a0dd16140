#include "app/platform/OutsideLog.h"

#include <fstream>
#include <mutex>

#include "engine/Engine.h"
#include "framework/PropertyText.h"

/// Shared with the workers who write them.
class OutsideLog::Lines {
 public:
  explicit Lines(std::filesystem::path file) : _file(std::move(file)) {
    std::error_code error;
    std::filesystem::remove(_file, error);
  }

  /// True if nobody has been asked to write yet.
  bool Add(std::string_view line) {
    const std::lock_guard lock(_mutex);
    const bool isFirst = _waiting.empty();
    _waiting.append(line).append(1, '\n');
    return isFirst;
  }
  void Write() {
    const std::lock_guard writing(_fileMutex);
    std::string text;
    {
      const std::lock_guard lock(_mutex);
      text.swap(_waiting);
    }
    std::ofstream(_file, std::ios::app) << text;
  }

 private:
  const std::filesystem::path _file;
  std::mutex _fileMutex;
  std::mutex _mutex;
  std::string _waiting;
};

OutsideLog& OutsideLog::Get() { return Engine::Get().Single<OutsideLog>(); }

OutsideLog::OutsideLog() : _lines(std::make_shared<Lines>(Files::Get().PathOf("outside.log"))) {}

void OutsideLog::Add(std::string_view service, std::string_view what, const EventProperties& properties) {
  std::string line(service);
  line.append(" ").append(what).append(" ");
  AppendJson(line, properties);
  if (_lines->Add(line)) {
    Workers::Get().Start([lines = _lines](std::stop_token) { lines->Write(); }, [] {});
  }
}

void OutsideLog::Dispose() { _lines->Write(); }
