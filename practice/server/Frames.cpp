/*
 * Cuts the client's commands out of the received bytes, and packs answers and pushes for the way
 * back. TakeCommand is meant for a buffer that grows: while a command is incomplete it returns
 * nothing and leaves the bytes alone, otherwise it removes just that command. A push travels as an
 * answer with index 0.
 */
#include "practice/server/Frames.h"

#include <bit>
#include <stdexcept>

#include "engine/ui/Utf8.h"

namespace practice {
namespace {

static_assert(std::endian::native == std::endian::little,
              "The frames are written as the numbers lie in memory");

template <class T>
void Write(std::string& bytes, T number) {
  bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
}

/// Reads on as long as there is enough.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : _bytes(bytes) {}

  std::string_view Text(size_t size) {
    // Compares with what is left instead of adding to the place, so a huge size can't overflow.
    // Once short, the reader stays short: every later text is empty and every number 0.
    _isShort |= size > _bytes.size() - _place;
    const auto text = _isShort ? std::string_view() : _bytes.substr(_place, size);
    _place += text.size();
    return text;
  }
  template <class T>
  T Number() {
    T number = 0;
    const auto text = Text(sizeof(T));
    text.copy(reinterpret_cast<char*>(&number), sizeof(T));
    return number;
  }
  std::string_view Rest() const { return _bytes.substr(_place); }
  size_t Place() const { return _place; }
  bool IsShort() const { return _isShort; }

 private:
  std::string_view _bytes;
  size_t _place = 0;
  bool _isShort = false;
};

}  // namespace

std::optional<Command> TakeCommand(std::string& bytes) {
  Reader reader(bytes);
  Command command;
  const int letters = reader.Number<int16_t>();
  // The length counts UTF-16 units while the bytes are UTF-8, so an "é" counts as 1 but takes 2
  // bytes. Cut finds how many bytes belong to the id.
  const size_t idSize = utf8::Cut(reader.Rest(), letters);
  if (utf8::Utf16Length(reader.Rest().substr(0, idSize)) < letters) {
    return {};
  }
  command.sessionId = reader.Text(idSize);
  command.module = reader.Number<int16_t>();
  command.index = reader.Number<uint32_t>();
  const auto size = reader.Number<uint32_t>();
  command.id = reader.Number<int16_t>();
  if (reader.IsShort()) {
    return {};
  }
  // Comes after the check for missing bytes, because a size that hasn't arrived reads as 0 too.
  if (size < sizeof(int16_t)) {
    throw std::runtime_error("A command without a number");
  }
  // The size includes the two bytes of the number already read: a size of 10 leaves 8 for the
  // payload.
  command.payload = reader.Text(size - sizeof(int16_t));
  if (reader.IsShort()) {
    return {};
  }
  // Only a complete command is removed. Whatever follows it stays for the next call.
  bytes.erase(0, reader.Place());
  return command;
}

std::string AnswerPacket(uint32_t index, std::string_view content) {
  std::string packet;
  Write(packet, index);
  Write(packet, static_cast<uint32_t>(content.size()));
  return packet += content;
}

std::string PushPacket(int module, int push, std::string_view content) {
  // These two bytes are part of the content, so the size in the packet is 2 more than that of the
  // message.
  std::string body{static_cast<char>(push), static_cast<char>(module)};
  return AnswerPacket(0, body += content);
}

}  // namespace practice
