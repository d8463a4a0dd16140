/*
 * Answers the requests for balance and energy with fixed messages written as text, so nothing is
 * counted or spent here.
 */
#include "practice/GameServer.h"
#include "practice/Player.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModBalance.pb.h"

using namespace protocol::balance;
using protocol::consts::BALANCE;

namespace {

const practice::PlayerScript PURSE([](practice::GameServer& server) {
  server.On(BALANCE, GET_USER_BALANCE, "balance { money_game: 12500 money_real: 340 energy: 25 }");
  server.On(BALANCE, GET_ENERGY_REGEN_STATUS, "energy_backtimer: 60000 max_energy: 50");
});

}  // namespace
