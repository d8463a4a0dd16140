/*
 * Checks the requests of the sign-in, token, location and notifier services, and how the system
 * service reads the server's closing notices. The request tests pair a call with the command name
 * and JSON message it must produce. Others answer or push through the scripted connection and then
 * look at the log or at the events heard. Together they pin argument order, what is left out of a
 * message, and which values must never be logged.
 */
#include "net/services/Auth2Service.h"
#include "net/services/AuthService.h"
#include "net/services/LocationService.h"
#include "net/services/NotifierService.h"
#include "net/services/SystemService.h"
#include "net/services/TokenatorService.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModNotifier.pb.h"
#include "protocol/ModSystem.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

TEST_F(ServiceCases, Auth2) {
  using S = Auth2Service;
  // Login takes the platform before the provider, Register the provider before the platform. The
  // JSON names both fields, so swapped arguments would show here. The nick is also part of the
  // command name when possible nicks are asked for.
  ExpectRequests<S>({
      {[](S& s) { s.Login(consts::ANDROID, auth2::ZENTHRA_QUICK, "id", "key", "en", "1.2"); },
       "AuthService.Login",
       R"({"provider":"ZENTHRA_QUICK","providerUserId":"id","token":"key","language":"en",)"
       R"("platform":"ANDROID","version":"1.2"})"},
      {[](S& s) {
         s.Register(auth2::GOOGLE, consts::ANDROID, "id", "key", "en", "Storm", 3, "1.2", "campaign");
       },
       "AuthService.Register",
       R"({"provider":"GOOGLE","providerUserId":"id","token":"key","language":"en","platform":"ANDROID",)"
       R"("nick":"Storm","aprId":3,"version":"1.2","params":"campaign"})"},
      {[](S& s) { s.GetPossibleNicks("Storm", "en"); }, "AuthService.ProtoGetPossibleNicksCmd_Storm",
       R"({"language":"en","nick":"Storm"})"},
      {[](S& s) { s.OTPCodeGet(); }, "OtpCodeGet", ""},
      {[](S& s) { s.OTPTokenGen("1234"); }, "OtpTokenGen", R"({"code":"1234"})"},
  });
  ExpectTakesPushes<S>();
  ExpectTakesPushes<AuthService>();
}

// Every secret, sent or received, starts with "hidden", so one search covers all five. Each
// request is answered before the next is made, because Answer always takes the latest command.
TEST_F(ServiceCases, CredentialsStayOutOfTheLog) {
  const auto service = ServiceFactory::GetService<Auth2Service>();
  service->Login(consts::ANDROID, auth2::ZENTHRA_QUICK, "id", "hidden1", "en", "1.2");
  connection->Answer<auth2::LoginCmd_Ans>([](auto& answer) { answer.set_session_id("hidden2"); });
  service->OTPTokenGen("hidden3");
  connection->Answer<auth2::OTPTokenGenCmd_Ans>([](auto& answer) { answer.set_token("hidden4"); });
  service->OTPCodeGet();
  connection->Answer<auth2::OTPCodeGetCmd_Ans>([](auto& answer) { answer.set_code("hidden5"); });
  // Three requests and three answers make six lines. Without this check the loop would also pass
  // on an empty log.
  ASSERT_EQ(test.log.size(), 6);
  for (const auto& line : test.log) {
    EXPECT_THAT(line.text, Not(HasSubstr("hidden")));
  }
}

TEST_F(ServiceCases, SmallAccountServices) {
  ExpectRequests<TokenatorService>({{[](auto& s) { s.GenIdToken("client", "bank"); }, "GenIdToken",
                                     R"({"clientId":"client","scope":"bank"})"}});
  // The unknown location type does not appear in the message. Ids are 64-bit, which protobuf's
  // JSON writes as strings, hence "7" and "42" in quotes.
  ExpectRequests<LocationService>({
      {[](auto& s) { s.ChangeLocation(consts::UNKNOWN_LOCATION_TYPE, 7); }, "LocationCommands.ChangeLocation",
       R"({"id":"7"})"},
      {[](auto& s) { s.GetLocationInfo(42); }, "LocationCommands.GetLocationInfo", R"({"userId":"42"})"},
  });
  // An empty list of groups is still sent as a request, but its repeated field is left out of the
  // JSON.
  ExpectRequests<NotifierService>({
      {[](auto& s) { s.GetGroups(); }, "NotifierService.GetGroups", ""},
      {[](auto& s) {
         auto group = std::make_shared<notifier::GroupSettings>();
         group->set_group_id(2);
         group->set_enabled(true);
         s.UpdateGroups({group});
       },
       "NotifierService.UpdateGroups", R"({"settings":[{"groupId":2,"enabled":true}]})"},
      {[](auto& s) { s.UpdateGroups({}); }, "NotifierService.UpdateGroups", "{}"},
  });
}

TEST_F(ServiceCases, SystemTellsWhyTheLineCloses) {
  const auto service = ServiceFactory::GetService<SystemService>();
  std::vector<int> heard;
  // Codes are stored as plain numbers, so 12 can be compared without a name; -1 marks the event
  // that carries no code.
  service->ConnectionClosedEvent += [&](system::DisconnectCode code) { heard.push_back(code); };
  service->ServerReadyToStopEvent += [&] { heard.push_back(-1); };
  // The code is four bytes, lowest first: 0C 00 00 00 gives 12. The second content has a fifth
  // byte, which must not disturb the code before it.
  for (const std::string_view content : {"\x0A\0\0\0", "\x02\0\0\0\xFF", "\x0C\0\0\0"}) {
    // A string_view made from a literal ends at its first zero byte, so its own size would be 1
    // here. The true length is restored by hand: five bytes for the content starting with 2, four
    // for the others.
    const size_t size = content[0] == 2 ? 5 : 4;
    connection->PushEvent({0, system::CONNECTION_CLOSED, nullptr, std::string(content.data(), size)});
  }
  connection->PushEvent({0, system::SERVER_IS_READY_TO_STOP, nullptr, "anything"});
  EXPECT_THAT(heard, ElementsAre(system::WRONG_REQUEST_ORDER, system::REPLACE_SOCKET, 12, -1));

  // One byte is too short for a code: no event is raised, the count stays at four, and an error is
  // logged.
  connection->PushEvent({0, system::CONNECTION_CLOSED, nullptr, "\x0A"});
  EXPECT_EQ(heard.size(), 4);
  EXPECT_EQ(test.log.back().kind, Log::Kind::ERROR);
}

}  // namespace
