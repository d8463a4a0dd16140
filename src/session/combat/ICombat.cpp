/*
 * Starts a fight with or without a price, and calls `Leave` on it when `TryRun` returns false or
 * throws; the exception still reaches the caller.
 */
#include "session/combat/ICombat.h"

bool RunOrLeave(const Ref<ICombat>& combat, const protocol::ResourceSet* price) {
  try {
    if (price ? combat->TryRun(*price) : combat->TryRun()) {
      return true;
    }
  } catch (...) {
    combat->Leave();
    throw;
  }
  combat->Leave();
  return false;
}
