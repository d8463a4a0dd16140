#pragma once

#include "combat/core/AbstractCombat.h"

/// A fight against whoever guards the portal's stage.
class PortalCombat final : public AbstractCombat {
 public:
  using AbstractCombat::AbstractCombat;

  using AbstractCombat::TryRun;
  /// False if nothing came of it: the player can't pay, and has been told so, or another one is still there.
  static bool TryRun(const Ref<IGame>& game, const protocol::ResourceSet& price);
  /// One that the server runs already. Still to be started.
  static Ref<ICombat> Run(const Ref<IGame>& game, Ref<BackTime> await);

 protected:
  void InitMVC() override;
};
