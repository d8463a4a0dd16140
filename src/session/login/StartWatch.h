#pragma once

#include "engine/Task.h"
#include "session/game/AbstractGame.h"

/// Keeps a game's start from waiting for ever. It goes on without a manager that isn't ready in time, or
/// begins anew if nobody can play without that one. Later it does the same for what windows wait for: a
/// server that answers nothing any more is told of, and the line begun anew.
///
/// It also tells the recovery of lost lines which game there is.
class StartWatch final : public Object {
 public:
  explicit StartWatch(Ref<AbstractGame> game) : _game(std::move(game)) {}

 private:
  void OnMade() override;
  Task<> Watch();
  Task<> WatchServer();
  Task<> Help(Ref<GameManager> manager);
  void HandleFailed(GameManager& manager);
  void HandleEnded();

  Ref<AbstractGame> _game;
  Ref<Routine> _helping;
  Ref<Routine> _watching;
};
