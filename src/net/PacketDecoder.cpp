/*
 * Turns packets into typed messages. Await notes the type and the time of a command under its
 * index, and Take uses that note when the answer arrives; pushes find their type by service and
 * event instead.
 */
#include "net/PacketDecoder.h"

#include <google/protobuf/message.h>

#include <stdexcept>

#include "protocol/Modules.h"
#include "protocol/Wire.h"

using google::protobuf::Message;
using std::chrono::steady_clock;

namespace {

std::shared_ptr<Message> ReadAs(const Message& type, std::string_view bytes) {
  std::shared_ptr<Message> message(type.New());
  if (!protocol::ReadMessage(bytes, *message)) {
    throw std::runtime_error("The server sent a broken " + type.GetTypeName());
  }
  return message;
}

}  // namespace

// Has to come before the answer is read, or that is dropped. The type is kept as a bare pointer
// and must live until then.
void PacketDecoder::Await(uint32_t commandIndex, const Message* answerType) {
  _awaited[commandIndex] = {answerType, steady_clock::now()};
}

void PacketDecoder::Read(std::string_view chunk, std::vector<Received>& received) {
  _parser.Deserialize(chunk, [&](const Packet& packet) { Take(packet, received); });
}

void PacketDecoder::Take(const Packet& packet, std::vector<Received>& received) {
  if (packet.CmdIndex == 0) {
    SrvAnswer push{.ServiceId = packet.ServiceId, .EventId = packet.EventId};
    if (const Message* type = protocol::FindPushMessage(packet.ServiceId, static_cast<int>(packet.EventId))) {
      push.Message = ReadAs(*type, packet.Content);
    } else {
      // A push of no known type is handed on undecoded.
      push.Content = packet.Content;
    }
    received.push_back({.Content = std::move(push)});
    return;
  }
  // Taking the entry out lets each index be answered once.
  if (const auto node = _awaited.extract(packet.CmdIndex)) {
    const auto [answerType, sent] = node.mapped();
    const auto latency =
        std::chrono::duration_cast<std::chrono::milliseconds>(steady_clock::now() - sent).count();
    Received answer{.CmdIndex = packet.CmdIndex, .Latency = latency};
    // Without a type the answer is still reported, with its latency but no message.
    if (answerType) {
      answer.Content.Message = ReadAs(*answerType, packet.Content);
    }
    received.push_back(std::move(answer));
  }
}
