#pragma once

#include <string>
#include <string_view>

namespace google::protobuf {
class Message;
}

// Messages as bytes. Whatever crosses the wire or a file goes through these, not through the messages' own
// calls.
namespace protocol {

// Leaves out a number that holds -0.0, as it does every other number at its default.
std::string WriteMessage(const google::protobuf::Message& message);

// Replaces what the message holds. False if the bytes are no such message; a text that is not valid UTF-8
// does not make them so, its broken bytes become U+FFFD.
bool ReadMessage(std::string_view bytes, google::protobuf::Message& message);

// Equal in type and in every field, the ones that the schema does not declare included. Numbers compare by
// their bits: NaN equals itself, -0.0 differs from 0.0.
bool SameMessage(const google::protobuf::Message& a, const google::protobuf::Message& b);

}  // namespace protocol
