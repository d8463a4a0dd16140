/*
 * Builds protobuf messages from a type name and their text form, and turns bytes into spaced hex
 * and back, so that tests can state messages and wire bytes as plain strings.
 */
#include "tests/protocol/Messages.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/text_format.h>

#include <sstream>
#include <stdexcept>

using namespace google::protobuf;

MessagePtr MakeMessage(std::string_view name, const std::string& text) {
  const std::string fullName = "protocol." + std::string(name);
  const Descriptor* type = DescriptorPool::generated_pool()->FindMessageTypeByName(fullName);
  if (!type) throw std::invalid_argument("No message " + fullName);
  // The factory keeps the prototype; New() makes a fresh message that the smart pointer then owns.
  MessagePtr message(MessageFactory::generated_factory()->GetPrototype(type)->New());
  if (!TextFormat::ParseFromString(text, message.get())) throw std::invalid_argument(fullName + ": " + text);
  return message;
}

std::string FromHex(std::string_view hex) {
  std::istringstream stream{std::string(hex)};
  std::string bytes;
  // Reading ends with the text or at the first token that is no hex number, so an empty text gives
  // no bytes.
  for (unsigned byte; stream >> std::hex >> byte;) bytes += static_cast<char>(byte);
  return bytes;
}

std::string ToHex(std::string_view bytes) {
  constexpr std::string_view DIGITS = "0123456789ABCDEF";
  std::string hex;
  for (unsigned char byte : bytes) {
    if (!hex.empty()) hex += ' ';
    hex += {DIGITS[byte >> 4], DIGITS[byte & 15]};
  }
  return hex;
}
