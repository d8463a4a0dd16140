#include "engine/SystemClock.h"
#include "practice/GameServer.h"
#include "practice/Player.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol::main;
using protocol::consts::MAIN;

namespace {

const practice::PlayerScript PROFILE([](practice::GameServer& server) {
  server.On(MAIN, PING, [](ProtoPingAns& answer) {
    answer.set_timestamp(static_cast<uint64_t>(SystemClock().UtcMillis()));
  });
  server.On(MAIN, GET_USER_INFO, R"(
      user_id: 1 nick: "Lumi" apr_id: 2 gender: 1 cult_id: 1 level: 12 exp_curr: 3400 tree_level: 2)");
  // Whoever else is asked about.
  server.On(MAIN, GET_SHORT_USERS_INFO,
            [](const ProtoGetExtUsersInfoCmd& request, ProtoGetExtUsersInfoAns& answer) {
              for (const uint64_t id : request.user_ids()) {
                protocol::UserInfo& user = *answer.add_users()->mutable_user_info();
                user.set_user_id(id);
                user.set_nick("Mage " + std::to_string(id));
                user.set_apr_id(protocol::consts::VALOUR_MALE);
                user.set_gender(protocol::consts::MALE);
                user.set_cult_id(protocol::consts::VALOUR);
                user.set_level(10);
              }
            });
});

}  // namespace
