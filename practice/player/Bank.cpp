#include <algorithm>

#include "practice/ContentServer.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::services;
using practice::GameServer;

namespace {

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
  const uint64_t left = std::min<uint64_t>(account.end.Left() + profit.duration(), row.max_duration());
  account.id = id;
  account.end = server.After(std::chrono::milliseconds(left), [] {});

  protocol::AccountInfo news;
  news.set_account_type(id);
  news.set_account_id(id);
  news.set_back_timer(static_cast<int64_t>(left));
  server.Push(protocol::consts::SERVICE, ACCOUNT_CHANGED, news);
}

void Exchange(GameServer& server, const ProtoDoExchangeCmd& request, protocol::ProtoDefaultAns& answer) {
  const auto& options = practice::Content(server).Tables().account_options();
  const auto option = std::ranges::find(options, request.option_id(),
                                        [](const auto& row) { return row.base_option().option_id(); });
  if (option == options.end()) {
    answer.set_error_code(-1);
    return;
  }
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), option->base_option().resources()));
  if (answer.error_code() == 0) {
    Prolong(server, option->account_profit());
  }
}

const practice::PlayerScript BANK([](GameServer& server) {
  using protocol::consts::SERVICE;
  server.On(SERVICE, GET_ACCOUNT_OPTIONS, TellAccountOptions);
  server.On(SERVICE, DO_EXCHANGE, Exchange);
});

}  // namespace
