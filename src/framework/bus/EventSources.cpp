/*
 * Creates the shared EventSources on the first call and returns it afterwards.
 */
#include "framework/bus/EventSources.h"

EventSources& EventSources::Get() {
  static EventSources sources;
  return sources;
}
