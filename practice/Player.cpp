#include "practice/Player.h"

#include <vector>

#include "practice/ContentServer.h"
#include "practice/GameServer.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModAuth2.pb.h"

namespace practice {
namespace {

using namespace protocol::auth2;
using protocol::consts::AUTH2;

constexpr uint64_t USER_ID = 1;

std::vector<void (*)(GameServer&)>& Scripts() {
  static std::vector<void (*)(GameServer&)> scripts;
  return scripts;
}

}  // namespace

PlayerScript::PlayerScript(void (*script)(GameServer& server)) { Scripts().push_back(script); }

void ScriptPlayer(GameServer& server, const ContentServer& content) {
  const auto welcome = [uri = content.Uri(), name = content.DataName()](auto& answer) {
    answer.set_session_id("practice");
    answer.set_user_id(USER_ID);
    answer.set_cdn_path(uri);
    answer.set_dic_path(ContentServer::DATA_PATH);
    answer.set_dic_name(name);
  };
  server.On(AUTH2, LOGIN, [welcome](LoginCmd::Ans& answer) { welcome(answer); });
  server.On(AUTH2, REGISTER, [welcome](RegisterCmd::Ans& answer) {
    welcome(answer);
    answer.set_token("practice");
  });
  for (const auto& script : Scripts()) {
    script(server);
  }
}

}  // namespace practice
