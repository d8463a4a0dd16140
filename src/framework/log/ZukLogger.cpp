/*
 * Builds each line in one reused buffer: time and level, then the message, which is masked before
 * it goes to the targets. Compose does this under the lock, so lines from several threads reach
 * the targets whole and one after another. Targets that store lines are kept in a list of their
 * own, from which GetContent collects.
 */
#include "framework/log/ZukLogger.h"

#include <fmt/format.h>
#include <sys/time.h>

#include <ctime>
#include <iterator>
#include <utility>

#include "framework/log/Secrets.h"

namespace {

/// "2026-01-02T03:04:05.1234560+01:00": this moment on the player's clock.
void AppendTime(std::string& to) {
  timeval now{};
  gettimeofday(&now, nullptr);
  tm local{};
  localtime_r(&now.tv_sec, &local);
  // In minutes, with the sign written separately: -1800 seconds give -30 and "-00:30", where
  // dividing into hours alone would lose the minus.
  const auto offset = static_cast<int>(local.tm_gmtoff / 60);
  // Microseconds fill six digits; the literal 0 after them makes seven.
  fmt::format_to(std::back_inserter(to), "{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:06}0{}{:02}:{:02}",
                 local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min,
                 local.tm_sec, now.tv_usec, offset < 0 ? '-' : '+', std::abs(offset) / 60,
                 std::abs(offset) % 60);
}

char LevelLetter(LogTypes type) {
  switch (type) {
    case LogTypes::Info:
      return 'I';
    case LogTypes::Warning:
      return 'W';
    case LogTypes::Error:
      return 'E';
    default:
      return 'A';
  }
}

template <class Targets>
void Write(const Targets& targets, LogTypes type, std::string_view line) {
  // By position, since a target that logs may add another.
  for (size_t i = 0; i < targets.size(); ++i) {
    // A target for Warning | Error has the mask 6, and 6 & 1 is 0, so it gets no Info. All has
    // every bit set and takes each level.
    if ((targets[i].types & type) == LogTypes()) {
      continue;
    }
    try {
      targets[i].target->WriteString(type, line);
    } catch (...) {
      // Nobody who logs expects that to fail; the other targets still get the line.
    }
  }
}

}  // namespace

void ZukLogger::AddLogTarget(std::shared_ptr<ILogTargetString> target, LogTypes types) {
  std::lock_guard lock(_mutex);
  // A target goes into one list only, or it would get each line twice. A failed cast leaves
  // `target` intact for the other branch.
  if (auto buffer = std::dynamic_pointer_cast<ILogTargetBuffer>(target)) {
    _bufferLogTargets.push_back({std::move(buffer), types});
  } else {
    _stringLogTargets.push_back({std::move(target), types});
  }
}

template <class AppendMessage>
void ZukLogger::Compose(LogTypes type, AppendMessage append) {
  std::lock_guard lock(_mutex);
  // Taken, so that a line logged while this one is written finds an empty buffer.
  std::string line = std::exchange(_stringBuffer, {});
  line.clear();
  line += '[';
  AppendTime(line);
  line += "][";
  line += LevelLetter(type);
  line += "] ";
  // Masking starts here, so the colons of the time are not searched.
  const size_t message = line.size();
  append(line);
  MaskSecrets(line, message);
  Write(_stringLogTargets, type, line);
  Write(_bufferLogTargets, type, line);
  // Gives the buffer back, so that the next line can reuse its memory.
  _stringBuffer = std::move(line);
}

void ZukLogger::Log(LogTypes type, std::string_view text) {
  Compose(type, [text](std::string& line) { line += text; });
}

void ZukLogger::LogFormat(LogTypes type, fmt::string_view format, fmt::format_args args) {
  Compose(type, [&](std::string& line) { fmt::vformat_to(std::back_inserter(line), format, args); });
}

std::vector<LogTargetContentVo> ZukLogger::GetContent() {
  // The copied pointers keep the targets alive once the lock is released.
  std::vector<std::shared_ptr<ILogTargetBuffer>> targets;
  {
    std::lock_guard lock(_mutex);
    std::ranges::transform(_bufferLogTargets, std::back_inserter(targets),
                           [](const auto& info) { return info.target; });
  }
  // Reading takes long, and meanwhile others want to log.
  std::vector<LogTargetContentVo> all;
  for (const auto& target : targets) {
    std::ranges::move(target->GetContent(), std::back_inserter(all));
  }
  return all;
}
