#pragma once

#include <cstdint>

#include "engine/Shared.h"
#include "framework/app/GameManager.h"

enum class WindowOpenReasonSource;
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class ThemeDuelDic;
}

class ThemeDuelStateManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The row of the event that runs now.
  virtual Shared<const protocol::dic::ThemeDuelDic> CurrentThemeDuel() const { return {}; }
  /// In the event's own currency.
  virtual uint64_t EventBalance() const { return 0; }
  /// Of the next attempt.
  virtual Shared<protocol::ResourceSet> Price() const { return {}; }
  virtual void ShowThemeDuelWindow(WindowOpenReasonSource) { NotBuilt(__func__); }

  Event<> CurrentThemeDuelChanged;
  Event<> EventBalanceChanged;
};
