#pragma once

#include "framework/AbstractController.h"
#include "session/ads/AbstractAdModel.h"
#include "session/ads/IAdProvider.h"

namespace protocol::services {
class AdTransactionClosedEvt;
class GetAdPlacementsInfoCmd_Ans;
}  // namespace protocol::services

namespace ads {

/// Shows films, one at a time: the server opens a transaction, the service shows the film, and the server
/// pays once the service has reported it.
class AbstractAdController : public AbstractController<AbstractAdModel, AdEvents> {
 public:
  using AbstractController::AbstractController;
  void Dispose() override;

  /// `optionId`: what the film pays for in the bank, or 0.
  void ShowAd(protocol::services::AdPlacement placement, uint32_t optionId);
  Task<bool> CheckIfAdAvailableByProvider(Ref<AdPlacementData> placement);

 protected:
  /// For one of `AbstractAdModel::SupportedAdProviders`.
  virtual Ref<IAdProvider> CreateAdProvider(uint32_t providerId) = 0;

 private:
  using Created = protocol::services::CreateAdPlacementTxCmd_Ans;
  using Infos = protocol::services::GetAdPlacementsInfoCmd_Ans;

  void OnMade() override;
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleRequestsDropped() override;

  void InitializeAdProviders();
  Ref<IAdProvider> DefaultProvider() const;
  void RequestPlacementInfo(const std::vector<uint32_t>& placementIds);
  void HandlePlacementInfo(AnswerToken<Infos>& token);
  void HandlePlacementBacktimer(AdPlacementData& placement);

  void HandleTransactionCreated(AnswerToken<Created>& token, const Ref<AdTransaction>& transaction);
  IAdProvider::Payload PayloadParameters(const Created& answer) const;
  void HandleTransactionClosed(const Shared<protocol::services::AdTransactionClosedEvt>& message);
  void RejectCurrentTransaction();
  void ClearCurrentTransaction();

  void HandleRewarded();
  void HandleClosed();
  void HandleError(const Ref<AdErrorEventData>& error);
  void HandleAvailability(bool isAvailable);

  std::map<uint32_t, Ref<IAdProvider>> _providers;
};

}  // namespace ads
