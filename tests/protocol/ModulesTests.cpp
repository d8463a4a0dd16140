/*
 * Checks how names from the schema become the program's names, and how a service number together
 * with a command or push number leads to a name and to message types. A number without an entry
 * shows up as its decimal text in a name and as null in a message lookup. TypeName turns that null
 * into an empty string, so that both outcomes are compared in the same way.
 */
#include <google/protobuf/message.h>
#include <gtest/gtest.h>

#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Modules.h"
#include "protocol/Names.h"

namespace protocol {
namespace {

using enum consts::Services;

TEST(Names, FollowTheSchema) {
  // Underscores part the words and vanish, also when doubled. A letter behind a digit counts as
  // the start of a word, hence 44X44, and a name that is already in the wanted form stays as it
  // is.
  const std::pair<std::string_view, std::string_view> names[] = {
      {"STONE_GAME", "StoneGame"},       {"TD_GET_EVENT_STATE", "TdGetEventState"},
      {"OTP_CODE_GET", "OtpCodeGet"},    {"UNKNOWN__CLAN_CULT", "UnknownClanCult"},
      {"UNKNOWN_EVENt", "UnknownEvent"}, {"AUTH2", "Auth2"},
      {"ICON_44x44", "Icon44X44"},       {"RoomNotFound", "RoomNotFound"},
  };
  for (const auto& [schema, program] : names) EXPECT_EQ(ProgramName(schema), program);
  EXPECT_EQ(ProgramName(consts::ANDROID), "Android");
  EXPECT_EQ(ProgramName(main::CANT_SPLIT), "CantMerge");  // the first of two names
  // 99 is no member of the enum, so its number stands in for the name.
  EXPECT_EQ(ProgramName(static_cast<auth2::LoginCmd::Result>(99)), "99");
}

TEST(Modules, NameCommandsAndPushes) {
  EXPECT_EQ(CommandName(MAIN, 20), "Main.GetShortUsersInfo");
  EXPECT_EQ(CommandName(PARTY_COMBAT, 6), "PartyCombat.PutJoinRequest");
  EXPECT_EQ(CommandName(AUTH2, 99), "Auth2.99");
  EXPECT_EQ(PushName(SYSTEM, 1), "System.ConnectionClosed");
  EXPECT_EQ(PushName(LOCATION, 1), "Location.1");
  EXPECT_EQ(PushName(99, 1), "99.1");
}

std::string TypeName(const google::protobuf::Message* message) {
  return message ? message->GetDescriptor()->full_name() : "";
}

TEST(Modules, KnowTheMessagesOfCommandsAndPushes) {
  // The service doesn't tell the package: this command of CLANS has its messages in protocol.main.
  const Exchange swap = FindExchange(CLANS, 19);
  EXPECT_EQ(TypeName(swap.request), "protocol.main.ProtoSwapSlotsCmd");
  EXPECT_EQ(TypeName(swap.answer), "protocol.main.ProtoStackableChangesAns");
  EXPECT_EQ(TypeName(FindExchange(MAIN, 1).request), "");
  EXPECT_EQ(TypeName(FindExchange(MAIN, 99).answer), "");

  // Both pushes have number 4 and the same short type name, so only the full name shows that the
  // right package was found.
  EXPECT_EQ(TypeName(FindPushMessage(STONE_GAME, 4)), "protocol.combat.ProtoFieldChangedEvt");
  EXPECT_EQ(TypeName(FindPushMessage(PARTY_COMBAT, 4)), "protocol.partycombat.ProtoFieldChangedEvt");
  EXPECT_EQ(TypeName(FindPushMessage(SYSTEM, 1)), "");
  EXPECT_EQ(TypeName(FindPushMessage(MAIN, 99)), "");
}

}  // namespace
}  // namespace protocol
