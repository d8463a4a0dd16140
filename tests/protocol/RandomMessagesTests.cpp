/*
 * Feeds random wire bytes of the dictionaries, the answers and the pushes to ReadMessage, and
 * checks that whatever it accepts survives further writing and reading. RandomBytes builds input
 * from a type's descriptor that has to be accepted, while Damaged spoils copies of it that may be
 * refused. All draws come from one generator, so a seed fixes the whole run, and an added or moved
 * draw changes every message after it.
 */
#include <google/protobuf/descriptor.h>
#include <google/protobuf/unknown_field_set.h>
#include <google/protobuf/wire_format_lite.h>
#include <gtest/gtest.h>

#include <random>

#include "protocol/LogText.h"
#include "protocol/Tables.h"
#include "protocol/Wire.h"
#include "tests/protocol/Messages.h"

namespace protocol {
namespace {

using namespace google::protobuf;
using internal::WireFormatLite;
using Random = std::mt19937_64;

// The length is below the limit, so 8 gives 0 to 7 bytes. The limit must not be 0, as it is a
// divisor.
std::string RandomText(Random& random, std::size_t limit) {
  std::string text(random() % limit, '\0');
  for (char& c : text) c = static_cast<char>(random());
  return text;
}

// Bytes that fit the type, with texts that mostly are no UTF-8.
std::string RandomBytes(const Descriptor& type, Random& random, int depth = 0) {
  UnknownFieldSet fields;
  for (int i = 0; i < type.field_count(); ++i) {
    const FieldDescriptor& field = *type.field(i);
    // A field is kept with a chance of 1/2 at the top, 1/3 one level down, 1/4 below that. The
    // falling chance lets types that contain themselves come to an end.
    if (random() % (depth + 2) != 0) continue;
    switch (WireFormatLite::WireTypeForFieldType(static_cast<WireFormatLite::FieldType>(field.type()))) {
      case WireFormatLite::WIRETYPE_VARINT:
        // The shift by 0 to 63 bits spreads the values over all varint lengths: after a shift by
        // 60 at most 15 is left, which takes one byte.
        fields.AddVarint(field.number(), random() >> random() % 64);
        break;
      case WireFormatLite::WIRETYPE_FIXED32:
        fields.AddFixed32(field.number(), static_cast<uint32_t>(random()));
        break;
      case WireFormatLite::WIRETYPE_FIXED64:
        fields.AddFixed64(field.number(), random());
        break;
      default:
        fields.AddLengthDelimited(field.number(), field.message_type()
                                                      ? RandomBytes(*field.message_type(), random, depth + 1)
                                                      : RandomText(random, 8));
    }
  }
  std::string bytes;
  fields.SerializeToString(&bytes);
  return bytes;
}

std::string Damaged(std::string bytes, Random& random) {
  // One to four bytes are overwritten, as the count runs down from 0 to 3 through 0; the same
  // place may be hit twice.
  for (int i = random() % 4; i >= 0 && !bytes.empty(); --i)
    bytes[random() % bytes.size()] = static_cast<char>(random());
  // The added 1 allows the full length too and keeps the divisor above 0 when there are no bytes.
  if (random() % 4 == 0) bytes.resize(random() % (bytes.size() + 1));
  return random() % 8 == 0 ? RandomText(random, 64) : bytes;
}

// What was read once is written and read again without a change.
void ExpectStable(const Message& message) {
  const MessagePtr second(message.New());
  const MessagePtr third(message.New());
  ASSERT_TRUE(ReadMessage(WriteMessage(message), *second));
  ASSERT_TRUE(ReadMessage(WriteMessage(*second), *third));
  EXPECT_TRUE(SameMessage(*second, *third));
  EXPECT_EQ(LogText(*second).front(), '{');
}

// For a long run: --gtest_shuffle --gtest_repeat=1000 draws other messages each time.
TEST(RandomMessages, AreReadOrRefused) {
  // Without shuffling googletest gives 0 here, so plain runs draw the same messages.
  Random random(::testing::UnitTest::GetInstance()->random_seed());
  std::vector<std::string_view> names{"dic.Dictionaries"};
  // MakeMessage throws for a name that the schema lacks, so a wrong row in these tables fails the
  // test as well.
  for (const ExchangeRow& row : Exchanges()) names.push_back(row.answer);
  for (const PushRow& row : Pushes()) names.push_back(row.message);
  for (std::string_view name : names) {
    SCOPED_TRACE(name);
    const MessagePtr message = MakeMessage(name);
    const std::string bytes = RandomBytes(*message->GetDescriptor(), random);
    ASSERT_TRUE(ReadMessage(bytes, *message)) << ToHex(bytes);
    ExpectStable(*message);
    // A refusal of damaged bytes is as good as a success; what counts is that an accepted message
    // is stable.
    for (int i = 0; i < 10; ++i)
      if (ReadMessage(Damaged(bytes, random), *message)) ExpectStable(*message);
  }
}

}  // namespace
}  // namespace protocol
