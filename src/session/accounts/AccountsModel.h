#pragma once

#include "framework/AbstractModel.h"
#include "session/accounts/AccountDataDecorator.h"

class IDictProvider;
namespace protocol::dic {
class AccountOptionsDic;
}  // namespace protocol::dic

/// The kinds of premium accounts, one object for each:
///
///     const auto price = accounts->BattleAccount->GetMonsterAttackCost(monster);
class AccountsModel final : public AbstractModel {
 public:
  AccountsModel(Ref<IDictProvider> dictionaries, Ref<UserData> user);
  ~AccountsModel() override;
  void Dispose() override;

  /// Made if there is none yet. Throws if this account is of another kind.
  template <class T>
  Ref<T> GetAccount(uint32_t id) {
    if (const auto found = TryGetAccount(id)) {
      return Ref<T>(&dynamic_cast<T&>(*found));
    }
    const auto account = Make<T>();
    Add(id, account);
    return account;
  }
  /// With what the player has of it now. Empty if there is none.
  Ref<AccountDataDecorator> TryGetAccount(uint32_t id);
  /// Those that the player can have, in the order in which they are shown.
  const std::vector<Ref<AccountDataDecorator>>& AvailAccounts() const { return _accounts; }
  /// The same, with each account of a group in place of that.
  std::vector<Ref<AccountDataDecorator>> SingleAccounts() const;

  // Always there.
  Ref<::BattleAccount> BattleAccount;
  Ref<::ManufactureAccount> ManufactureAccount;
  Ref<::TradeAccount> TradeAccount;
  /// Empty if the static data has no account for clans.
  Ref<::ClanAccountGroup> ClanAccountGroup;

  Ref<IDictProvider> Dictionaries;
  std::vector<Row<protocol::dic::AccountOptionsDic>> AccountOptions;
  /// That of the open window.
  Ref<AccountDataDecorator> CurrentBrowsedAccount;
  /// On the accounts' button.
  int32_t NotificationsCount = 0;

 private:
  void Add(uint32_t id, const Ref<AccountDataDecorator>& account);

  std::vector<Ref<AccountDataDecorator>> _accounts;
};
