/*
 * Fixes the byte layout in both directions: packets from the server are cut out of a stream, and
 * commands are packed into frames for it. Parse turns each packet found into a short text, so a
 * whole stream can be compared with one string. The parser keeps an unfinished packet between
 * calls, which lets the tests cut anywhere.
 */
#include <gtest/gtest.h>

#include "engine/testing/TestEngine.h"
#include "net/PacketParser.h"
#include "net/SrvCommand.h"
#include "practice/server/Frames.h"
#include "protocol/ModBalance.pb.h"

namespace {

// A chunk that completes no packet gives an empty text. The rest of it waits in the parser for the
// next call.
std::string Parse(PacketParser& parser, std::string_view chunk) {
  std::string text;
  parser.Deserialize(chunk, [&](const Packet& packet) {
    text += std::to_string(packet.CmdIndex) + "/" + std::to_string(packet.ServiceId) + "/" +
            std::to_string(packet.EventId) + ":" + std::string(packet.Content) + " ";
  });
  return text;
}

TEST(PacketParserTest, PacketsAreFoundHoweverTheStreamIsCut) {
  const std::string stream = practice::AnswerPacket(0x04030201, "answer") + practice::AnswerPacket(7, "") +
                             practice::PushPacket(2, 5, "push") + practice::PushPacket(200, 250, "") +
                             practice::AnswerPacket(0, "\x05") + practice::AnswerPacket(0, "");
  // 0x04030201 is 67305985, which shows the order of the bytes. Index 0 marks a push, whose
  // content begins with service and event: a lone byte 5 is read as event 5 of service 255, and
  // with no byte at all both are 255.
  const std::string expected = "67305985/0/0:answer 7/0/0: 0/2/5:push 0/200/250: 0/255/5: 0/255/255: ";
  for (size_t size = 1; size <= stream.size(); ++size) {
    PacketParser parser;
    std::string text;
    for (size_t place = 0; place < stream.size(); place += size) {
      text += Parse(parser, std::string_view(stream).substr(place, size));
    }
    EXPECT_EQ(text, expected) << size;
  }
}

TEST(PacketParserTest, ALengthWithoutSenseIsRefusedBeforeItIsReserved) {
  PacketParser parser;
  EXPECT_THROW(Parse(parser, std::string(8, '\xff')), std::length_error);
}

TEST(PacketParserTest, FramesHoldWhatTheServerReads) {
  TestEngine test;
  // As the server counts, two letters and a pair for the smile.
  SrvCommand::SessionId = "aж😀";
  protocol::balance::ProtoBalanceChangedEvt request;
  request.set_current_value(1);
  const auto command = Make<SrvCommand>(42, 300, &request);
  // Emptied before the frame is made: the command has kept the id it was created with.
  SrvCommand::SessionId = "";
  const std::string frame = PacketParser::Serialize(*command);
  // The id has four UTF-16 units, 1 + 1 + 2, but seven bytes in UTF-8, 1 + 2 + 4. The frame states
  // the four and then holds the seven.
  EXPECT_EQ(frame.substr(0, 2), std::string("\4\0", 2));
  EXPECT_EQ(frame.substr(2, 7), command->SId);
  EXPECT_EQ(frame.substr(9, 2), std::string("\x2a\0", 2));
  // The four-byte length counts the two bytes of the event and the payload, so 11 leaves 9 for the
  // payload. 300 is 0x012c, with the low byte first.
  EXPECT_EQ(frame.substr(15, 6), std::string("\x0b\0\0\0\x2c\1", 6));
  EXPECT_EQ(frame.substr(21), command->Payload);

  const std::string bare = PacketParser::Serialize(*Make<SrvCommand>(1, 2, nullptr));
  EXPECT_EQ(bare.size(), 14);
  EXPECT_EQ(bare.substr(0, 4), std::string("\0\0\1\0", 4));
  // Without a payload the length is 2, for the event alone.
  EXPECT_EQ(bare.substr(8), std::string("\2\0\0\0\2\0", 6));
}

}  // namespace
