/*
 * Builds the frames of commands and cuts the server's stream into packets. Incoming packets have a
 * header of 8 bytes, the command index and then the content's size, followed by the content. What
 * a piece leaves unfinished waits in the header and content buffers for the next call.
 */
#include "net/PacketParser.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <utility>

#include "engine/ui/Utf8.h"
#include "net/SrvCommand.h"

namespace {

// The least significant byte comes first, whatever machine this is.
template <class T>
void Append(std::string& frame, T number) {
  for (size_t i = 0; i < sizeof(T); ++i) {
    frame.push_back(static_cast<char>(static_cast<uint64_t>(number) >> (8 * i)));
  }
}

// The cast to uint8_t keeps bytes above 127 from being sign-extended. The bytes 1, 2, 0, 0 give
// 513.
uint32_t ReadNumber(const char* bytes) {
  uint32_t number = 0;
  for (int i = 0; i < 4; ++i) {
    number |= uint32_t{static_cast<uint8_t>(bytes[i])} << (8 * i);
  }
  return number;
}

template <class T>
T Checked(size_t size) {
  if (size > static_cast<size_t>(std::numeric_limits<T>::max())) {
    throw std::length_error("The command is too large to be sent");
  }
  return static_cast<T>(size);
}

}  // namespace

std::string PacketParser::Serialize(const SrvCommand& command) {
  constexpr size_t NUMBERS_SIZE = 14;
  std::string frame;
  frame.reserve(NUMBERS_SIZE + command.SId.size() + command.Payload.size());
  // The server counts letters here, not bytes.
  Append(frame, Checked<int16_t>(utf8::Utf16Length(command.SId)));
  frame += command.SId;
  Append(frame, command.ServiceId);
  Append(frame, command.CommandIndex);
  // The command id counts as part of the content, so its size is added.
  Append(frame, Checked<uint32_t>(command.Payload.size() + sizeof(command.CommandId)));
  Append(frame, command.CommandId);
  frame += command.Payload;
  return frame;
}

void PacketParser::Deserialize(std::string_view chunk, const std::function<void(const Packet&)>& handler) {
  while (!chunk.empty()) {
    // Once the header is full this is 0, and the bytes go to the content.
    const size_t headerPart = std::min(HEADER_SIZE - _headerSize, chunk.size());
    std::copy_n(chunk.begin(), headerPart, _header.begin() + _headerSize);
    _headerSize += headerPart;
    chunk.remove_prefix(headerPart);
    if (_headerSize < HEADER_SIZE) {
      return;
    }
    const uint32_t size = ReadNumber(&_header[4]);
    // Checked before anything is reserved, so a senseless size can't claim the memory.
    if (size > MAX_CONTENT_SIZE) {
      throw std::length_error(fmt::format("The server announces a packet of {} bytes", size));
    }
    // Takes no more than is missing: of 100 bytes with 30 stored, at most 70. The rest belongs to
    // the next packet.
    const std::string_view part = chunk.substr(0, size - _content.size());
    chunk.remove_prefix(part.size());
    // The whole content lies in this piece, so it is passed on without a copy. An empty content
    // ends up here too.
    if (part.size() == size) {
      Complete(part, handler);
      continue;
    }
    _content.reserve(size);
    _content += part;
    if (_content.size() == size) {
      // Empties the buffer for the next packet, while the local text keeps the view valid during
      // the call.
      const std::string content = std::exchange(_content, {});
      Complete(content, handler);
    }
  }
}

void PacketParser::Complete(std::string_view content, const std::function<void(const Packet&)>& handler) {
  // Only the count is reset; the header's bytes are still read below.
  _headerSize = 0;
  Packet packet{.CmdIndex = ReadNumber(&_header[0]), .Content = content};
  if (packet.CmdIndex == 0) {
    // A byte that is missing reads as 255.
    const auto idAt = [content](size_t i) {
      return i < content.size() ? static_cast<uint8_t>(content[i]) : 255;
    };
    // A push starts with its ids: the bytes 7, 2 mean event 7 of service 2, and the content begins
    // after them.
    packet.EventId = idAt(0);
    packet.ServiceId = static_cast<int16_t>(idAt(1));
    packet.Content.remove_prefix(std::min<size_t>(content.size(), 2));
  }
  handler(packet);
}
