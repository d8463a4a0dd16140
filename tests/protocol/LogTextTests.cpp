/*
 * Checks the text that is written to the log for a message: JSON of the fields that are set, with
 * secrets replaced by asterisks. Logged() builds a message from its name and text form and returns
 * that line.
 */
#include <gtest/gtest.h>

#include "protocol/LogText.h"
#include "tests/protocol/Messages.h"

namespace protocol {
namespace {

std::string Logged(std::string_view name, const std::string& text) {
  return LogText(*MakeMessage(name, text));
}

TEST(LogText, IsJsonOfWhatIsSet) {
  // Follows protobuf's JSON: 64-bit numbers stand in quotes and smaller ones don't, names turn
  // into camel case, and enum values appear by name. A result of 99 stays a bare number.
  EXPECT_EQ(Logged("main.ProtoGetClientStateAns", "state: COMBAT params: [1, 2]"),
            R"({"state":"COMBAT","params":["1","2"]})");
  EXPECT_EQ(Logged("ExtUserInfo", "user_info { user_id: 7 nick: 'a\"b' } today_wins_count: 2"),
            R"({"userInfo":{"userId":"7","nick":"a\"b"},"todayWinsCount":2})");
  EXPECT_EQ(Logged("auth2.LoginCmd.Ans", "result: 99"), R"({"result":99})");
}

TEST(LogText, ShowsNoSecret) {
  const std::pair<std::string_view, std::string> messages[] = {
      {"auth2.LoginCmd", "provider_user_id: 'secret' token: 'secret'"},
      {"auth2.LoginCmd.Ans", "session_id: 'secret' email: 'secret'"},
      {"auth2.RegisterCmd", "token: 'secret'"},
      {"auth2.RegisterCmd.Ans", "session_id: 'secret' token: 'secret' email: 'secret'"},
      {"auth2.OTPCodeGetCmd.Ans", "code: 'secret'"},
      {"auth2.OTPTokenGenCmd", "code: 'secret'"},
      {"auth2.OTPTokenGenCmd.Ans", "token: 'secret'"},
      {"tokenator.GenIDTokenCmd.Ans", "id_token: 'secret'"},
      {"tutorial.ProtoStartTutorialAns", "session_id: 'secret'"},
      {"services.ProtoGetPaymentDataAns", "json_payload: 'secret'"},
      {"chat.ProtoSendMessageCmd", "message { type: PRIVATE text: 'secret' }"},
      {"combat.ProtoChatEvt", "user_id: 7 msg: 'secret'"},
  };
  for (const auto& [name, text] : messages) {
    const std::string logged = Logged(name, text);
    // Both checks are needed. The first alone would also pass if the field were left out; the
    // asterisks prove that it was there and was covered.
    EXPECT_EQ(logged.find("secret"), std::string::npos) << logged;
    EXPECT_NE(logged.find("***"), std::string::npos) << logged;
  }
}

}  // namespace
}  // namespace protocol
