#pragma once

#include <string>

#include "engine/Task.h"

/// Ends when all that a loaded scene shows is there, so that the loading screen can go. It waits for 3 s at
/// most: what is late appears when it comes.
Task<> PicturesOf(std::string scene);
