#pragma once

#include "engine/Task.h"

/// What the main screen and the battles' window open is ready soon after the main screen is seen.
Task<> PrepareWindows();
