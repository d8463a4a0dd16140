/*
 * Opens the tournament's window in a given state; this base only reports `NotBuilt`.
 */
#pragma once

#include "framework/app/GameManager.h"

class BlitzTournamentManager : public GameManager {
 public:
  using GameManager::GameManager;

  enum class WindowState { Default, Win, Lose };

  virtual void ShowBlitzTournamentWindow(WindowState) { NotBuilt(__func__); }
};
