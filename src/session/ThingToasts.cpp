/*
 * Holds the single set of toast calls, created on first use.
 */
#include "session/ThingToasts.h"

ThingToasts& ThingToasts::Get() {
  static ThingToasts toasts;
  return toasts;
}
