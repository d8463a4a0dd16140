#include "clans/info/WarTax.h"

#include "framework/time/BackTime.h"

std::optional<WarTax> WarTax::Now(const Dicts&) { return {}; }
