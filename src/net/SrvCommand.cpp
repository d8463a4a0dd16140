#include "net/SrvCommand.h"

#include <fmt/format.h>

#include "engine/Time.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Modules.h"
#include "protocol/Wire.h"

namespace {

// Never starts anew, so that no late answer meets another command.
uint32_t nextIndex = 1;

// The notifier's commands go by the names that its service gives them.
bool HasCommandNames(int16_t module) {
  return module != protocol::consts::NOTIFIER && protocol::FindCommands(module);
}

// In brackets, since the log's own mask takes the word that follows "Sid:".
std::string_view MaskOf(const std::string& session) { return session.empty() ? "[]" : "[***]"; }

}  // namespace

SrvCommand::SrvCommand(int16_t serviceId, int16_t commandId, const google::protobuf::Message* message)
    : SId(SessionId),
      CommandIndex(nextIndex++),
      ServiceId(serviceId),
      CommandId(commandId),
      Payload(message ? protocol::WriteMessage(*message) : std::string()),
      CreateTimestamp(Time::UtcMillis()) {}

void SrvCommand::SetCallback(const google::protobuf::Message& answerType, AnswerHandler handler) {
  _answerType = &answerType;
  _callback = std::move(handler);
}

void SrvCommand::Execute(const Shared<google::protobuf::Message>& answer, int64_t latency) {
  Latency = latency;
  const AnswerHandler callback = std::exchange(_callback, {});
  callback(*this, answer);
}

std::string SrvCommand::ToString() const {
  const std::string latency = Latency < 0 ? std::string() : fmt::format(" Latency: {}", Latency);
  if (HasCommandNames(ServiceId)) {
    return fmt::format("Cmd Index: {} Sid: {}{} Name: {}{}", CommandIndex, MaskOf(SessionId), latency,
                       protocol::CommandName(ServiceId, CommandId), Name.empty() ? Name : " CName: " + Name);
  }
  return fmt::format("Cmd Index: {} Sid: {} SrvId: {} CmdId: {}{}{}", CommandIndex, MaskOf(SId), ServiceId,
                     CommandId, latency, Name.empty() ? Name : " Name: " + Name);
}
