/*
 * Carries requests to the server and brings each answer back to the token its caller holds. A
 * request is filed under its command index and then pushed; the answer takes it out by that index,
 * while a closed line or `Dispose` drops all that are still filed. Pushes go another way, by event
 * id to the handlers that derived classes registered. `SetConnection` must come before the first
 * request, since the line is used without a check.
 */
#include "net/services/AbstractService.h"

#include <google/protobuf/descriptor.h>

#include "framework/bus/AppScope.h"
#include "framework/Debug.h"
#include "net/IConnection.h"
#include "net/manager/SessionCalls.h"
#include "net/services/ServiceTable.h"
#include "net/SrvAnswer.h"
#include "net/SrvCommand.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/LogText.h"
#include "protocol/Modules.h"

namespace {

std::string TextOf(const google::protobuf::Message* message) {
  return message ? protocol::LogText(*message) : std::string();
}

/// The line is open again and the game runs on, but its player isn't logged in yet. Whoever asks for anything
/// else than that is sent away by the server, and the whole game would start anew.
bool IsSessionOnItsWayBack() {
  // A call that nobody has filled in yet counts as a no, and the request goes out. At the very
  // first login the count is 0, so nothing is held back then either.
  const SessionCalls& calls = SessionCalls::Get();
  return SrvCommand::SessionId.empty() && calls.SuccessLoginCount && calls.SuccessLoginCount() > 0 &&
         calls.IsGameInit && calls.IsGameInit();
}

}  // namespace

void AbstractService::SetConnection(Ref<IConnection> connection, Ref<AppScope> scope) {
  _connection = std::move(connection);
  _scope = std::move(scope);
  _connection->OnStateChangedEvent() += {this, &AbstractService::HandleStateChangedEvent};
  _connection->AddServiceEventHandler(_serviceId, {this, &AbstractService::ServerEventHandler});
}

void AbstractService::Dispose() {
  // Once the line has been taken out, a second `Dispose` skips the unsubscribing.
  if (const Ref<IConnection> connection = std::exchange(_connection, {})) {
    connection->OnStateChangedEvent() -= {this, &AbstractService::HandleStateChangedEvent};
    connection->RemoveServiceEventHandler(_serviceId, {this, &AbstractService::ServerEventHandler});
  }
  DropRequests();
}

std::unique_ptr<google::protobuf::Message> AbstractService::NewRequest(const ServiceCommand& command) const {
  const Message* type = protocol::FindExchange(_serviceId, command.id).request;
  return std::unique_ptr<Message>(type ? type->New() : nullptr);
}

Ref<SrvCommand> AbstractService::MakeCommand(const ServiceCommand& command, const Message* request,
                                             const Message& answerType) {
  auto made = Make<SrvCommand>(_serviceId, command.id, request);
  made->Name = command.name;
  made->SetCallback(answerType, {this, &AbstractService::CommonCommandCallback});
  return made;
}

void AbstractService::PushCommand(const Ref<SrvCommand>& command, const Message* request, Pending pending) {
  pending.token->Run();
  Debug::Log("[>>> Request: {} msg: {}]", command->ToString(), TextOf(request));
  // The login itself goes through AUTH2; if that were held back too, the session could never
  // return.
  if (_connection->CurrentState().State != ConnectionStates::OPEN ||
      (_serviceId != protocol::consts::AUTH2 && IsSessionOnItsWayBack())) {
    // The owner hears that it is lost, as if the line had broken just now.
    pending.token->Drop();
    return;
  }
  // Filed before the push, so that an answer finds its entry however soon it comes. Indices under
  // way must differ, because `emplace` keeps an older entry.
  _operationByCmdIndex.emplace(command->CommandIndex, std::move(pending));
  _connection->Push(command);
}

void AbstractService::CommonCommandCallback(SrvCommand& command, const Shared<Message>& answer) {
  Debug::Log("[<<< Response: {} msg: {}]", command.ToString(), TextOf(answer.get()));
  // Taken out before it completes: a second answer with the same index finds nothing.
  if (auto operation = _operationByCmdIndex.extract(command.CommandIndex)) {
    const Pending& pending = operation.mapped();
    // Who has cancelled it wants no answer any more.
    if (pending.token->IsPending()) {
      pending.complete(*pending.token, answer);
    }
  }
  // The scope hears of every answer, even one whose token was cancelled or is no longer filed.
  _scope->AnswerFromServerReceivedEvent.Publish([&](auto& args) { args.Command = &command; });
}

void AbstractService::ServerEventHandler(const SrvAnswer& push) {
  const std::string name = protocol::PushName(_serviceId, static_cast<int>(push.EventId));
  Debug::Log("[<<< Event: {} msg: {}]", name, TextOf(push.Message.get()));
  // A push that the protocol names but nobody registered for is passed over without an error.
  if (const auto raise = _raiseByPush.find(push.EventId); raise != _raiseByPush.end()) {
    raise->second(push.Message);
  } else if (const auto* pushes = protocol::FindPushes(_serviceId);
             !pushes || !pushes->FindValueByNumber(static_cast<int>(push.EventId))) {
    Debug::LogError("Skipped a push that the protocol does not name: {}", name);
  }
}

void AbstractService::RaiseOn(int push, Event<>& event) {
  // Holds the event by reference, so the event must live as long as the service, as its members
  // do.
  _raiseByPush[push] = [&event](const Shared<Message>&) { event(); };
}

void AbstractService::HandleStateChangedEvent(const ConnectionState& state) {
  if (state.State == ConnectionStates::CLOSE) {
    DropRequests();
  }
}

void AbstractService::DropRequests() {
  // The map is emptied first, so a request sent in response to a drop can't disturb this loop.
  for (const auto& [index, pending] : std::exchange(_operationByCmdIndex, {})) {
    pending.token->Drop();
  }
}
