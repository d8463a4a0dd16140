#pragma once

#include "clans/wars/ClanWarsController.h"
#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"

namespace protocol::clanWar {
class ProtoGetWarsHistoryAns_WarHistoryRecord;
}

/// The wars of the player's clan: `game->Get<ClanWarsManager>()`.
class ClanWarsManager final : public GameManager, public IClanWars {
 public:
  using GameManager::GameManager;

  /// None before the start.
  const Ref<ClanWarsModel>& Model() const { return _feature.Model; }
  /// Always there.
  const Ref<ClanWarsEvents>& Events() const { return _feature.Events; }
  /// None before the start.
  const Ref<ClanWarsController>& Controller() const { return _feature.Controller; }

  Shared<ActiveWar> TryGetActiveWar() const override;
  void RequestUpdateActiveWar() override;

  /// The static data switches them off.
  bool WarsDisabled() const;
  /// All zero without a war.
  protocol::ResourceSet GetPayOffCost() const;
  /// What it costs to have the golem back at once. It is cheaper the sooner he is well again; all zero for a
  /// level that the static data lacks.
  protocol::ResourceSet GetGolemRestorePriceByLevel(uint32_t level, float secondsLeft) const;

  /// Asks whether war is to be declared, and does it.
  void ShowDeclareWarDialogWindow(uint64_t clanId, const protocol::ResourceSet& cost, int32_t ratingPoints,
                                  const std::string& clanName);
  /// On an enemy of old.
  void ShowDeclareWarDialogWindow(const protocol::clanWar::ProtoGetWarsHistoryAns_WarHistoryRecord& war);

 private:
  void Start() override;
  void End() override { _feature.End(); }
  void DeclareWar(uint64_t clanId, const Money& cost, const std::string& clanName);

  Feature<ClanWarsModel, ClanWarsEvents, ClanWarsController> _feature;
};
