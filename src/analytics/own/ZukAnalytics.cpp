/*
 * Gathers records in memory, fills in what becomes known about the player and the clock, and
 * passes the text to a file and an upload. LogEvent and the loss of focus lead to Save, which
 * starts WriteAndSend, or just Write while an earlier upload is still running. Write numbers its
 * texts with a rising version, by which StoredLog tells newer from older. Records leave memory
 * after a successful upload, and the file is then written again without them.
 */
#include "analytics/own/ZukAnalytics.h"

#include "engine/Engine.h"
#include "engine/text/Format.h"
#include "engine/Time.h"
#include "framework/Debug.h"

namespace {

constexpr const char* LOG_FILE_NAME = "zuk_analytics.log";

constexpr double SEND_DATA_TIME = 180;
/// After a successful upload.
constexpr double SEND_DATA_DELAY_TIME = 30;
/// After a failed one, doubling.
constexpr double FIRST_PAUSE = 1;
constexpr double LONGEST_PAUSE = 60;

constexpr int64_t LARGEST_OFFSET = 24 * 60 * 60 * 1000;

}  // namespace

ZukAnalytics& ZukAnalytics::Instance() { return Engine::Get().Single<ZukAnalytics>(); }

// Members are made in the order of their declaration, so `_file` has to stay before `_log`, which
// reads from it.
ZukAnalytics::ZukAnalytics()
    : _file(std::make_shared<StoredLog>(Files::Get().PathOf(LOG_FILE_NAME))),
      _log(_file->Read()),
      _nextSave(Time::SinceStart() + SEND_DATA_TIME),
      _pause(FIRST_PAUSE) {
  _dataTemplate.Version = Device::Get().Version();
  _dataTemplate.Build = GetBuild(_dataTemplate.Version, Device::Get().IsDevelopment());
}

void ZukAnalytics::OnMade() {
  Engine::Get().FocusChangedEvent += {this, &ZukAnalytics::HandleFocusChanged};
  Engine::Get().QuittingEvent += {this, &ZukAnalytics::HandleQuitting};
}

void ZukAnalytics::Dispose() {
  Engine::Get().FocusChangedEvent -= {this, &ZukAnalytics::HandleFocusChanged};
  Engine::Get().QuittingEvent -= {this, &ZukAnalytics::HandleQuitting};
}

// There is no timer: the due time is looked at when a record comes in.
void ZukAnalytics::LogEvent(ZukAnalyticsData record) {
  _log.AddLine(std::move(record));
  _invalidate = true;
  if (Time::SinceStart() >= _nextSave) {
    Save();
  }
}

// What becomes known later

void ZukAnalytics::SetUserId(int64_t userId) {
  // Those of a player who has left keep theirs.
  _log.Correct([&](ZukAnalyticsData& record) { record.UserId = record.UserId ? record.UserId : userId; });
  // Unlike the other setters this one doesn't ask IsActual first. A second id goes to Correct as
  // well, where a record with 7 keeps 7 and one with 0 takes the new id.
  SetActual(USER_ID);
}

void ZukAnalytics::SetUserLevel(int32_t userLevel) {
  if (!IsActual(LEVEL, "Level")) {
    _log.Correct([&](ZukAnalyticsData& record) { record.UserLevel = userLevel; });
    SetActual(LEVEL);
  }
}

// True leaves the flag open, so that a later false can still correct the records; after false
// nothing changes them here.
void ZukAnalytics::SetIsTempUserFlag(bool isTempUser) {
  if (IsActual(IS_TEMP_ID, "IsTempId")) {
    return;
  }
  _log.Correct([&](ZukAnalyticsData& record) { record.IsTempUser = isTempUser; });
  if (!isTempUser) {
    SetActual(IS_TEMP_ID);
  }
}

void ZukAnalytics::SetServerTimeOffset(int64_t deltaTimeMs) {
  if (IsActual(TIME, "Timestamps")) {
    return;
  }
  if (std::abs(deltaTimeMs) > LARGEST_OFFSET) {
    Debug::LogError("-- ZukAnalytics: received server time offset is to big ({0}).",
                    FormatSpan(std::abs(deltaTimeMs)));
  } else {
    _log.Correct([&](ZukAnalyticsData& record) { record.EventTimestamp += deltaTimeMs; });
  }
  // Set after a refused offset too. With 90000000 ms, which is 25 hours, the records keep their
  // times and a later offset is ignored. After an accepted one this keeps a second from being
  // added on top.
  SetActual(TIME);
}

bool ZukAnalytics::IsActual(ActualFlag flag, const char* name) const {
  if (_actualFlag & flag) {
    Debug::LogWarning("-- ZukAnalytics: {} is already actual.", name);
  }
  return _actualFlag & flag;
}

void ZukAnalytics::SetActual(ActualFlag flag) {
  _actualFlag |= flag;
  if (_actualFlag == ALL_ACTUAL && !_log.IsSettled()) {
    _log.Settle();
  }
}

// Writing and sending

void ZukAnalytics::HandleFocusChanged(bool hasFocus) {
  if (!hasFocus && _invalidate) {
    Save();
  }
}

// The raised version is higher than that of a write still waiting at a worker, so older text can't
// replace this one.
void ZukAnalytics::HandleQuitting() {
  // A worker may have been told to write the log already, but may not get to it before the program has ended.
  _file->Write(++_version, _log.Extract());
}

void ZukAnalytics::Save() {
  _nextSave = Time::SinceStart() + SEND_DATA_TIME;
  if (_sending && !_sending->IsEnded()) {
    if (_upload->IsGettingToken()) {
      Debug::LogWarning("ZukAnalytics: token not received by next data send.");
    }
    Routine::Start(Write());
  } else {
    _sending = Routine::Start(WriteAndSend());
  }
}

Task<std::string> ZukAnalytics::Write() {
  _invalidate = false;
  // Version and text are taken here, before the worker runs, so it never touches `_log`. Its share
  // in the file object keeps that alive.
  auto writing = Workers::Get().Run(
      [file = _file, version = ++_version, text = _log.Extract()] { return file->Write(version, text); });
  co_return co_await writing;
}

Task<> ZukAnalytics::WriteAndSend() {
  // Counted before the first wait: if 10 records are there and 3 more come during the upload,
  // Forget still gets 10.
  const size_t count = _log.Count();
  auto writing = Write();
  std::string packed = co_await writing;
  if (packed.empty() || !_upload->HasAddress()) {
    co_return;
  }
  if (Time::SinceStart() < _nextUpload) {
    // Within 30 seconds of a success the records are just stored, and the next save is moved
    // forward to the end of that time.
    _nextSave = std::min(_nextSave, _nextUpload);
    co_return;
  }
  auto sending = _upload->SendLog(std::move(packed));
  if (!co_await sending) {
    // The next record tries again.
    _nextSave = Time::SinceStart() + _pause;
    // Failures in a row wait 1, 2, 4, 8, 16, 32 and then 60 seconds.
    _pause = std::min(2 * _pause, LONGEST_PAUSE);
    co_return;
  }
  _pause = FIRST_PAUSE;
  _nextUpload = Time::SinceStart() + SEND_DATA_DELAY_TIME;
  _log.Forget(count);
  // Otherwise the file would still hold the delivered records, and the next start would send them
  // again.
  auto rewriting = Write();
  co_await rewriting;
}
