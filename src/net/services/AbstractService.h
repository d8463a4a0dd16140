#pragma once

#include <functional>
#include <map>
#include <memory>

#include "engine/Event.h"
#include "framework/OpToken.h"

namespace google::protobuf {
class Message;
}

class AppScope;
class IConnection;
class SrvCommand;
struct ConnectionState;
struct ServiceCommand;
struct SrvAnswer;

/// The client's side of one of the server's modules: a method for each request, an event for each push.
///
/// A request answers through its token, whose result is the answer message, whatever error code that holds.
/// When the line is lost, the tokens under way are dropped. Services keep no game state; `ServiceFactory`
/// holds the one object of each class.
///
/// The templates are for the services' own sources, which include "net/services/ServiceTable.h".
class AbstractService : public Object {
 public:
  int16_t ServiceId() const { return _serviceId; }

  /// For the factory: binds the service to the line, once. Answers are told to the scope.
  void SetConnection(Ref<IConnection> connection, Ref<AppScope> scope);
  void Dispose() override;

 protected:
  using Message = google::protobuf::Message;

  explicit AbstractService(int serviceId) : _serviceId(static_cast<int16_t>(serviceId)) {}

  /// Sends a command. The values go into the fields of its request, in the order of the schema; fields left
  /// over stay unset. `return Request<ProtoSwapSlotsAns>(SWAP_SLOTS, slotIdFrom, slotIdTo);`
  template <class Answer, class... Values>
  Ref<AnswerToken<Answer>> Request(const ServiceCommand& command, const Values&... values);
  /// Sends a command with a request made by the caller, or without one.
  template <class Answer>
  Ref<AnswerToken<Answer>> Send(const ServiceCommand& command, const Message* request);

  /// Raises the event for a push, with the message if the event takes one. It takes the place of what was
  /// said before of the same push.
  template <class Push>
  void RaiseOn(int push, Event<Shared<Push>>& event);
  void RaiseOn(int push, Event<>& event);

  /// An answer has arrived: completes its token.
  virtual void CommonCommandCallback(SrvCommand& command, const Shared<Message>& answer);
  virtual void ServerEventHandler(const SrvAnswer& push);

 private:
  using Complete = void(OpToken<>& token, const Shared<Message>& answer);
  struct Pending {
    Ref<OpToken<>> token;
    Complete* complete;
  };

  std::unique_ptr<Message> NewRequest(const ServiceCommand& command) const;
  Ref<SrvCommand> MakeCommand(const ServiceCommand& command, const Message* request,
                              const Message& answerType);
  void PushCommand(const Ref<SrvCommand>& command, const Message* request, Pending pending);
  void HandleStateChangedEvent(const ConnectionState& state);
  void DropRequests();

  const int16_t _serviceId;
  Ref<IConnection> _connection;
  Ref<AppScope> _scope;
  std::map<uint32_t, Pending> _operationByCmdIndex;
  std::map<uint32_t, std::function<void(const Shared<Message>&)>> _raiseByPush;
};
