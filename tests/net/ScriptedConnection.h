#pragma once

#include <google/protobuf/message.h>

#include <map>
#include <vector>

#include "engine/MainThread.h"
#include "engine/Time.h"
#include "framework/bus/AppScope.h"
#include "framework/RequestOwner.h"
#include "net/IServerConnection.h"
#include "net/services/ServiceFactory.h"
#include "net/SrvAnswer.h"
#include "net/SrvCommand.h"

/// A line without a server: keeps what is sent, and the test answers.
class ScriptedConnection final : public Object, public IServerConnection {
 public:
  /// Somebody has logged in on it: controllers hear of the next login, also in the program's first test.
  ScriptedConnection() {
    [[maybe_unused]] static const bool isLoggedIn = (RequestOwners::TellLoggedIn(), true);
  }

  ConnectionState CurrentState() const override { return _state; }
  Event<const ConnectionState&>& OnStateChangedEvent() override { return _stateChangedEvent; }
  void Push(Ref<SrvCommand> command) override { sent.push_back(std::move(command)); }
  void AddServiceEventHandler(int16_t serviceId, ServiceEventHandler handler) override {
    _handlers[serviceId].AddOnce(std::move(handler));
  }
  void RemoveServiceEventHandler(int16_t serviceId, const ServiceEventHandler& handler) override {
    _handlers[serviceId] -= handler;
  }

  const std::string& Uri() const override { return _uri; }
  void SetUri(std::string uri) override { _uri = std::move(uri); }
  void SetMonitor(Ref<ILowResponseAbilityMonitor>) override {}
  double SilentSeconds() const override { return 0; }
  double SecondsSinceAnswer() const override { return 0; }
  void Run() override {
    runs.push_back(Time::SinceStart());
    SetState(ConnectionStates::PENNDING_OPEN);
  }
  void Stop() override {
    if (_state.State != ConnectionStates::CLOSE) {
      _state = {ConnectionStates::CLOSE, {ConnectionStateReasons::MANUAL}};
      MainThread::Post([self = Ref<ScriptedConnection>(this)] { self->SetState(ConnectionStates::CLOSE); });
    }
  }

  void SetState(ConnectionStates state, ConnectionStateReason reason = {}) {
    _state = {state, std::move(reason)};
    _stateChangedEvent(_state);
  }
  /// Answers the latest command with what `fill` makes of an empty answer.
  template <class Message, class Fill>
  void Answer(const Fill& fill) {
    auto answer = std::make_shared<Message>();
    fill(*answer);
    sent.back()->Execute(answer, 120);
  }
  void PushEvent(const SrvAnswer& push) { _handlers[push.ServiceId](push); }

  std::vector<Ref<SrvCommand>> sent;
  /// When it was told to connect.
  std::vector<double> runs;

 private:
  std::string _uri;
  ConnectionState _state{ConnectionStates::OPEN};
  Event<const ConnectionState&> _stateChangedEvent;
  std::map<int16_t, Event<const SrvAnswer&>> _handlers;
};
