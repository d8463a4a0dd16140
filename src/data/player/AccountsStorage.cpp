/*
 * Keeps each account together with a countdown that says when it ends. A list of records is merged
 * by account id: a live account is updated in place, so whoever holds the object sees the newer
 * record, and others are appended. Expiry is noticed only when an account is looked up.
 */
#include "data/player/AccountsStorage.h"

#include <algorithm>

#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"

// The countdown has to exist before `SetAccountInfo`, which sets it.
AccountData::AccountData(const protocol::AccountInfo& accountInfo) : _backtime(Make<::BackTime>(0.0f)) {
  SetAccountInfo(accountInfo);
}
AccountData::~AccountData() = default;

void AccountData::SetAccountInfo(const protocol::AccountInfo& value) {
  _accountInfo = std::make_shared<protocol::AccountInfo>(value);
  // Cast before the division, so the fraction stays: 1500 gives 1.5.
  _backtime->SetBacktime(static_cast<float>(value.back_timer()) / 1000);
}

bool AccountData::IsExpired() const { return _backtime->Backtime() <= 0; }

Ref<AccountData> AccountsStorage::TryGetAccount(uint32_t accountId) {
  const auto found = std::ranges::find(_accounts, accountId, [](const Ref<AccountData>& account) {
    return account->AccountInfo().account_id();
  });
  if (found == _accounts.end()) {
    return nullptr;
  }
  if ((*found)->IsExpired()) {
    _accounts.erase(found);
    return nullptr;
  }
  return *found;
}

void AccountsStorage::SetAccounts(const google::protobuf::RepeatedPtrField<protocol::AccountInfo>& accounts) {
  if (accounts.empty()) {
    Reset();
    return;
  }
  for (const protocol::AccountInfo& record : accounts) {
    // The lookup erases an expired account of this id, so its newer record gets a fresh object.
    if (const auto account = TryGetAccount(record.account_id())) {
      account->SetAccountInfo(record);
    } else {
      _accounts.push_back(Make<AccountData>(record));
    }
  }
  AccountsChangedEvent();
}
