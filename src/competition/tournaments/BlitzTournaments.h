/*
 * Declares the manager that owns the quick tournament feature and opens its windows on request.
 */
#pragma once

#include "competition/tournaments/BlitzTournamentController.h"
#include "framework/app/Feature.h"
#include "session/managers/BlitzTournamentManager.h"

/// The body of `BlitzTournamentManager`.
class BlitzTournaments final : public BlitzTournamentManager {
 public:
  using BlitzTournamentManager::BlitzTournamentManager;

  void ShowBlitzTournamentWindow(WindowState state) override;
  /// The server runs the player's fight already.
  void ReconnectToCombat() { _feature.Controller->ReconnectToCombat(); }

 private:
  void Start() override;
  void End() override { _feature.End(); }

  // Its controller is there only once Start has built the feature, so ReconnectToCombat must not
  // be called earlier.
  Feature<BlitzTournamentModel, BlitzTournamentEvents, BlitzTournamentController> _feature;
};
