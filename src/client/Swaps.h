#pragma once

#include <utility>

#include "engine/Object.h"

class GameFieldComponent;
class StoneComponent;

/// Two neighbours whose swap makes a match, the first that is found; empty if the field has none.
std::pair<Ref<StoneComponent>, Ref<StoneComponent>> FindSwap(const GameFieldComponent& field);
