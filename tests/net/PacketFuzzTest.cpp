/*
 * Feeds damaged packet streams to the decoder, which may refuse them with an exception but must do
 * nothing worse. Streams first builds one valid packet for each push and answer type it finds,
 * then glues some together and damages the result. The test hands such a stream over in pieces of
 * random size and writes out again whatever was decoded. Contents, damage and cuts all draw from
 * one generator, so a run can be repeated with the same seed.
 */
#include <google/protobuf/message.h>
#include <gtest/gtest.h>

#include <random>

#include "net/PacketDecoder.h"
#include "practice/server/Frames.h"
#include "protocol/Modules.h"
#include "protocol/Wire.h"

namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

/// Streams that a server could send, and what becomes of them on a bad day.
class Streams {
 public:
  // Tries all pairs of module and id in these ranges and skips those without a message. An answer
  // is added to the list before its packet is made, so the first one gets index 1, the second 2,
  // and so on. The test has to await them under the same numbers.
  explicit Streams(unsigned seed) : _random(seed) {
    for (int module = 0; module < 64; ++module) {
      for (int id = 0; id < 128; ++id) {
        if (const Message* push = protocol::FindPushMessage(module, id)) {
          _packets.push_back(practice::PushPacket(module, id, Content(*push)));
        }
        if (const Message* answer = protocol::FindExchange(module, id).answer) {
          _answers.push_back(answer);
          _packets.push_back(
              practice::AnswerPacket(static_cast<uint32_t>(_answers.size()), Content(*answer)));
        }
      }
    }
  }

  const std::vector<const Message*>& Answers() const { return _answers; }

  std::string Next() {
    std::string stream;
    // Below(4) gives 0 to 3 and the loop includes zero, so one to four packets follow each other.
    for (int i = Below(4); i >= 0; --i) {
      stream += _packets[Below(_packets.size())];
    }
    // Up to five injuries, and sometimes none at all. An erasure can leave nothing, and then the
    // loop must stop, because Below(0) would divide by zero.
    for (int i = Below(6); i > 0 && !stream.empty(); --i) {
      const size_t place = Below(stream.size());
      switch (Below(4)) {
        case 0:
          stream[place] ^= static_cast<char>(1 << Below(8));
          break;
        case 1:
          stream[place] = static_cast<char>(Below(256));
          break;
        case 2:
          // Takes up to seven bytes. Near the end the string takes away just what is there.
          stream.erase(place, Below(8));
          break;
        default:
          // Repeats up to 15 bytes from somewhere in the stream. substr makes a copy first, so the
          // insertion does not read from what it is moving.
          stream.insert(place, stream.substr(Below(stream.size()), Below(16)));
      }
    }
    return stream;
  }

  // Gives 0 to limit - 1, so the limit must not be zero.
  size_t Below(size_t limit) { return _random() % limit; }

 private:
  /// Every plain field set, and one record in each list, some levels deep.
  void Fill(Message& message, int depth) {
    const auto& reflection = *message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
      const FieldDescriptor* field = message.GetDescriptor()->field(i);
      if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
        // The depth ends the descent where message types contain themselves. Maps are left empty.
        if (depth > 0 && !field->is_map()) {
          Fill(field->is_repeated() ? *reflection.AddMessage(&message, field)
                                    : *reflection.MutableMessage(&message, field),
               depth - 1);
        }
      } else if (field->is_repeated()) {
        continue;
      } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING) {
        // Five Cyrillic letters take ten bytes in UTF-8, so length in letters and length in bytes
        // differ.
        reflection.SetString(&message, field, "текст");
      } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_UINT32) {
        reflection.SetUInt32(&message, field, static_cast<uint32_t>(Below(1000)));
      } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_DOUBLE) {
        reflection.SetDouble(&message, field, 1.5);
      }
    }
  }
  // The given message serves just as a pattern: New makes an empty one of the same type, which is
  // filled and then thrown away.
  std::string Content(const Message& type) {
    const std::unique_ptr<Message> message(type.New());
    Fill(*message, 3);
    return message->SerializeAsString();
  }

  std::mt19937 _random;
  std::vector<std::string> _packets;
  std::vector<const Message*> _answers;
};

// Each repetition takes other inputs: --gtest_filter=PacketFuzz* --gtest_shuffle --gtest_repeat=1000
TEST(PacketFuzzTest, NoStreamDoesWorseThanThrow) {
  constexpr int INPUTS = 5'000;
  Streams streams(static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()));
  int whole = 0;
  for (int input = 0; input < INPUTS; ++input) {
    // A new decoder for each stream, because a refused one may leave the old decoder in the middle
    // of a frame.
    PacketDecoder decoder;
    for (size_t i = 0; i < streams.Answers().size(); ++i) {
      decoder.Await(static_cast<uint32_t>(i + 1), streams.Answers()[i]);
    }
    const std::string stream = streams.Next();
    std::vector<Received> received;
    try {
      for (size_t place = 0; place < stream.size();) {
        // At least one byte, so the loop comes to an end. A piece that reaches beyond the stream
        // is cut off by substr.
        const size_t size = 1 + streams.Below(stream.size());
        decoder.Read(std::string_view(stream).substr(place, size), received);
        place += size;
      }
      // Counts the streams read to the end without an exception, damaged or not.
      ++whole;
    } catch (const std::exception&) {
    }
    // Packets that were complete before an exception are written out as well.
    for (const Received& packet : received) {
      if (packet.Content.Message) {
        protocol::WriteMessage(*packet.Content.Message);
      }
    }
  }
  // Neither all refused nor all unharmed: the inputs reach what lies behind the frames.
  EXPECT_GT(whole, INPUTS / 10);
  // Of 5000 streams more than 500 must pass, and at least one must be refused.
  EXPECT_LT(whole, INPUTS);
}

}  // namespace
