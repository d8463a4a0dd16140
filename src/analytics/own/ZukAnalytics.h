#pragma once

#include "analytics/own/LogBuilder.h"
#include "analytics/own/LogUpload.h"
#include "analytics/own/StoredLog.h"
#include "engine/Task.h"

/// The game's own analytics: keeps records until the back end has them, also across an end of the program.
/// They are written and sent every three minutes and when the player looks away; at the end they are only
/// written, and the next start sends them.
class ZukAnalytics final : public Object {
 public:
  /// The program's one.
  static ZukAnalytics& Instance();
  ZukAnalytics();
  void Dispose() override;

  /// What new records begin with: who plays, on which device.
  ZukAnalyticsData& DataTemplate() { return _dataTemplate; }
  void LogEvent(ZukAnalyticsData record);

  // What becomes known after the first records; those that lack it get it.
  void SetUserId(int64_t userId);
  void SetUserLevel(int32_t userLevel);
  void SetIsTempUserFlag(bool isTempUser);
  /// The server's time minus the device's.
  void SetServerTimeOffset(int64_t deltaTimeMs);

 private:
  enum ActualFlag { USER_ID = 1, LEVEL = 2, TIME = 4, IS_TEMP_ID = 8, ALL_ACTUAL = 15 };

  void OnMade() override;
  void HandleFocusChanged(bool hasFocus);
  void HandleQuitting();

  /// If so, the log says it.
  bool IsActual(ActualFlag flag, const char* name) const;
  void SetActual(ActualFlag flag);
  /// Writes the records and, unless an upload is under way, sends them.
  void Save();
  Task<> WriteAndSend();
  /// Gives out what was written, packed.
  Task<std::string> Write();

  ZukAnalyticsData _dataTemplate;
  std::shared_ptr<StoredLog> _file;
  LogBuilder _log;
  int _actualFlag = 0;
  const Ref<LogUpload> _upload = Make<LogUpload>();

  uint64_t _version = 0;
  /// There are records that the file lacks.
  bool _invalidate = false;
  Ref<Routine> _sending;
  // In seconds since the start.
  double _nextSave = 0;
  double _nextUpload = 0;
  double _pause = 0;
};
