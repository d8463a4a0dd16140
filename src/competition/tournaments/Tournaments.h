#pragma once

#include "competition/tournaments/TournamentsController.h"
#include "framework/app/Feature.h"
#include "session/managers/TournamentsManager.h"

/// The body of `TournamentsManager`.
class Tournaments final : public TournamentsManager {
 public:
  using TournamentsManager::TournamentsManager;

  void ShowTournamentWindow() override;
  /// None before the start and after the end.
  const Ref<TournamentsController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<TournamentsModel, TournamentsEvents, TournamentsController> _feature;
};
