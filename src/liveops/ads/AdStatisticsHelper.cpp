/*
 * Measures how long ad transactions take, from three events of the ad service. A created
 * transaction gets a record with its start time, a reward marks the film as watched, and the close
 * marks the end and publishes the record on the event bus. The records are found by transaction
 * id, so events about an unknown id are logged and change nothing.
 */
#include "liveops/ads/AdStatisticsHelper.h"

#include "engine/Time.h"
#include "framework/bus/AdScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"

namespace ads {

namespace {

// Parts of a second are cut off, not rounded: 2'900'000 microseconds give 2.
int32_t SecondsBetween(int64_t fromMicros, int64_t toMicros) {
  return static_cast<int32_t>((toMicros - fromMicros) / 1'000'000);
}

}  // namespace

AdTransactionStatisticsInfo::AdTransactionStatisticsInfo(std::string transactionId, uint32_t optionId)
    : TransactionId(std::move(transactionId)), OptionId(optionId), _createMicros(Time::RealMicros()) {}

// Needs both marks: a transaction closed without a reward has no delay, though it does have a life
// duration.
std::optional<int32_t> AdTransactionStatisticsInfo::CallbackDelaySec() const {
  return _closeMicros && _watchedMicros ? std::optional(SecondsBetween(*_watchedMicros, *_closeMicros))
                                        : std::nullopt;
}

std::optional<int32_t> AdTransactionStatisticsInfo::TransactionLifeDurationSec() const {
  return _closeMicros ? std::optional(SecondsBetween(_createMicros, *_closeMicros)) : std::nullopt;
}

void AdTransactionStatisticsInfo::SetWatched() { _watchedMicros = Time::RealMicros(); }

void AdTransactionStatisticsInfo::SetClosed() { _closeMicros = Time::RealMicros(); }

AdStatisticsHelper::AdStatisticsHelper(const Ref<AdEvents>& events) {
  _subscriptions.Listen(events, &AdEvents::TransactionCreatedEvent,
                        {this, &AdStatisticsHelper::HandleCreated});
  _subscriptions.Listen(events, &AdEvents::TransactionClosedEvent, {this, &AdStatisticsHelper::HandleClosed});
  _subscriptions.Listen(events, &AdEvents::AdRewardedEvent, {this, &AdStatisticsHelper::HandleRewarded});
}

void AdStatisticsHelper::Dispose() {
  // The subscriptions go first, so that no event can add a record to the map while it is being
  // emptied or later.
  _subscriptions.Clear();
  _transactions.clear();
}

Ref<AdTransactionStatisticsInfo> AdStatisticsHelper::Find(const std::string& transactionId) const {
  const auto found = _transactions.find(transactionId);
  // An empty Ref means that the id is unknown; the callers test for it.
  return found == _transactions.end() ? Ref<AdTransactionStatisticsInfo>() : found->second;
}

void AdStatisticsHelper::HandleCreated(const Ref<AdTransaction>& transaction) {
  const std::string id = transaction->TransactionId();
  // A repeated id keeps its first record, so its start time is not moved by the second event.
  if (Find(id)) {
    Debug::LogWarning(
        "AdStatisticsHelper @TransactionCreatedEvent transaction with id {0} already registered. Skip it. "
        "Looks "
        "like an error",
        id);
    return;
  }
  Debug::Log("AdStatisticsHelper @TransactionCreatedEvent add transaction with id {0}", id);
  _transactions[id] = Make<AdTransactionStatisticsInfo>(id, transaction->OptionId);
}

void AdStatisticsHelper::HandleRewarded(const Ref<AdTransaction>& transaction) {
  if (const auto info = Find(transaction->TransactionId())) {
    info->SetWatched();
  } else {
    Debug::LogWarning("AdStatisticsHelper: a reward for an unknown transaction {0}",
                      transaction->TransactionId());
  }
}

void AdStatisticsHelper::HandleClosed(const std::string& transactionId) {
  const auto info = Find(transactionId);
  if (!info) {
    Debug::LogWarning("AdStatisticsHelper @TransactionClosedEvent transaction with id {0} not found!",
                      transactionId);
    return;
  }
  // The end is marked before the event goes out, because both durations are empty until then and
  // listeners get this very record.
  info->SetClosed();
  EventBus::Instance().AdScope->AdTransactionClosedEvent.Publish([&](auto& args) { args.Info = info; });
}

}  // namespace ads
