// What the bank sells for the purse's own money. Real money takes a store, parcels a place to put them.

#include <fmt/format.h>

#include <map>
#include <stdexcept>

#include "practice/ContentServer.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using namespace protocol::services;

namespace {

/// How often the player has bought an option.
struct Exchanges {
  std::map<uint32_t, uint32_t> counts;
};

/// By their numbers.
std::map<uint32_t, const protocol::dic::PaymentOption*> Offers(GameServer& server) {
  std::map<uint32_t, const protocol::dic::PaymentOption*> offers;
  const auto add = [&](const auto& rows) {
    for (const auto& row : rows) {
      offers[row.payment_option().base_option().option_id()] = &row.payment_option();
    }
  };
  const auto& tables = Content(server).Tables();
  add(tables.crystal_energy_options());
  add(tables.new_resource_options());
  add(tables.colossus_fragments_options());
  return offers;
}

void TellOffers(GameServer& server, ProtoEvaluatePaymentRewardsAns& answer) {
  for (const auto& [id, offer] : Offers(server)) {
    auto& told = *answer.add_rewards();
    told.set_option_id(id);
    told.set_purchases_count(server.Remembered<Exchanges>().counts[id]);
  }
}

void Exchange(GameServer& server, const ProtoDoExchangeCmd& request, protocol::ProtoDefaultAns& answer) {
  const auto offers = Offers(server);
  const auto found = offers.find(request.option_id());
  if (found == offers.end()) {
    throw std::runtime_error(fmt::format("Option {} isn't sold for the purse's money", request.option_id()));
  }
  auto& purse = server.Remembered<practice::Purse>();
  answer.set_error_code(Pay(purse, found->second->base_option().resources()));
  if (answer.error_code() == 0) {
    Earn(purse, found->second->resource_profit().amount());
    ++server.Remembered<Exchanges>().counts[request.option_id()];
  }
}

const practice::PlayerScript BANK([](GameServer& server) {
  server.On(protocol::consts::SERVICE, EVALUATE_PAYMENT_REWARDS, TellOffers);
  server.On(protocol::consts::SERVICE, DO_EXCHANGE, Exchange);
});

}  // namespace
