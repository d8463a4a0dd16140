/*
 * Checks every case in both directions: the message made from the text must be written as the
 * expected hex, and those bytes must be read as an equal message.
 */
#include "tests/protocol/WireCases.h"

#include "protocol/Wire.h"
#include "tests/protocol/Messages.h"

using namespace protocol;

void ExpectWireBytes(std::span<const WireCase> cases) {
  for (const WireCase& wire : cases) {
    SCOPED_TRACE(std::string(wire.type) + " " + wire.text);
    const MessagePtr message = MakeMessage(wire.type, wire.text);
    // Texts are compared, so the expected bytes need capital digits and single spaces.
    EXPECT_EQ(ToHex(WriteMessage(*message)), wire.bytes);
    const MessagePtr read = MakeMessage(wire.type);
    EXPECT_TRUE(ReadMessage(FromHex(wire.bytes), *read));
    EXPECT_TRUE(SameMessage(*read, *message));
  }
}
