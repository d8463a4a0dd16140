#pragma once

#include "framework/app/GameManager.h"
#include "framework/OpTokenRepository.h"
#include "session/login/IRecovered.h"

/// Tells the server on which isle the player is, whenever that changes.
class LocationManager final : public GameManager, public ILocation {
 public:
  using GameManager::GameManager;

  Task<> ForwardLocation() override;

 private:
  void Start() override;
  void End() override;
  Ref<OpToken<>> Send() const;
  void Report();
  void HandleAnswer(OpToken<>& token);

  OpTokenRepository _reports;
};
