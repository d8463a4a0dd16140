#pragma once

#include <google/protobuf/repeated_field.h>

#include <vector>

#include "engine/Event.h"
#include "engine/Shared.h"

class BackTime;
namespace protocol {
class AccountInfo;
}

/// A premium account of a player, for as long as it is paid for.
class AccountData final : public Object {
 public:
  explicit AccountData(const protocol::AccountInfo& accountInfo);
  ~AccountData() override;

  const protocol::AccountInfo& AccountInfo() const { return *_accountInfo; }
  /// A newer record of this account.
  void SetAccountInfo(const protocol::AccountInfo& value);
  /// Until its end.
  const Ref<::BackTime>& BackTime() const { return _backtime; }
  bool IsExpired() const;

 private:
  Shared<const protocol::AccountInfo> _accountInfo;
  Ref<::BackTime> _backtime;
};

/// The premium accounts of a player, or of a clan.
class AccountsStorage final : public Object {
 public:
  /// Empty if there is none. One that has expired is dropped.
  Ref<AccountData> TryGetAccount(uint32_t accountId);
  /// Takes over all accounts, or those that have changed: the others stay. An empty list drops all, and tells
  /// nobody.
  void SetAccounts(const google::protobuf::RepeatedPtrField<protocol::AccountInfo>& accounts);
  void Reset() { _accounts.clear(); }

  Event<> AccountsChangedEvent;

 private:
  std::vector<Ref<AccountData>> _accounts;
};
