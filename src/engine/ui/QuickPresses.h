#pragma once

#include "engine/scene/Component.h"

/// On what is meant to be pressed quickly, though a press brings something else to its place: a way back, of
/// which two presses are two steps. The second one reaches what has this, too.
class QuickPresses final : public Component {};
