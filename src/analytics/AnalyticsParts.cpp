/*
 * Makes the one registry on first use, so that sources can add their parts while statics are still
 * being initialised, in whatever order.
 */
#include "analytics/AnalyticsParts.h"

AnalyticsParts& AnalyticsParts::Get() {
  static AnalyticsParts parts;
  return parts;
}
