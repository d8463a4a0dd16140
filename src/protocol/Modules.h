#pragma once

#include <string>

namespace google::protobuf {
class EnumDescriptor;
class Message;
}  // namespace google::protobuf

// The server's modules and what travels in them: each numbers its commands and its pushes on its own.
namespace protocol {

// The enums that number a module's commands and pushes; null for a module without them.
const google::protobuf::EnumDescriptor* FindCommands(int module);
const google::protobuf::EnumDescriptor* FindPushes(int module);

// Names for logs, "Main.GetUserInfo"; what has no name is shown as its number.
std::string CommandName(int module, int command);
std::string PushName(int module, int push);

// The messages of a command, as the empty instances that new ones are made from. The request is null for a
// command that goes out without one, both are null for a command that the client does not send.
struct Exchange {
  const google::protobuf::Message* request = nullptr;
  const google::protobuf::Message* answer = nullptr;
};
Exchange FindExchange(int module, int command);

// The message that a push carries, as an empty instance; null for a push without one.
const google::protobuf::Message* FindPushMessage(int module, int push);

}  // namespace protocol
