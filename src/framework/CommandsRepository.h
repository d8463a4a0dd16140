#pragma once

#include <set>

#include "engine/motion/Tween.h"

/// Keeps a command from being sent again before its answer came, or a time-out has passed:
/// `if (_commands->TryAdd(Commands::GET_CLAN_INFO)) ...`, and `Remove` when the answer is there.
class CommandsRepository final : public Object {
 public:
  /// In seconds of real time, from the latest addition; then all may be sent again.
  explicit CommandsRepository(float timeout) : _timeout(timeout) {}

  /// False if it is under way.
  bool TryAdd(int command);
  void Remove(int command) { _ids.erase(command); }
  void Dispose() override;

 private:
  void Clear() { _ids.clear(); }

  std::set<int> _ids;
  float _timeout;
  Tween _tween;
};
