#pragma once

#include "engine/Task.h"
#include "framework/app/IGame.h"

/// Ends a session and begins the next one, behind the loading screen.
class GameRestart final : public Object {
 public:
  enum class Line { NEW, PRESENT };

  explicit GameRestart(IApp& application) : _application(&application) {}

  /// The routine ends when the game has stopped and a new line is asked for. None if the game is ending
  /// already.
  Ref<Routine> Restart(const Ref<IGame>& game, Line line = Line::NEW);

 private:
  Task<> Run(Ref<IGame> game, Line line);
  void BeginSession();

  const Ref<IApp> _application;
};
