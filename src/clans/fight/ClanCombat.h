#pragma once

#include "combat/core/AbstractCombat.h"

/// A fight at the golem of the clan that is at war with the player's. Both clans stand in a row, of which the
/// first ones fight.
class ClanCombat final : public AbstractCombat {
 public:
  /// `isViewMode`: he watches, and may step in.
  ClanCombat(Ref<IGame> game, Ref<UserData> user, bool isViewMode);

  /// The player watches the fight of his clan's war. False if nothing came of it, as without a war. Else the
  /// caller closes all windows: `PopupController::CloseAllForce`.
  static bool TryRunViewMode(const Ref<IGame>& game);

 protected:
  void InitMVC() override;

 private:
  bool _isViewMode;
};
