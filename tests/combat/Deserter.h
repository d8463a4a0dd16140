#pragma once

#include "session/combat/ICombat.h"

/// Leaves its fight inside the event of this number, and counts how many there are.
struct Deserter : Object {
  void Hear() {
    if (count++ == moment) {
      combat->Leave();
    }
  }
  Ref<ICombat> combat;
  int moment = 0;
  int count = 0;
};
