/*
 * Holds the one set of calls, built on first use.
 */
#include "net/errors/FeatureCalls.h"

FeatureCalls& FeatureCalls::Get() {
  static FeatureCalls calls;
  return calls;
}
