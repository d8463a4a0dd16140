#pragma once

#include <cstdint>
#include <string>

#include "engine/Shared.h"

namespace google::protobuf {
class Message;
}

/// A push of the server: news that no request has asked for.
struct SrvAnswer {
  int16_t ServiceId = 0;
  uint32_t EventId = 0;
  Shared<google::protobuf::Message> Message;
  /// The bytes as they came, kept only where the protocol knows no message for them.
  std::string Content;
};
