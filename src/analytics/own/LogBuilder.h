#pragma once

#include <deque>

#include "analytics/own/ZukAnalyticsData.h"

/// The records that wait for their delivery, oldest first. At first they may still learn what wasn't known
/// when they were made, such as who plays; once `Settle` is called each is written down as it comes.
class LogBuilder {
 public:
  /// What an earlier run has left: lines of JSON. A development build looks whether they are.
  explicit LogBuilder(std::string_view initialData = {});

  void AddLine(ZukAnalyticsData record);
  size_t Count() const { return _lines.size() + _records.size(); }
  /// All of them, a line each.
  std::string Extract() const;
  /// The oldest ones have been delivered.
  void Forget(size_t count);

  bool IsSettled() const { return _isSettled; }
  void Settle();
  /// Changes those that aren't written down yet.
  template <class Change>
  void Correct(const Change& change) {
    for (ZukAnalyticsData& record : _records) {
      change(record);
    }
  }

 private:
  std::deque<std::string> _lines;
  /// Younger than the lines.
  std::deque<ZukAnalyticsData> _records;
  bool _isSettled = false;
};
