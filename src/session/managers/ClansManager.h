#pragma once

#include <cstdint>

#include "framework/app/GameManager.h"

class IBalanceSource;

class ClansManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The player's clan, 0 if there is none.
  virtual uint64_t OwnClanId() const { return 0; }
  virtual bool IsHead() const { return false; }
  virtual uint32_t ZigguratLevel() const { return 0; }
  /// The purse itself, which tells of each change; none without a clan.
  virtual Ref<IBalanceSource> Treasury() const { return {}; }
  /// For a player without a clan the way into one.
  virtual void ShowClanOfficeWindow() { NotBuilt(__func__); }
};
