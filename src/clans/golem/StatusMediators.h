#pragma once

#include "clans/golem/WarStatusWindow.h"

namespace golem {

/// Fills the window as things stand now, and hears its buttons until it is disposed: whoever has made it
/// makes another one when something has changed.
Ref<Object> MakeStatusMediator(const Ref<WarStatusWindow>& window, const Ref<GolemModel>& golem,
                               const Ref<ClanWarsController>& wars);

}  // namespace golem
