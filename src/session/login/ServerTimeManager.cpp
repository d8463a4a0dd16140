/*
 * Keeps the server's time as an offset to the steady clock, so changes to the device's clock don't
 * move it once it is known. A ping sets the offset at the start and after later logins.
 */
#include "session/login/ServerTimeManager.h"

#include "engine/Time.h"
#include "framework/app/GameManagers.h"
#include "framework/Debug.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModMain.pb.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<ServerTimeManager>("ServerTimeManager");

int64_t SteadyMillis() { return Time::RealMicros() / 1000; }

}  // namespace

// If a ping sent at 4000 brings 1000000, the offset is 996000, and at 4500 the time is 1000500.
uint64_t ServerTimeManager::GetUnixTimeMilliseconds() const {
  return static_cast<uint64_t>(_serverStart ? _serverStart + SteadyMillis() : Time::UtcMillis());
}

void ServerTimeManager::Start() {
  RequestOwners::TellOfLogins(this);
  Ask();
}

void ServerTimeManager::Ask() {
  const auto ping = ServiceFactory::GetService<MainService>()->Ping();
  _requests.Add(ping);
  ping->AddResultHandler({this, &ServerTimeManager::HandlePing, SteadyMillis()});
}

void ServerTimeManager::HandlePing(AnswerToken<protocol::main::ProtoPingAns>& token, int64_t sentAt) {
  _requests.Remove(token);
  // A failed ping doesn't report ready; the next login asks again.
  if (token.Status() != OpTokenStatus::COMPLETE) {
    return;
  }
  if (const auto timestamp = static_cast<int64_t>(token.Result()->timestamp())) {
    // The answer's whole way there and back counts as passed.
    _serverStart = timestamp - sentAt;
  } else {
    Debug::LogWarning("The server doesn't know the time: the device's counts");
  }
  ReportReady();
}
