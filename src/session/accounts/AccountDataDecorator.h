#pragma once

#include <string>
#include <vector>

#include "data/player/AccountsStorage.h"
#include "data/tables/Row.h"

class ThemeDuelStateManager;
class UserData;
namespace bank {
class AccountOptionData;
}
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class AccountDic;
class BattleAccountCoefs;
class CaveLevelDic;
class ClanAccountLevelsDic;
class MonsterDic;
class MonsterHordesDic;
class OptionStickerDic;
class UserAccountLevelsDic;
}  // namespace protocol::dic

class ClanAccount;

/// One kind of premium account: what the static data tells of it, and what the player has of it.
class AccountDataDecorator : public Object {
 public:
  virtual std::string Title() const = 0;
  /// The accounts are the player's, also for a clan's account.
  virtual void Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts);

  uint32_t Id() const;
  const Row<protocol::dic::AccountDic>& AccountDic() const { return _accountDic; }
  /// Empty without one.
  const Row<protocol::dic::OptionStickerDic>& StickerDic() const { return _stickerDic; }

  /// Empty if the player has none.
  virtual Ref<AccountData> Account() const { return _account; }
  void SetAccount(Ref<AccountData> value) { _account = std::move(value); }
  /// Also true if there is none.
  bool IsExpired() const;

  /// Those that a group stands for.
  virtual const std::vector<Ref<ClanAccount>>& Nested() const;
  /// It is this one, or one of those that it stands for.
  bool Includes(const AccountDataDecorator& other) const;

  /// By which it can be paid now, sorted.
  std::vector<Ref<bank::AccountOptionData>> Options;

 private:
  Row<protocol::dic::AccountDic> _accountDic;
  Row<protocol::dic::OptionStickerDic> _stickerDic;
  Ref<AccountData> _account;
};

/// One that the player pays for.
class UserAccount : public AccountDataDecorator {
 public:
  std::string Title() const override;
  void Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) override;

  const std::vector<Row<protocol::dic::UserAccountLevelsDic>>& UserLevelAccountDics() const {
    return _levels;
  }

 private:
  std::vector<Row<protocol::dic::UserAccountLevelsDic>> _levels;
};

/// Fights cost less with it. Prices are empty where there is no row.
class BattleAccount final : public UserAccount {
 public:
  using Price = Shared<const protocol::ResourceSet>;

  void Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) override;

  Price GetArenaEqualCost(const UserData& user) const;
  Price GetArenaLevelCost(const UserData& user) const;
  Price GetPartyCombatCost(const UserData& user) const;
  Price GetMonsterAttackCost(const Row<protocol::dic::MonsterDic>& monster) const;
  Price GetMonsterAttackCost(const Row<protocol::dic::MonsterHordesDic>& monster) const;
  Price GetMonsterKickCost(const Row<protocol::dic::MonsterDic>& monster) const;
  Price GetCaveVisitPrice(const Row<protocol::dic::CaveLevelDic>& level) const;
  /// Of the event that runs now.
  Price GetThemeDuelCombatPrice(const ThemeDuelStateManager& themeDuel) const;

  /// Seconds for a turn, whether the account is paid for or not; 0 if no row has the player's level.
  uint32_t GetTurnTimeout(const UserData& user) const;
  /// All 1 while it isn't paid for.
  const protocol::dic::BattleAccountCoefs& BattleAccountCoeffs() const;

 private:
  template <class T>
  Price PriceOf(const Row<T>& row, const protocol::ResourceSet& (T::*paid)() const,
                const protocol::ResourceSet& (T::*usual)() const) const;

  Row<protocol::dic::BattleAccountCoefs> _coefs;
};

class ManufactureAccount final : public UserAccount {};

/// Lets the player keep more of each currency.
class TradeAccount final : public UserAccount {
 public:
  void Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) override;

  /// How much the player may have of each currency. Empty if the player's level has no row.
  std::shared_ptr<const protocol::ResourceSet> GetBalanceLimit(const UserData& user) const;

 private:
  double _increase = 0;
};

/// One that the head of a clan pays for, for all members.
class ClanAccount : public AccountDataDecorator {
 public:
  std::string Title() const override;
  void Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) override;

  /// Empty if no row has this level.
  Shared<const protocol::ResourceSet> GetAutoIncomeCoeff(uint32_t zigguratLevel) const;
  Shared<const protocol::ResourceSet> GetJoinPriceCoeff(uint32_t zigguratLevel) const;
  /// In per cent; nothing if no row has this level.
  protocol::ResourceSet GetAutoIncome(uint32_t zigguratLevel) const;

 private:
  std::vector<Row<protocol::dic::ClanAccountLevelsDic>> _levels;
};

/// All of the clan's accounts as one.
class ClanAccountGroup final : public ClanAccount {
 public:
  void Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) override;

  /// The first that is paid for.
  Ref<AccountData> Account() const override;
  const std::vector<Ref<ClanAccount>>& Nested() const override { return _nested; }

 private:
  std::vector<Ref<ClanAccount>> _nested;
};
