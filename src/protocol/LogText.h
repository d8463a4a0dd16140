#pragma once

#include <string>

namespace google::protobuf {
class Message;
}

namespace protocol {

// A message as JSON text for the log: fields at their default left out, enum members by name. Credentials,
// addresses, receipts and what players write to each other show only that they are set. Never for sending.
std::string LogText(const google::protobuf::Message& message);

}  // namespace protocol
