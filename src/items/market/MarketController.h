#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"
#include "items/market/MarketModel.h"

class Payer;
namespace protocol::shop {
class ProtoGetUserOtherMarketArtifactsAns;
class ProtoMarketArtifactsAddedEvt;
class ProtoMarketArtifactsRemovedEvt;
}  // namespace protocol::shop

/// Follows the market as long as it runs, and buys from players. What was paid for reaches the bag, and the
/// player hears of a refusal, also if the window has closed by then.
class MarketController final : public AbstractController<MarketModel, MarketEvents> {
 public:
  MarketController(Ref<MarketModel> model, Ref<MarketEvents> events, Ref<Payer> payer);
  ~MarketController() override;
  void Dispose() override;

  void BuyMarketArtifact(uint64_t artifactId) { Routine::Start(Buy(artifactId)); }

  // What is shown beside a lot, as in the model. The last call counts, however late a seller's answer is.

  void GetUserOtherMarketArtifacts(uint64_t artifactId);
  void GetSimilarArtifacts(const MarketLotData& target, const MarketLotList& candidates);
  void GetOptionsLots(const MarketLotData& target, const MarketLotList& candidates);
  void GetOtherOptionsArtifacts(const MarketLotList& candidates);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void RequestFirstData() override;

  void HandleMarket(AnswerToken<protocol::shop::ProtoGetMarketArtifactsAns>& token);
  void HandleAdded(const Shared<protocol::shop::ProtoMarketArtifactsAddedEvt>& news);
  void HandleRemoved(const Shared<protocol::shop::ProtoMarketArtifactsRemovedEvt>& news);
  void HandleOtherArtifacts(AnswerToken<protocol::shop::ProtoGetUserOtherMarketArtifactsAns>& token,
                            uint64_t artifactId);
  void HandleOptionExpired();
  void HandleAddOption();
  void AwaitNextOptions();
  Task<> Buy(uint64_t artifactId);

  const Ref<Payer> _payer;
  Ref<BackTime::DelayedCall> _removeTimer;
  Ref<BackTime::DelayedCall> _addTimer;
  /// Whose seller's other lots are to be shown; 0 if something else is.
  uint64_t _wantedSellerOf = 0;
};
