/*
 * Builds one object for each kind of premium account and hands it out with what the player has of
 * it at that moment. The constructor fills the list through GetAccount(), which first searches by
 * id and adds what is missing. The search runs over SingleAccounts(), so the id of a clan account
 * leads to the account inside the group and not to the group.
 */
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
  // The first clan row just lends the group its id; the group's Init() collects all of the clan
  // rows itself.
  const auto clan =
      std::ranges::find(dicts->accounts(), AccountDic::CLAN, [](const auto& row) { return row.type_id(); });
  if (clan != dicts->accounts().end()) {
    ClanAccountGroup = GetAccount<::ClanAccountGroup>(clan->account_id());
  }
  // Stable, so that accounts with equal sort_order stay in the order in which they were made
  // above.
  std::ranges::stable_sort(_accounts, {},
                           [](const auto& account) { return account->AccountDic()->sort_order(); });
}

AccountsModel::~AccountsModel() = default;

void AccountsModel::Dispose() {
  _accounts.clear();
  Dictionaries = nullptr;
  AbstractModel::Dispose();
}

std::vector<Ref<AccountDataDecorator>> AccountsModel::SingleAccounts() const {
  std::vector<Ref<AccountDataDecorator>> accounts;
  for (const auto& account : _accounts) {
    // Nested() is empty for an ordinary account, which then goes in itself; for a group the insert
    // below puts its accounts in the same place.
    if (account->Nested().empty()) {
      accounts.push_back(account);
    }
    accounts.insert(accounts.end(), account->Nested().begin(), account->Nested().end());
  }
  return accounts;
}

Ref<AccountDataDecorator> AccountsModel::TryGetAccount(uint32_t id) {
  const auto accounts = SingleAccounts();
  const auto found = std::ranges::find(accounts, id, [](const auto& account) { return account->Id(); });
  if (found == accounts.end()) {
    return {};
  }
  (*found)->SetAccount(User()->Accounts()->TryGetAccount(id));
  return *found;
}

void AccountsModel::Add(uint32_t id, const Ref<AccountDataDecorator>& account) {
  // Has to come before the account joins the list, as searching and sorting read its row.
  account->Init(id, Dictionaries->D(), *User()->Accounts());
  _accounts.push_back(account);
}
