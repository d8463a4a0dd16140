#pragma once

#include "bench/ThreadTime.h"
#include "engine/draw/Surface.h"
#include "engine/ui/Canvases.h"

/// Gives the `ThreadTime` at which all was gathered for the graphics driver, whose share doesn't count.
inline double DrawCanvases(Surface& surface) {
  double end = 0;
  surface.Draw([&](Painter& painter) {
    Canvases::Get().Paint(painter);
    end = ThreadTime();
  });
  return end;
}
