#pragma once

#include <exception>

#include "framework/log/ZukLogger.h"

/// The client's log, from any thread: `Debug::LogWarning("Group with id {0} not found", id)`. Each line goes
/// to the console and to "log.txt" in the data folder; the last run's stays there as "log-previous.txt".
///
/// Never log a credential, a receipt or what players write to each other. Messages are written by
/// `protocol::LogText`, which masks them.
namespace Debug {

/// The one logger, for what is handed a logger. The first use opens the files, so the engine has to run by
/// then.
ZukLogger& Logger();

inline void Log(std::string_view text) { Logger().Log(LogTypes::Info, text); }
inline void LogWarning(std::string_view text) { Logger().Log(LogTypes::Warning, text); }
inline void LogError(std::string_view text) { Logger().Log(LogTypes::Error, text); }

template <class Arg, class... Args>
void Log(fmt::format_string<Arg, Args...> format, Arg&& arg, Args&&... args) {
  Logger().Log(LogTypes::Info, format, std::forward<Arg>(arg), std::forward<Args>(args)...);
}
template <class Arg, class... Args>
void LogWarning(fmt::format_string<Arg, Args...> format, Arg&& arg, Args&&... args) {
  Logger().Log(LogTypes::Warning, format, std::forward<Arg>(arg), std::forward<Args>(args)...);
}
template <class Arg, class... Args>
void LogError(fmt::format_string<Arg, Args...> format, Arg&& arg, Args&&... args) {
  Logger().Log(LogTypes::Error, format, std::forward<Arg>(arg), std::forward<Args>(args)...);
}
void LogException(const std::exception& exception);

/// The stored logs, to be sent with the player's feedback; never empty.
std::vector<LogTargetContentVo> GetContent();

}  // namespace Debug
