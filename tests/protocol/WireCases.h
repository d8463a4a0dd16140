#pragma once

#include <google/protobuf/message.h>
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <memory>
#include <span>
#include <string>

#include "protocol/Common.pb.h"

// A message in protobuf's text form and the bytes that stand for it on the wire.
struct WireCase {
  const char* type;  // without the leading "protocol."
  const char* text;
  const char* bytes;
};

inline void ExpectWireBytes(std::span<const WireCase> cases) {
  for (const WireCase& wire : cases) {
    SCOPED_TRACE(std::string(wire.type) + " " + wire.text);
    const auto* pool = protocol::ProtoEmptyAns::descriptor()->file()->pool();
    const auto* type = pool->FindMessageTypeByName(std::string("protocol.") + wire.type);
    ASSERT_NE(type, nullptr);
    std::unique_ptr<google::protobuf::Message> message(
        google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(wire.text, message.get()));

    std::string hex;
    for (unsigned char byte : message->SerializeAsString()) {
      char digits[4];
      std::snprintf(digits, sizeof digits, hex.empty() ? "%02X" : " %02X", byte);
      hex += digits;
    }
    EXPECT_EQ(hex, wire.bytes);
  }
}
