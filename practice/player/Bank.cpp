// What the bank sells for the purse's own money. Real money takes a store, parcels a place to put them.

#include <algorithm>
#include <map>

#include "practice/ContentServer.h"
#include "practice/Endless.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::services;
using practice::GameServer;

namespace {

/// How often the player has bought an option.
struct Exchanges {
  std::map<uint32_t, uint32_t> counts;
};

/// By their numbers.
std::map<uint32_t, const protocol::dic::PaymentOption*> Offers(GameServer& server) {
  // Three tables become one map, so that telling and buying go by the same numbers. The pointers
  // lead into the content server's tables and must not outlive them; if a number came twice, the
  // later row would win.
  std::map<uint32_t, const protocol::dic::PaymentOption*> offers;
  const auto add = [&](const auto& rows) {
    for (const auto& row : rows) {
      offers[row.payment_option().base_option().option_id()] = &row.payment_option();
    }
  };
  const auto& tables = practice::Content(server).Tables();
  add(tables.crystal_energy_options());
  add(tables.new_resource_options());
  add(tables.colossus_fragments_options());
  return offers;
}

void TellOffers(GameServer& server, ProtoEvaluatePaymentRewardsAns& answer) {
  for (const auto& [id, offer] : Offers(server)) {
    auto& told = *answer.add_rewards();
    told.set_option_id(id);
    // An option never bought is told with 0, since the lookup adds an empty count.
    told.set_purchases_count(server.Remembered<Exchanges>().counts[id]);
  }
}

void TellAccountOptions(GameServer& server, ProtoGetAccountOptionsAns& answer) {
  for (const auto& option : practice::Content(server).Tables().account_options()) {
    answer.add_option_ids(option.base_option().option_id());
  }
}

/// The account begins, or lasts longer.
void Prolong(GameServer& server, const protocol::dic::AccountProfit& profit) {
  const uint32_t id = profit.account_id();
  auto& account = server.Remembered<practice::Accounts>().byType[id];
  const auto& row = practice::GetRow<protocol::dic::AccountDic>(server, id);
  // What is left of this account is added to the new time, up to the row's limit: 1000 ms left and
  // 5000 bought under a limit of 4000 give 4000.
  const uint64_t left = std::min<uint64_t>(account.end.Left() + profit.duration(), row.max_duration());
  account.id = id;
  // Nothing happens when the time is up; the timer is kept for what `Left` says at the next
  // purchase.
  account.end = server.After(std::chrono::milliseconds(left), [] {});

  protocol::AccountInfo news;
  news.set_account_type(id);
  news.set_account_id(id);
  news.set_back_timer(static_cast<int64_t>(left));
  server.Push(protocol::consts::SERVICE, ACCOUNT_CHANGED, news);
}

// A number is looked for among the endless cards, then the offers, then the accounts, and the
// first that knows it decides. Goods are handed out only after `Pay` has returned 0.
void Exchange(GameServer& server, const ProtoDoExchangeCmd& request, protocol::ProtoDefaultAns& answer) {
  if (practice::IsEndlessCard(server, request.option_id())) {
    answer.set_error_code(practice::TakeEndlessCard(server, request.option_id()));
    return;
  }
  auto& purse = server.Remembered<practice::Purse>();
  const auto offers = Offers(server);
  if (const auto offer = offers.find(request.option_id()); offer != offers.end()) {
    answer.set_error_code(Pay(purse, offer->second->base_option().resources()));
    // Neither the goods nor the count change if the purse refuses, so `TellOffers` counts only
    // purchases that were paid.
    if (answer.error_code() == 0) {
      Earn(purse, offer->second->resource_profit().amount());
      ++server.Remembered<Exchanges>().counts[request.option_id()];
    }
    return;
  }
  const auto& accounts = practice::Content(server).Tables().account_options();
  const auto account = std::ranges::find(accounts, request.option_id(),
                                         [](const auto& row) { return row.base_option().option_id(); });
  // An unknown number gets -1, which also keeps the code below from reading a row that doesn't
  // exist.
  answer.set_error_code(account == accounts.end() ? -1 : Pay(purse, account->base_option().resources()));
  if (answer.error_code() == 0) {
    Prolong(server, account->account_profit());
  }
}

const practice::PlayerScript BANK([](GameServer& server) {
  using protocol::consts::SERVICE;
  server.On(SERVICE, GET_ACCOUNT_OPTIONS, TellAccountOptions);
  server.On(SERVICE, EVALUATE_PAYMENT_REWARDS, TellOffers);
  server.On(SERVICE, DO_EXCHANGE, Exchange);
});

}  // namespace
