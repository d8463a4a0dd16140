#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace practice {

/// A command as it arrived.
struct Command {
  std::string sessionId;
  int module = 0;
  uint32_t index = 0;
  int id = 0;
  std::string payload;
};

/// Takes the first command off the bytes; none while it isn't there whole.
std::optional<Command> TakeCommand(std::string& bytes);

std::string AnswerPacket(uint32_t index, std::string_view content);
std::string PushPacket(int module, int push, std::string_view content);

}  // namespace practice
