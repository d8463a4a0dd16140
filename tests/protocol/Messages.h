#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <string>
#include <string_view>

// Messages of any type by name, and bytes as people write them.
using MessagePtr = std::unique_ptr<google::protobuf::Message>;

// name is the schema's without the leading "protocol."; text is protobuf's text format.
MessagePtr MakeMessage(std::string_view name, const std::string& text = "");

std::string FromHex(std::string_view hex);
std::string ToHex(std::string_view bytes);
