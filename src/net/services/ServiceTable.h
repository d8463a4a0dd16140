#pragma once

#include <fmt/format.h>
#include <google/protobuf/message.h>

#include "net/services/AbstractService.h"
#include "net/services/RequestWriter.h"
#include "net/SrvCommand.h"
#include "protocol/Names.h"

// What the sources of the services are written with.

/// A command and its name in the log, which is the schema's: `SWAP_SLOTS` is "SwapSlots".
struct ServiceCommand {
  template <class Enum>
  requires std::is_enum_v<Enum> ServiceCommand(Enum command)
      : id(static_cast<int16_t>(command)), name(protocol::ProgramName(command)) {}
  /// The schema's name with something behind it: `{GET_USER_SKILLS, " {}", userId}`.
  template <class Enum, class... Values>
  ServiceCommand(Enum command, fmt::format_string<Values...> detail, Values&&... values)
      : ServiceCommand(command) {
    name += fmt::format(detail, std::forward<Values>(values)...);
  }
  /// Another name, or none: `Named(START_BUILDING, "WorldService.StartBuilding {}", buildingType)`.
  template <class Enum, class... Values>
  static ServiceCommand Named(Enum command, fmt::format_string<Values...> name, Values&&... values) {
    ServiceCommand named(command);
    named.name = fmt::format(name, std::forward<Values>(values)...);
    return named;
  }

  int16_t id;
  std::string name;
};

namespace detail {

/// The message as what it is; a message of another type is a fault.
template <class T>
Shared<T> MessageAs(const Shared<google::protobuf::Message>& message) {
  return message ? Shared<T>(message, &dynamic_cast<T&>(*message)) : nullptr;
}

}  // namespace detail

template <class Answer, class... Values>
Ref<AnswerToken<Answer>> AbstractService::Request(const ServiceCommand& command, const Values&... values) {
  const std::unique_ptr<Message> request = NewRequest(command);
  RequestWriter writer(request.get(), command.name);
  (writer.Put(values), ...);
  return Send<Answer>(command, request.get());
}

template <class Answer>
Ref<AnswerToken<Answer>> AbstractService::Send(const ServiceCommand& command, const Message* request) {
  const Ref<SrvCommand> sent = MakeCommand(command, request, Answer::default_instance());
  auto token = Make<AnswerToken<Answer>>(sent->CommandIndex);
  PushCommand(sent, request,
              {token, [](OpToken<>& pending, const Shared<Message>& answer) {
                 static_cast<AnswerToken<Answer>&>(pending).Complete(detail::MessageAs<Answer>(answer));
               }});
  return token;
}

template <class Push>
void AbstractService::RaiseOn(int push, Event<Shared<Push>>& event) {
  _raiseByPush[push] = [&event](const Shared<Message>& message) { event(detail::MessageAs<Push>(message)); };
}
