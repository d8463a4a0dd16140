#pragma once

#include "engine/Object.h"

namespace protocol {
class ResourceSet;
}

/// `Await`: until the countdown is over or the server calls, `Process`: on the field, `Complete`: the result
/// is known.
enum class CombatStates { None, Await, Process, Complete };

/// A fight of any mode, as everybody else sees it. It enters itself with the game's `CombatManager` when it
/// is made, and leaves it when it is disposed.
class ICombat {
 public:
  virtual bool IsRun() const = 0;
  virtual CombatStates GetState() const = 0;
  /// The latest of those that run or wait.
  virtual bool IsCurrent() const = 0;
  /// It has taken the place of the scenes before it, perhaps before it is joined.
  virtual bool IsOnScreen() const = 0;

  /// False if the player may not fight now, or can't pay the price; he has been told then.
  virtual bool TryRun() = 0;
  virtual bool TryRun(const protocol::ResourceSet& price) = 0;
  virtual void Stop() = 0;
  /// For good.
  virtual void Dispose() = 0;
  /// Every way out of a fight: stops and disposes it, and loads the scenes that it has unloaded.
  virtual void Leave() = 0;

 protected:
  ~ICombat() = default;
};

/// Starts a fight, or leaves it if that fails. Every start goes through here.
bool RunOrLeave(const Ref<ICombat>& combat, const protocol::ResourceSet* price = nullptr);
