#pragma once

#include "framework/AbstractModel.h"
#include "framework/time/TimerTracker.h"
#include "session/isles/IsleHeap.h"
#include "session/isles/UserIsle.h"

namespace world {

/// The sky's map: where the player is, and the isles that lie ahead.
class WorldModel final : public AbstractModel {
 public:
  WorldModel(Ref<IGame> game, Ref<UserData> user);
  ~WorldModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }

  /// What kind of isle the camera is on.
  protocol::consts::LocationTypes CurrentLocationType() const { return _locationType; }
  /// The isle that the camera is on or flies to, of any kind. Empty until the first one is known.
  const Ref<IIsle>& CurrentIsle() const { return _currentIsle; }
  /// For the world's controller.
  void SetCurrentIsle(Ref<IIsle> isle);
  /// The current isle if it is a player's, else empty.
  const Ref<UserIsle>& CurrentUserIsle() const { return _currentUserIsle; }
  /// Throws `std::logic_error` if there is no current isle.
  uint64_t GetCurrentLocationId() const;
  /// On the player's own isle.
  bool IsAtHome() const;

  /// The player's own, kept for as long as the game runs; empty until it is known.
  Ref<UserIsle> OwnUserIsle;
  Ref<IsleHeap<UserIsle>> UserIsleHeap = Make<IsleHeap<UserIsle>>();
  Ref<IsleHeap<AbstractIsle>> ClanIsleHeap = Make<IsleHeap<AbstractIsle>>();
  // These answer with nothing for an isle that isn't cached.
  Ref<UserIsle> GetUserIsle(uint64_t userId) const;
  Ref<AbstractIsle> GetClanIsle(uint64_t clanId) const { return ClanIsleHeap->GetIsle(clanId); }
  Ref<AbstractIsle> GetIsleByTypeAndId(protocol::consts::LocationTypes type, uint64_t id) const;

  /// When an isle's animations can be played again, by their id.
  const Ref<TimerTracker>& AnimationsCooldown() const { return _animationsCooldown; }
  /// A flight is under way.
  bool IsMovingOnWorldLevel = false;

  /// For how many milliseconds an isle counts as fresh.
  int32_t CacheTtl() const;
  /// What share of the price comes back with a cancelled building.
  double BuildingCancelRecoilCoeff() const;

 private:
  Dicts Dictionaries() const;

  Ref<IGame> _game;
  protocol::consts::LocationTypes _locationType{};
  Ref<IIsle> _currentIsle;
  Ref<UserIsle> _currentUserIsle;
  Ref<TimerTracker> _animationsCooldown = Make<TimerTracker>();
  mutable int32_t _cacheTtl = 0;
};

}  // namespace world
