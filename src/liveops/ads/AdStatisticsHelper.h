#pragma once

#include <map>
#include <optional>

#include "engine/Subscriptions.h"
#include "session/ads/AbstractAdModel.h"

namespace ads {

/// How long a transaction has taken.
class AdTransactionStatisticsInfo final : public Object {
 public:
  AdTransactionStatisticsInfo(std::string transactionId, uint32_t optionId);

  const std::string TransactionId;
  const uint32_t OptionId;
  /// In seconds: from the film's end until the server has closed the transaction. Nothing if either is
  /// missing.
  std::optional<int32_t> CallbackDelaySec() const;
  /// From its beginning on; nothing before it is closed.
  std::optional<int32_t> TransactionLifeDurationSec() const;

  void SetWatched();
  void SetClosed();

 private:
  // By the steady clock.

  const int64_t _createMicros;
  std::optional<int64_t> _watchedMicros;
  std::optional<int64_t> _closeMicros;
};

/// Times each transaction and tells the event bus when the server has closed it.
class AdStatisticsHelper final : public Object {
 public:
  explicit AdStatisticsHelper(const Ref<AdEvents>& events);
  void Dispose() override;

 private:
  void HandleCreated(const Ref<AdTransaction>& transaction);
  void HandleRewarded(const Ref<AdTransaction>& transaction);
  void HandleClosed(const std::string& transactionId);
  Ref<AdTransactionStatisticsInfo> Find(const std::string& transactionId) const;

  std::map<std::string, Ref<AdTransactionStatisticsInfo>> _transactions;
  Subscriptions _subscriptions;
};

}  // namespace ads
