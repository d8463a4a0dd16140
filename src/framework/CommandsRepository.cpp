/*
 * A set of ids shares one timer; a successful addition restarts it, a refused one leaves it
 * running.
 */
#include "framework/CommandsRepository.h"

bool CommandsRepository::TryAdd(int command) {
  if (!_ids.insert(command).second) {
    return false;
  }
  _tween.Kill();
  _tween = DelayedCall(_timeout, {this, &CommandsRepository::Clear}).RealTime();
  return true;
}

void CommandsRepository::Dispose() {
  _tween.Kill();
  Clear();
}
