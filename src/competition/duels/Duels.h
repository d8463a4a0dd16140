/*
 * Declares the manager that holds the duel feature from Start to End and turns both a chosen
 * opponent and an incoming attack into the same window.
 */
#pragma once

#include "competition/duels/DuelController.h"
#include "framework/app/Feature.h"
#include "session/managers/DuelManager.h"

/// The duels of the running game.
class Duels final : public DuelManager {
 public:
  using DuelManager::DuelManager;

  const Ref<DuelController>& Controller() const { return _feature.Controller; }
  void ShowDuelWindow(Ref<UserData> opponent) override;

 private:
  void Start() override;
  void End() override { _feature.End(); }

  void HandleAttacked(const Shared<protocol::duel::DuelStateInfo>& state);
  // The state travels along with the request, so a late answer can be matched with the
  // announcement now in the model.
  void ShowAttacker(int64_t, const std::vector<Ref<UserData>>& users,
                    const Shared<protocol::duel::DuelStateInfo>& state);
  void OpenWindow(const Ref<UserData>& opponent, DuelState state);

  Feature<DuelModel, DuelEvents, DuelController> _feature;
};
