#pragma once

#include <fmt/core.h>

#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "framework/log/LogTargets.h"

/// Composes lines, "[time][level] message", and hands each to the targets that take its level; usable from
/// any thread. Logging never fails: a target that throws misses the line. Values behind names such as "token"
/// or "password" are masked before a target sees them.
class ZukLogger {
 public:
  void AddLogTarget(std::shared_ptr<ILogTargetString> target, LogTypes types);

  /// Braces in the text are plain text, unless values follow: `Log(LogTypes::Info, "{0} of {1}", i, count)`.
  void Log(LogTypes type, std::string_view text);
  template <class Arg, class... Args>
  void Log(LogTypes type, fmt::format_string<Arg, Args...> format, Arg&& arg, Args&&... args) {
    LogFormat(type, format, fmt::make_format_args(arg, args...));
  }
  void LogInfo(std::string_view text) { Log(LogTypes::Info, text); }
  void LogWarning(std::string_view text) { Log(LogTypes::Warning, text); }
  void LogError(std::string_view text) { Log(LogTypes::Error, text); }

  /// What the buffer targets have stored, in the order in which they were added.
  std::vector<LogTargetContentVo> GetContent();

 private:
  template <class Target>
  struct LogTargetInfo {
    std::shared_ptr<Target> target;
    LogTypes types;
  };

  void LogFormat(LogTypes type, fmt::string_view format, fmt::format_args args);
  template <class AppendMessage>
  void Compose(LogTypes type, AppendMessage append);

  // Recursive: what hears of a line may log one itself.
  std::recursive_mutex _mutex;
  std::vector<LogTargetInfo<ILogTargetString>> _stringLogTargets;
  std::vector<LogTargetInfo<ILogTargetBuffer>> _bufferLogTargets;
  std::string _stringBuffer;
};
