#pragma once

#include <optional>

#include "data/tables/Row.h"
#include "engine/Object.h"

class BackTime;
class ClanWarsModel;

/// What the clan's present war takes of each gift to the treasury.
struct WarTax {
  /// From 0 to 1.
  double Share = 0;
  const char* TitleKey = "";
  const char* AnnotationKey = "";
  /// Until the war's next state.
  Ref<BackTime> Left;

  /// None in peace.
  static std::optional<WarTax> Now(const ClanWarsModel& wars);
};
