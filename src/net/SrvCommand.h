#pragma once

#include <cstdint>
#include <string>

#include "engine/Callback.h"
#include "engine/Shared.h"

namespace google::protobuf {
class Message;
}

/// One request to the game server. Its service makes it, the connection sends it and brings its answer.
///
/// It belongs to the main thread. What the connection's own threads need (`SId`, the numbers, `Payload` and
/// `AnswerType`) never changes, so they work on copies.
class SrvCommand final : public Object {
 public:
  using AnswerHandler = Callback<void(SrvCommand&, const Shared<google::protobuf::Message>&)>;

  /// Takes the next index and the present session. The message may be none.
  SrvCommand(int16_t serviceId, int16_t commandId, const google::protobuf::Message* message);

  /// Goes with every command made from now on; empty while nobody is logged in.
  static inline std::string SessionId;

  const std::string SId;
  const uint32_t CommandIndex;
  const int16_t ServiceId;
  const int16_t CommandId;
  const std::string Payload;
  const int64_t CreateTimestamp;  // Unix time in ms, as all of them

  /// What the log calls it, if its service has a name for it.
  std::string Name;
  int64_t SerializeTimestamp = 0;
  /// Milliseconds from sending to the answer, -1 until then.
  int64_t Latency = -1;

  /// An empty message of the answer's type, which new ones are made from.
  const google::protobuf::Message* AnswerType() const { return _answerType; }
  void SetCallback(const google::protobuf::Message& answerType, AnswerHandler handler);
  /// The answer is there.
  void Execute(const Shared<google::protobuf::Message>& answer, int64_t latency);

  /// For the log. Of the session it tells only whether there is one.
  std::string ToString() const;

 private:
  const google::protobuf::Message* _answerType = nullptr;
  AnswerHandler _callback;
};
