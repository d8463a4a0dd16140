#pragma once

#include <atomic>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

/// The level of a line, or a mask of levels.
enum class LogTypes : int32_t { Info = 1, Warning = 2, Error = 4, All = -1 };

constexpr LogTypes operator|(LogTypes a, LogTypes b) {
  return static_cast<LogTypes>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
constexpr LogTypes operator&(LogTypes a, LogTypes b) {
  return static_cast<LogTypes>(static_cast<int32_t>(a) & static_cast<int32_t>(b));
}

/// What a target has stored: a file's name, or the target's, and the text.
struct LogTargetContentVo {
  std::string Title;
  std::string Content;
};

/// Receives the finished lines, one at a time, from any thread.
class ILogTargetString {
 public:
  virtual ~ILogTargetString() = default;
  virtual void WriteString(LogTypes type, std::string_view line) = 0;
};

/// A target that also stores what it gets.
class ILogTargetBuffer : public ILogTargetString {
 public:
  /// From any thread, also while lines come in.
  virtual std::vector<LogTargetContentVo> GetContent() const = 0;
};

/// Keeps this run's log in one file and the last run's in another. A line is in the file when the call
/// returns. Without a file that can be written it does nothing.
class FileLogTarget final : public ILogTargetBuffer {
 public:
  FileLogTarget(std::filesystem::path currentFile, std::filesystem::path previousFile);

  void WriteString(LogTypes type, std::string_view line) override;
  /// This run's log, then the last one's.
  std::vector<LogTargetContentVo> GetContent() const override;

 private:
  std::filesystem::path _currentFilePath;
  std::filesystem::path _previousFilePath;
  std::unique_ptr<FILE, int (*)(FILE*)> _stream;
};

/// Keeps all lines in memory.
class MemLogTarget final : public ILogTargetBuffer {
 public:
  void WriteString(LogTypes type, std::string_view line) override;
  std::vector<LogTargetContentVo> GetContent() const override;

 private:
  mutable std::mutex _mutex;
  std::string _text;
};

/// Hands the lines to the engine's console. It can be switched off.
class GameEngineConsoleLogTarget final : public ILogTargetString {
 public:
  void WriteString(LogTypes type, std::string_view line) override;
  void SetLogEnable(bool enable) { _enabled = enable; }

 private:
  std::atomic<bool> _enabled = true;
};
