#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"

/// Gets windows ready before the player opens them, a little in each frame: reads their templates, unpacks
/// their pictures and measures their texts. They don't wake meanwhile, so that nobody sees or hears of it and
/// nothing is asked of the server.
Task<> RehearseWindows(std::vector<std::string> windowIds);
