/*
 * Keeps the session with the game server on the main thread: it opens a line, matches answers to
 * the commands that wait for them and hands pushes to the handlers of their service. Each `Run`
 * gets a number of its own, and news carries that number, so what a stopped line still delivers
 * can't be taken for the present one. `_state` changes at once, while most state events are queued
 * through `TellLater`. One routine at a time watches the line, first for an overdue opening, then
 * for slow answers.
 */
#include "net/ServerConnection.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Time.h"
#include "framework/Debug.h"
#include "net/ILowResponseAbilityMonitor.h"
#include "net/PacketParser.h"
#include "net/SrvCommand.h"
#include "net/SSLConnection.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSystem.pb.h"

namespace {

/// For everything up to the open line. The system's own limits are minutes for the socket, none for the
/// handshake.
constexpr float CONNECT_SECONDS = 20;
constexpr float MONITOR_PERIOD_SECONDS = 1.3f;

// Pings count as a sign of life in `_silentSeconds`, but don't reset `_secondsSinceAnswer`.
bool IsPing(const SrvCommand& command) {
  return command.ServiceId == protocol::consts::MAIN && command.CommandId == protocol::main::PING;
}

}  // namespace

ServerConnection::ServerConnection(std::filesystem::path trustedCertificates,
                                   std::chrono::milliseconds silence)
    : _connector(std::make_unique<SSLConnector>(std::move(trustedCertificates), silence)),
      _self(std::make_shared<ServerConnection*>(this)) {}

ServerConnection::~ServerConnection() {
  *_self = nullptr;
  // The routines hold a plain pointer to this object and must not resume after it is gone.
  StopWatching();
}

void ServerConnection::Run() {
  if (_run) {
    return;
  }
  // Numbers start at 1 and aren't used again, which leaves 0 free for "closed".
  _run = ++_lastRun;
  TellLater({ConnectionStates::PENNDING_OPEN, {ConnectionStateReasons::MANUAL}});
  // Dropped on the network's thread, which may not touch references.
  _lines[_run].connection = _connector->Connect(_uri, [self = _self, run = _run](LineNews& news) {
    // The reference keeps the connection alive while handlers run; after the destructor the
    // pointer is null and the news is dropped.
    if (const Ref<ServerConnection> connection = *self) {
      connection->HandleNews(run, news);
    }
  });
  _watch = Routine::Start(EndOverdue(this));
}

void ServerConnection::Stop() { Close({ConnectionStateReasons::MANUAL}); }

void ServerConnection::Close(ConnectionStateReason reason) {
  // Cleared first, so a second `Close` returns early and the end is told once.
  const int64_t run = std::exchange(_run, 0);
  if (!run) {
    return;
  }
  StopWatching();
  _lines[run].connection->Close();
  TellLater({ConnectionStates::CLOSE, std::move(reason)}, run);
}

// The event carries a copy of the state, so a `Stop` followed directly by `Run` still tells both.
// The ended line is erased only here, after news queued before it has been handled; the default 0
// matches no line.
void ServerConnection::TellLater(ConnectionState state, int64_t endedRun) {
  _state = std::move(state);
  MainThread::Post([self = Ref<ServerConnection>(this), told = _state, endedRun] {
    self->_lines.erase(endedRun);
    self->_onStateChangedEvent(told);
  });
}

void ServerConnection::HandleNews(int64_t run, LineNews& news) {
  // A line that was stopped still hands out what it had received by then.
  const auto line = _lines.find(run);
  if (line == _lines.end()) {
    return;
  }
  // An opening that was overtaken by `Stop` is ignored, though packets below are still delivered.
  if (news.IsOpened && run == _run) {
    StopWatching();
    _watch = Routine::Start(WatchLatency(this, run));
    // Set before the event, so that a handler can already `Push`.
    _state = {ConnectionStates::OPEN};
    Guarded([&] { _onStateChangedEvent({ConnectionStates::OPEN}); });
  }
  for (Received& received : news.Packets) {
    if (received.CmdIndex == 0) {
      // Index 0 marks a push; commands count from 1. An answer whose index nobody awaits is
      // skipped.
      Dispatch(received.Content);
    } else if (auto node = line->second.awaitingAnswer.extract(received.CmdIndex)) {
      // `extract` has already taken the command off the map, so it is answered once, and its
      // callback may push new commands. `line` stays valid even if the callback calls `Stop`,
      // because erasing is queued.
      ++_answerCount;
      _silentSeconds = 0;
      if (!IsPing(*node.mapped())) {
        _secondsSinceAnswer = 0;
      }
      Guarded([&] { node.mapped()->Execute(received.Content.Message, received.Latency); });
    }
  }
  if (!news.Packets.empty()) {
    line->second.connection->Discard(std::move(news.Packets));
  }
  if (news.ClosedBy && run == _run) {
    Close(std::move(*news.ClosedBy));
  }
}

