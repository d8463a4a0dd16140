#pragma once

#include <chrono>
#include <unordered_map>
#include <vector>

#include "net/PacketParser.h"
#include "net/SrvAnswer.h"

/// An answer or a push.
struct Received {
  uint32_t CmdIndex = 0;  // 0: a push
  int64_t Latency = 0;    // of answers: milliseconds since the command was written
  SrvAnswer Content;
};

/// Turns the stream of one line into messages: it knows what has been asked, and which push brings what.
class PacketDecoder {
 public:
  /// The answer will be a message like this one; none if nobody wants to see it.
  void Await(uint32_t commandIndex, const google::protobuf::Message* answerType);

  /// Adds what this piece of the stream completes. Answers to nothing are left out: they were meant for an
  /// earlier line. Throws if the stream makes no sense, and is of no use any more then.
  void Read(std::string_view chunk, std::vector<Received>& received);

 private:
  struct Awaited {
    const google::protobuf::Message* answerType;
    std::chrono::steady_clock::time_point sent;
  };

  void Take(const Packet& packet, std::vector<Received>& received);

  PacketParser _parser;
  std::unordered_map<uint32_t, Awaited> _awaited;
};
