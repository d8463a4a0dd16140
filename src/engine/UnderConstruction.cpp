/*
 * Keeps the single record that all callers share, empty at first.
 */
#include "engine/UnderConstruction.h"

detail::UnderConstruction& detail::UnderConstruction::Now() {
  static UnderConstruction now;
  return now;
}