void ServerConnection::Dispatch(const SrvAnswer& push) {
  const int eventId = static_cast<int>(push.EventId);
  // This event is expected to come without a message and so causes no warning.
  const bool isNotice =
      push.ServiceId == protocol::consts::SYSTEM && eventId == protocol::system::CONNECTION_CLOSED;
  if (!push.Message && !isNotice) {
    // The raw id packs both numbers: service 2 with event 5 gives 2 << 8 | 5 = 517. The push still
    // goes to the handlers, which must therefore expect an empty `Message`.
    Debug::LogWarning(
        "No Factory for event or event Not contains ProtoBuff Message. "
        "ServiceId: {}, EventId: {}, RawEventId: {}",
        push.ServiceId, eventId, push.ServiceId << 8 | eventId);
  }
  const auto found = _serviceEventHandlers.find(push.ServiceId);
  if (found != _serviceEventHandlers.end()) {
    // One that is taken off meanwhile is still told.
    for (const auto handlers = found->second; const auto& handler : handlers) {
      Guarded([&] { handler(push); });
    }
  }
}

void ServerConnection::Push(Ref<SrvCommand> command) {
  if (_state.State != ConnectionStates::OPEN) {
    return;
  }
  std::string frame = PacketParser::Serialize(*command);
  command->SerializeTimestamp = Time::UtcMillis();
  Line& line = _lines[_run];
  line.connection->Send(command->CommandIndex, command->AnswerType(), std::move(frame));
  // Adding it after `Send` is early enough: answers are handled on this same thread, in a later
  // call.
  line.awaitingAnswer.emplace(command->CommandIndex, command);
}

void ServerConnection::AddServiceEventHandler(int16_t serviceId, ServiceEventHandler handler) {
  auto& handlers = _serviceEventHandlers[serviceId];
  // A handler added twice is called once per push, and a single removal takes it off.
  if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) {
    handlers.push_back(std::move(handler));
  }
}

void ServerConnection::RemoveServiceEventHandler(int16_t serviceId, const ServiceEventHandler& handler) {
  const auto found = _serviceEventHandlers.find(serviceId);
  if (found != _serviceEventHandlers.end() && std::erase(found->second, handler) && found->second.empty()) {
    _serviceEventHandlers.erase(found);
  }
}

size_t ServerConnection::AwaitedCount() const {
  const auto line = _lines.find(_run);
  // While the line opens, the line itself counts as 1; once open with three unanswered commands,
  // the result is 3; closed, it is 0.
  return line == _lines.end()
             ? 0
             : line->second.awaitingAnswer.size() + (_state.State == ConnectionStates::PENNDING_OPEN ? 1 : 0);
}

void ServerConnection::StopWatching() {
  if (const auto watch = std::exchange(_watch, {})) {
    watch->Stop();
  }
}

Task<> ServerConnection::EndOverdue(ServerConnection* self) {
  // Reached only if the line has neither opened nor closed by then, as both stop this routine.
  co_await RealSeconds(CONNECT_SECONDS);
  self->Close(
      {ConnectionStateReasons::CONNECT_PROCESS_TIMEOUT, "The server didn't answer", TIMEOUT_ERROR_CODE});
}

Task<> ServerConnection::WatchLatency(ServerConnection* self, int64_t run) {
  self->_silentSeconds = 0;
  self->_secondsSinceAnswer = 0;
  while (self->_run == run) {
    // Looked up before the wait, so a command sent during it begins to count in the next round.
    // The line exists as long as `_run` equals `run`.
    const bool isOwed = !self->_lines[run].awaitingAnswer.empty();
    const double lastLook = Time::SinceStart();
    if (self->_monitor) {
      std::vector<Ref<SrvCommand>> commands;
      for (const auto& [index, command] : self->_lines[run].awaitingAnswer) {
        commands.push_back(command);
      }
      Guarded([&] { self->_monitor->Monitor(commands); });
    }
    co_await RealSeconds(MONITOR_PERIOD_SECONDS);
    // While the device slept, the server could say what it liked.
    const double passed = std::min<double>(Time::SinceStart() - lastLook, 2 * MONITOR_PERIOD_SECONDS);
    self->_silentSeconds = isOwed ? self->_silentSeconds + passed : 0;
    self->_secondsSinceAnswer += passed;
  }
}
