#pragma once

#include "engine/Shared.h"
#include "framework/app/GameManager.h"

namespace protocol::dic {
class PortalDic;
}

class PortalsManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The row of the portal that is open now.
  virtual Shared<const protocol::dic::PortalDic> GetConfig() const { return {}; }
  virtual void ShowPortalsWindow() { NotBuilt(__func__); }
};
