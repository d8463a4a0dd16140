#pragma once

#include <string>

namespace google::protobuf {
class Message;
}

namespace practice {

/// Adds to the message what the text says: "balance { energy: 25 }". Throws if it makes no sense, and names
/// `source` with the line and column.
void ReadText(const std::string& text, const std::string& source, google::protobuf::Message& message);

}  // namespace practice
