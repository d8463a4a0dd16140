#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

class SrvCommand;

/// One message of the server: the answer to a command, or a push.
struct Packet {
  uint32_t CmdIndex = 0;  // 0: a push
  int16_t ServiceId = 0;  // of pushes, as what follows
  uint32_t EventId = 0;
  std::string_view Content;
};

/// The frames in which messages travel. It knows no sockets: it takes the stream in pieces of any size.
class PacketParser {
 public:
  /// No message comes near it; a longer one means that the stream is out of step.
  static constexpr uint32_t MAX_CONTENT_SIZE = 64 << 20;

  /// Throws if the command is too large for a frame.
  static std::string Serialize(const SrvCommand& command);

  /// Hands on each packet that this piece completes; its content is there during the call only. Throws if the
  /// stream makes no sense, and must not be used any more then.
  void Deserialize(std::string_view chunk, const std::function<void(const Packet&)>& handler);

 private:
  static constexpr size_t HEADER_SIZE = 8;

  void Complete(std::string_view content, const std::function<void(const Packet&)>& handler);

  std::array<char, HEADER_SIZE> _header{};
  size_t _headerSize = 0;
  std::string _content;  // so far, of a packet that comes in several pieces
};
