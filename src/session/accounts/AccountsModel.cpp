#include "session/accounts/AccountsModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "protocol/Dic.pb.h"

using protocol::dic::AccountDic;

AccountsModel::AccountsModel(Ref<IDictProvider> dictionaries, Ref<UserData> user)
    : AbstractModel(std::move(user)), Dictionaries(std::move(dictionaries)) {
  const Dicts& dicts = Dictionaries->D();
  for (const auto& option : dicts->account_options()) {
    AccountOptions.push_back(PartOf(dicts, option));
  }
  TradeAccount = GetAccount<::TradeAccount>(AccountDic::MARKET_ACCOUNT);
  BattleAccount = GetAccount<::BattleAccount>(AccountDic::BATTLE_ACCOUNT);
  ManufactureAccount = GetAccount<::ManufactureAccount>(AccountDic::MANUFACTURE_ACCOUNT);
  const auto clan =
      std::ranges::find(dicts->accounts(), AccountDic::CLAN, [](const auto& row) { return row.type_id(); });
  if (clan != dicts->accounts().end()) {
    ClanAccountGroup = GetAccount<::ClanAccountGroup>(clan->account_id());
  }
  std::ranges::stable_sort(_accounts, {},
                           [](const auto& account) { return account->AccountDic()->sort_order(); });
}

AccountsModel::~AccountsModel() = default;

void AccountsModel::Dispose() {
  _accounts.clear();
  Dictionaries = nullptr;
  AbstractModel::Dispose();
}

Ref<AccountDataDecorator> AccountsModel::TryGetAccount(uint32_t id) {
  const auto refreshed = [&](const Ref<AccountDataDecorator>& account) {
    account->SetAccount(User()->Accounts()->TryGetAccount(id));
    return account;
  };
  for (const auto& account : _accounts) {
    for (const auto& nested : account->Nested()) {
      if (nested->Id() == id) {
        return refreshed(nested);
      }
    }
    if (account->Nested().empty() && account->Id() == id) {
      return refreshed(account);
    }
  }
  return {};
}

void AccountsModel::Add(uint32_t id, const Ref<AccountDataDecorator>& account) {
  account->Init(id, Dictionaries->D(), *User()->Accounts());
  _accounts.push_back(account);
}
