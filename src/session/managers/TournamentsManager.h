/*
 * Opens the tournament window; this base version only calls `NotBuilt`.
 */
#pragma once

#include "framework/app/GameManager.h"

class TournamentsManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual void ShowTournamentWindow() { NotBuilt(__func__); }
};
