#pragma once

#include <string>

#include "engine/draw/Surface.h"

class Engine;

/// Shows the running engine and hands it what the player does. Frames are drawn only while something changes.
class GameWindow final {
 public:
  GameWindow(Engine& engine, Surface::Kind kind, int width, int height, const std::string& title);

  Surface& GetSurface() { return _surface; }

 private:
  void TakeEvents();
  void Draw();

  Engine& _engine;
  Surface _surface;
  /// As of the latest key, since what it types comes behind it.
  bool _isControlHeld = false;
};
