/*
 * Keeps waiting records in two queues that act as one: finished lines of JSON, then younger
 * records that can still change. `Extract` joins them with the separator at which the constructor
 * splits, so its text can be read back in a later run.
 */
#include "analytics/own/LogBuilder.h"

#include <nlohmann/json.hpp>

#include "engine/device/Device.h"
#include "framework/Debug.h"

namespace {

constexpr std::string_view SEPARATOR = "\r\n";

bool IsJson(const std::string& line) { return nlohmann::json::accept(line); }

}  // namespace

LogBuilder::LogBuilder(std::string_view initialData) {
  while (!initialData.empty()) {
    // Without a further separator the rest is the last line. Empty lines are skipped.
    const size_t end = std::min(initialData.find(SEPARATOR), initialData.size());
    if (end > 0) {
      _lines.emplace_back(initialData.substr(0, end));
    }
    initialData.remove_prefix(std::min(end + SEPARATOR.size(), initialData.size()));
  }
  if (!Device::Get().IsDevelopment()) {
    return;
  }
  const auto damaged = std::ranges::find_if_not(_lines, IsJson);
  if (damaged != _lines.end()) {
    Debug::LogError("-- ZukAnalytics Data corrupted: {0}", *damaged);
    // One damaged line discards all of them, in a development build only.
    _lines.clear();
  }
}

void LogBuilder::AddLine(ZukAnalyticsData record) {
  if (_isSettled) {
    _lines.push_back(record.ToJson());
  } else {
    _records.push_back(std::move(record));
  }
}

std::string LogBuilder::Extract() const {
  std::string text;
  const auto add = [&](const std::string& line) { text.append(text.empty() ? "" : SEPARATOR).append(line); };
  for (const std::string& line : _lines) {
    add(line);
  }
  for (const ZukAnalyticsData& record : _records) {
    add(record.ToJson());
  }
  return text;
}

void LogBuilder::Forget(size_t count) {
  // `count` is shared by both calls and shrinks: with two lines and three records, `Forget(3)`
  // drops both lines and the oldest record. A count too large just empties both.
  const auto drop = [&](auto& list) {
    const auto dropped = static_cast<std::ptrdiff_t>(std::min(count, list.size()));
    list.erase(list.begin(), list.begin() + dropped);
    count -= static_cast<size_t>(dropped);
  };
  drop(_lines);
  drop(_records);
}

void LogBuilder::Settle() {
  // The records go behind the older lines in their own order, and `Correct` finds nothing to
  // change any more.
  for (const ZukAnalyticsData& record : std::exchange(_records, {})) {
    _lines.push_back(record.ToJson());
  }
  _isSettled = true;
}
