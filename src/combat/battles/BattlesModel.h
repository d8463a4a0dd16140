#pragma once

#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class IDictProvider;
class IGame;

/// What the entrance to the fights knows.
class BattlesModel final : public AbstractModel {
 public:
  /// `levels`: those at which something new opens there.
  BattlesModel(Ref<IGame> game, Ref<UserData> user, std::vector<uint32_t> levels);
  ~BattlesModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }

  /// Whether the player can't use this element of the interface yet. `level` receives the one that opens it.
  bool IsLickedByRestrictions(uint32_t uiElementId, uint32_t* level = nullptr) const;

  std::vector<uint32_t> UserLevelsForNotification;
  /// On the main screen's button.
  int32_t NotificationCount = 0;

 private:
  Ref<IGame> _game;
  Ref<IDictProvider> _dictProvider;
};

class BattlesEvents final : public AbstractMVCEvents {
 public:
  Event<> NotificationNumChangedEvent;
};
