#pragma once

#include <gtest/gtest.h>

#include <span>

// A message in protobuf's text form and the bytes that stand for it on the wire.
struct WireCase {
  const char* type;  // without the leading "protocol."
  const char* text;
  const char* bytes;
};

// The message is written as these bytes, and they are read as this message.
void ExpectWireBytes(std::span<const WireCase> cases);
