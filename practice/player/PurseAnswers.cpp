/*
 * Lets the client ask for its balance and for the state of its energy, and gives the tester an
 * order to set amounts. Both ways use the remembered purse, which brings energy up to date when it
 * is read.
 */
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/ReadText.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBalance.pb.h"

using namespace protocol::balance;
using practice::GameServer;
using practice::Purse;

namespace {

const practice::PlayerScript PURSE([](GameServer& server) {
  using protocol::consts::BALANCE;
  server.On(BALANCE, GET_USER_BALANCE, [](GameServer& server, ProtoGetUserBalanceAns& answer) {
    *answer.mutable_balance() = server.Remembered<Purse>().Amounts();
  });
  server.On(BALANCE, GET_ENERGY_REGEN_STATUS, [](GameServer& server, ProtoGetEnergyRegenStatusAns& answer) {
    auto& purse = server.Remembered<Purse>();
    answer.set_energy_backtimer(purse.UntilEnergy());
    answer.set_max_energy(purse.MaxEnergy());
  });
});

const practice::PlayerOrder SET_PURSE("purse", "FIELDS: sets the amounts that are named",
                                      [](GameServer& server, std::istream& words) {
                                        auto& purse = server.Remembered<Purse>();
                                        // Starts from a copy of what is held, so that amounts the
                                        // text doesn't name stay as they are.
                                        protocol::ResourceSet amounts = purse.Amounts();
                                        practice::ReadText(std::string(std::istreambuf_iterator(words), {}),
                                                           "purse", amounts);
                                        // Set skips negative amounts and doesn't look at the
                                        // limits, so more than the purse has room for can be set.
                                        purse.Set(practice::AsNews(amounts));
                                      });

}  // namespace
