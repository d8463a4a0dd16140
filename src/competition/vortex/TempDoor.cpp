/*
 * During static initialization, makes ShowVortexWindow try to start a new vortex fight.
 */
#include "competition/vortex/VortexCombat.h"
#include "framework/app/Game.h"
#include "session/managers/FeatureWindows.h"
namespace {
const bool IS_DONE(FeatureWindows::Get().ShowVortexWindow = [] { VortexCombat::TryRunNew(Game::Instance()); });
}
