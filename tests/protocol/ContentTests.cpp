/*
 * Checks how a skill bonus is packed into one 32-bit word and read back, and how a text is looked
 * up by its number.
 */
#include <gtest/gtest.h>

#include "protocol/Common.pb.h"
#include "protocol/RowContent.h"
#include "protocol/SkillBonus.h"

namespace protocol {
namespace {

TEST(SkillBonus, PacksKindAndSignedAmount) {
  // The top bit is the flag, the other 31 hold the amount in two's complement. Thus 0x7FFFFFFB is
  // 2^31 - 5, read as -5 without the flag, and 0x40000000 is the lowest amount possible.
  const std::pair<std::uint32_t, SkillBonus> cases[] = {
      {5, {5, false}},           {0x7FFFFFFB, {-5, false}}, {0x8000000A, {10, true}},
      {0xFFFFFFF6, {-10, true}}, {0xFFFFFFFF, {-1, true}},  {0x40000000, {-0x40000000, false}},
  };
  for (const auto& [word, bonus] : cases) {
    EXPECT_EQ(UnpackSkillBonus(word), bonus) << word;
    EXPECT_EQ(PackSkillBonus(bonus), word);
  }
}

TEST(RowContent, TakesTheFirstEntryOfItsNumber) {
  google::protobuf::RepeatedPtrField<ContentStringMessage> messages;
  for (const char* text : {"first", "second"}) {
    ContentStringMessage& message = *messages.Add();
    message.set_content_string_id(6);
    message.set_message(text);
  }
  // Stops the test before the result is dereferenced if nothing was found.
  ASSERT_TRUE(FindText(messages, 6));
  EXPECT_EQ(*FindText(messages, 6), "first");
  EXPECT_FALSE(FindText(messages, 7));
}

}  // namespace
}  // namespace protocol
