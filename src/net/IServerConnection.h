#pragma once

#include <string>

#include "net/IConnection.h"

class ILowResponseAbilityMonitor;

/// The same line for whoever decides when there is one. Nothing is retried here: every run ends in exactly
/// one `CLOSE`, and what follows is up to the owner.
class IServerConnection : public IConnection {
 public:
  /// In milliseconds; none, since a slow answer is noticed by the latency monitor instead.
  static constexpr int32_t READ_TIMEOUT = -1;
  static constexpr int32_t WRITE_TIMEOUT = -1;

  /// Such as "tls://play.example.org:7443". Taken by the next `Run`.
  virtual const std::string& Uri() const = 0;
  virtual void SetUri(std::string uri) = 0;

  /// Who is told of the commands that wait; none by default.
  virtual void SetMonitor(Ref<ILowResponseAbilityMonitor> monitor) = 0;

  /// How long the server has owed answers on an open line without giving one.
  virtual double SilentSeconds() const = 0;
  /// How long ago the open line has brought an answer, or was opened. Pings don't count: they are answered
  /// whatever else hangs.
  virtual double SecondsSinceAnswer() const = 0;

  /// Begins to connect, unless a run is under way.
  virtual void Run() = 0;
  /// Ends the run with the reason `MANUAL`. What has been received before is still handed out, then `CLOSE`.
  virtual void Stop() = 0;

 protected:
  ~IServerConnection() = default;
};
