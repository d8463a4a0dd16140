/*
 * Fetches the shared instance from the engine, which holds it by type.
 */
#include "ui/dev/DevMenuGame.h"

#include "engine/Engine.h"

DevMenuGame& DevMenuGame::Get() { return Engine::Get().Single<DevMenuGame>(); }
