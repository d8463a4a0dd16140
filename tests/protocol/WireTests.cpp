/*
 * Pins down the wire format that WriteMessage and ReadMessage share with the server: the exact
 * bytes, the fate of fields and enum members that the schema lacks, the comparison of messages,
 * the mending of texts and the refusal of malformed input. Most tests start from hex or from a
 * built message, pass it through one or both functions and compare the result as hex or with
 * SameMessage.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "protocol/Common.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Wire.h"
#include "tests/protocol/Messages.h"
#include "tests/protocol/WireCases.h"

namespace protocol {
namespace {

TEST(Wire, WritesTheBytesOfTheServer) {
  // Numbers that are 0 are left out, while a message that is present but empty still takes a tag
  // and a length, as in 1A 00 for the seal. Map entries write both halves, so a missing value
  // appears as 12 00. Error codes differ by type: with zigzag -1000 becomes 1999, which is CF 0F,
  // but the -5 of ProtoPortalRegisterAns is a plain number of ten bytes.
  const WireCase cases[] = {
      {"TriggerValue", "trigger_id: 5 value: -1", "08 05 10 FF FF FF FF FF FF FF FF FF 01"},
      {"ProtoDefaultAns", "error_code: -1000", "08 CF 0F"},
      {"ProtoEmptyCmd", "", ""},
      {"ResourceSet", "money_game: 0 energy: 0", ""},
      {"Environment", "session_id: 'a' versions { key: 'b' }", "12 05 0A 01 62 12 00 1A 01 61"},
      {"auth.ProtoRegisterAns", "error_code: -101", "08 C9 01"},
      {"auth.ProtoLoginAns", "error_code: -2", "18 03"},
      {"auth.ProtoBanStatusChangedEvt", "new_ban_info {}", "12 00"},
      {"auth2.LoginCmd", "provider: ZENTHRA_QUICK platform: ANDROID version: '1'", "08 6F 28 04 32 01 31"},
      {"auth2.RegisterCmd", "version: '1' nick: 'a'", "32 01 61 42 01 31"},
      {"auth2.RegisterCmd.Ans", "token: 'a' update: true", "3A 01 61 50 01"},
      {"tokenator.GenIDTokenCmd", "client_id: 'abc' scope: 'a'", "12 03 61 62 63 1A 01 61"},
      {"notifier.UpdateGroupsCmd", "settings { group_id: 1 enabled: false }", "0A 02 08 01"},
      {"location.ProtoChangeLocationCmd", "type: COLOSSUS_ISLE id: 0", "08 04"},
      {"main.ProtoSellAllFromDropCmd", "drop_id: DEFAULT_DROP", "08 01"},
      {"main.ProtoMergeStackableItemWithDropCmd", "to_slot_id: 3 drop_artifact_id: 300", "08 03 10 AC 02"},
      {"main.ProtoTakeAllArtifactsFromDropAns", "error_code: -3", "08 05"},
      {"colossus.ColossusInfo", "colossus_id: 3 shield_expiration: 90000", "08 03 18 90 BF 05"},
      {"colossus.ProtoGetDollsSkillsCmd", "user_id: 7 doll_ids: [1, 300]", "08 07 12 03 01 AC 02"},
      {"portal.ProtoDoBetCmd", "bets { user_id: 5 choice: WIN } bets { user_id: 7 choice: LOSS }",
       "0A 04 08 05 10 01 0A 04 08 07 10 02"},
      {"portal.ProtoPortalRegisterAns", "error_code: -5", "08 FB FF FF FF FF FF FF FF FF 01"},
      {"portal.PortalStageInfo", "seal {}", "1A 00"},
  };
  ExpectWireBytes(cases);
}

// The type, the bytes that arrive and the bytes that writing the read message gives; the two
// differ where reading brings the message into its usual form.
struct Rewritten {
  std::string_view message;
  std::string_view received;
  std::string_view written;
};

TEST(Wire, KeepsWhatTheSchemaDoesNotKnow) {
  // In the craft.UserScheme case field 2 arrives between fields 1 and 3 and is written behind
  // both, since unknown fields follow the declared ones. In the last case both records have two
  // bytes of content, and the merged one has four.
  const Rewritten cases[] = {
      {"main.ProtoSellArtifactFromDropCmd", "08 05 08 06", "0A 02 05 06"},  // a list that was not packed
      {"main.ProtoSellArtifactFromDropCmd", "0A 01 05 08 06", "0A 02 05 06"},
      {"main.ProtoGetLicenseCountCmd", "08 07", "08 07"},              // a field that is not declared
      {"craft.UserScheme", "08 01 10 05 18 02", "08 01 18 02 10 05"},  // written last
      {"duel.DuelUserInfo", "0D 01 00 00 00", "0D 01 00 00 00"},  // a declared one with another wire type
      {"auth2.LoginCmd.Ans", "08 09", "08 09"},                   // an enum member of a newer server
      {"auth2.LoginCmd.Ans", "08 00", ""},
      {"ExtUserInfo", "0A 02 08 05 0A 02 20 07", "0A 04 08 05 20 07"},  // two halves of one record
  };
  for (const Rewritten& example : cases) {
    SCOPED_TRACE(example.received);
    const MessagePtr message = MakeMessage(example.message);
    ASSERT_TRUE(ReadMessage(FromHex(example.received), *message));
    EXPECT_EQ(ToHex(WriteMessage(*message)), example.written);
  }
}

TEST(Wire, ComparesByBits) {
  const double nan = std::numeric_limits<double>::quiet_NaN();
  ResourceSet amount;
  ResourceSet other;
  EXPECT_TRUE(SameMessage(amount, other));
  // NaN is unequal to itself and -0.0 equals 0.0 under ==, so a comparison by value would give the
  // opposite answer for both pairs below.
  amount.set_energy(nan);
  EXPECT_FALSE(SameMessage(amount, other));
  other.set_energy(nan);
  EXPECT_TRUE(SameMessage(amount, other));
  amount.set_energy(-0.0);
  other.set_energy(0.0);
  EXPECT_FALSE(SameMessage(amount, other));
  // Both are empty, yet their types differ.
  EXPECT_FALSE(SameMessage(ResourceSet(), NullableResourceSet()));

  main::ProtoGetClientStateAns state;
  main::ProtoGetClientStateAns newer;
  // These bytes set fields 1 and 10, while the other message has one field set, so they can't be
  // the same.
  ASSERT_TRUE(ReadMessage(FromHex("08 01 50 01"), newer));
  state.set_state(main::IDLE);
  EXPECT_FALSE(SameMessage(state, newer));
}

TEST(Wire, ComparesMapsWhateverTheirOrder) {
  Environment forward;
  Environment backward;
  // Both loops fill in the keys 0 to 49, one upwards and one downwards, so the maps hold the same
  // entries after opposite insertions.
  for (int i = 0; i < 50; ++i) {
    (*forward.mutable_versions())[std::to_string(i)] = "1";
    (*backward.mutable_versions())[std::to_string(49 - i)] = "1";
  }
  EXPECT_TRUE(SameMessage(forward, backward));
}

TEST(Wire, LeavesOutNegativeZero) {
  AssistantStatus status;
  status.set_progress(-0.0);
  EXPECT_EQ(WriteMessage(status), "");
  EXPECT_TRUE(std::signbit(status.progress()));  // only what is written differs
  ArtifactInfo item;
  item.mutable_sell_price()->set_energy(-0.0);
  item.mutable_skills()->add_art_skills(-0.0);  // in a list it holds its place
  // 22 0A opens the skills, whose packed list keeps all eight bytes of -0.0. 2A 00 is the sell
  // price: its energy is left out, but the record itself stays because it was set.
  EXPECT_EQ(ToHex(WriteMessage(item)), "22 0A 0A 08 00 00 00 00 00 00 00 80 2A 00");
}

TEST(Wire, MendsBrokenTexts) {
  main::ProtoGetExtUsersInfoAns users;
  UserInfo& user = *users.add_users()->mutable_user_info();
  user.set_user_id(7);
  user.set_nick("ab");
  // 300 is written as AC 02, bytes that are no UTF-8 either. They must come through unchanged, as
  // must the valid two-byte letter of the second user.
  user.add_common_ratings(300);
  users.add_users()->mutable_user_info()->set_nick("Ж");
  std::string bytes = WriteMessage(users);
  // C3 announces a second byte that doesn't follow, so the nick is broken while its length still
  // fits.
  bytes[bytes.find("ab") + 1] = '\xC3';

  main::ProtoGetExtUsersInfoAns read;
  ASSERT_TRUE(ReadMessage(bytes, read));
  // user refers into users, so this changes the expected message. The replacement character takes
  // three bytes, which makes the nick grow from two bytes to four, and the records around it grow
  // too.
  user.set_nick("a\uFFFD");
  EXPECT_TRUE(SameMessage(read, users));

  Environment environment;
  // The map's value is the single byte FF, which can't occur in UTF-8; the intact key must still
  // find it.
  ASSERT_TRUE(ReadMessage(FromHex("12 06 0A 01 61 12 01 FF"), environment));
  EXPECT_EQ(environment.versions().at("a"), "\uFFFD");
}

TEST(Wire, RefusesWhatIsNoMessage) {
  main::ProtoGetExtUsersInfoAns users;
  for (int i = 0; i < 3; ++i) users.add_users()->mutable_user_info()->set_nick("somebody");
  const std::string whole = WriteMessage(users);
  const std::size_t one = whole.size() / 3;
  // The three records are equally long, so a cut at a multiple of one record leaves a valid
  // shorter message, and length 0 an empty one. Any other cut runs through a record. The reads
  // overwrite users, but the bytes are held apart in whole.
  for (std::size_t length = 0; length < whole.size(); ++length)
    EXPECT_EQ(ReadMessage(whole.substr(0, length), users), length % one == 0) << length;

  // The first length is 2147483647 with nothing behind it. In the third case the outer length of 4
  // is right, but the inner one claims 2097151 bytes. A varint has at most ten bytes, and the
  // fourth case goes past that.
  for (std::string_view bytes : {
           "0A FF FF FF FF 07",                    // a record of two gigabytes
           "0A FF FF FF FF FF FF FF FF FF 01",     // and of a negative length
           "0A 04 0A FF FF 7F",                    // the same within a record
           "08 FF FF FF FF FF FF FF FF FF FF 01",  // a number without end
           "0F",                                   // no such wire type
           "00 00",                                // no such field
       })
    EXPECT_FALSE(ReadMessage(FromHex(bytes), users)) << bytes;
}

}  // namespace
}  // namespace protocol
