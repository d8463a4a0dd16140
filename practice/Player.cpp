#include "practice/Player.h"

#include "practice/ContentServer.h"
#include "practice/GameServer.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModBalance.pb.h"

namespace practice {
namespace {

using namespace protocol;
using enum consts::Services;

constexpr uint64_t USER_ID = 1;

template <class Answer>
void Welcome(Answer& answer) {
  answer.set_session_id("practice");
  answer.set_user_id(USER_ID);
  answer.set_dic_path(ContentServer::DATA_PATH);
  answer.set_dic_name(ContentServer::DATA_NAME);
}

}  // namespace

void ScriptPlayer(GameServer& server) {
  server.On(AUTH2, auth2::LOGIN, [](auth2::LoginCmd::Ans& answer) { Welcome(answer); });
  server.On(AUTH2, auth2::REGISTER, [](auth2::RegisterCmd::Ans& answer) {
    Welcome(answer);
    answer.set_token("practice");
  });
  server.On(BALANCE, balance::GET_USER_BALANCE, [](balance::ProtoGetUserBalanceAns& answer) {
    answer.mutable_balance()->set_money_game(12'500);
    answer.mutable_balance()->set_money_real(340);
    answer.mutable_balance()->set_energy(25);
  });
}

}  // namespace practice
