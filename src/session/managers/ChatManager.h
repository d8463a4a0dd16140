#pragma once

#include <cstdint>

#include "framework/app/GameManager.h"

class ChatManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The player may ban others.
  virtual bool IsModerator() const { return false; }
  virtual bool IsFavorite(uint64_t /*userId*/) const { return false; }
  virtual void SetFavorite(uint64_t /*userId*/, bool) { NotBuilt(__func__); }
  /// Asks for the reason first.
  virtual void RunBanProcess(uint64_t /*userId*/) { NotBuilt(__func__); }
};
