#pragma once

#include <map>
#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/ads/AdPlacementData.h"
#include "session/ads/AdTransaction.h"
#include "session/bank/BankOptionData.h"

class IGame;

namespace ads {

class AbstractAdPlacementManager;

/// Where films are offered, and the one that is under way. Which services show films is up to the platform.
class AbstractAdModel : public AbstractModel, public bank::IOptionValidator {
 public:
  AbstractAdModel(Ref<UserData> user, Ref<IGame> game);
  ~AbstractAdModel() override;
  void Dispose() override;

  /// `protocol::services::AdSource`s, the one that shows films first.
  virtual std::vector<uint32_t> SupportedAdProviders() const = 0;
  bool IsFeatureAvailable() const { return !SupportedAdProviders().empty(); }
  /// 0 if there is none.
  uint32_t DefaultAdProviderId() const;

  /// In the order in which they are made and asked for.
  static const std::vector<uint32_t>& SupportedAdPlacements();
  const std::map<uint32_t, Ref<AdPlacementData>>& Placements() const { return _placements; }
  Ref<AdPlacementData> TryGetAdPlacementData(uint32_t placementId) const;

  /// What offers films at this place, as the class that it was made known with. None if nothing does.
  template <class Manager>
  Ref<Manager> TryGetAdPlacementManager(uint32_t placementId) const {
    return As<Manager>(TryGetAdPlacementManager(placementId));
  }
  Ref<AbstractAdPlacementManager> TryGetAdPlacementManager(uint32_t placementId) const;

  /// What only a film pays for is valid while the server allows one.
  bool IsOptionValid(const bank::BankOptionData& option) const override;

  Ref<AdTransaction> CurrentTransaction;

  // ---- For the controller.

  void InitPlacements();
  void UpdatePlacementInfo(const protocol::services::AdPlacementInfo& info);

 private:
  Ref<IGame> _game;
  std::map<uint32_t, Ref<AdPlacementData>> _placements;
  std::map<uint32_t, Ref<AbstractAdPlacementManager>> _managers;
};

class AdEvents final : public AbstractMVCEvents {
 public:
  /// The player has seen the film.
  Event<const Ref<AdTransaction>&> AdRewardedEvent;
  /// Tells the placement's id.
  Event<uint32_t> AdPlacementDataChangedEvent;
  Event<const Ref<AdTransaction>&> TransactionCreatedEvent;
  /// By the server, which has paid by now. Tells the transaction's id.
  Event<const std::string&> TransactionClosedEvent;
  /// Whether the service has a film.
  Event<bool> AdAvaliabilityChangedEvent;
};

}  // namespace ads
