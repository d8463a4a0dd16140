/*
 * Takes the presence of a `PlayGames` service as the sign of that platform, and registers the
 * factory for the holder.
 */
#include "app/platform/AppHolder.h"

#include "app/AppParts.h"
#include "app/platform/OutsideServices.h"

bool AppHolder::IsGooglePlayGamesPC() const { return static_cast<bool>(OutsideServices::Get().PlayGames); }

namespace {
const bool IS_KNOWN = AppParts::Add(&AppParts::AppHolder, [](IApp&) { return Make<AppHolder>(); });
}
