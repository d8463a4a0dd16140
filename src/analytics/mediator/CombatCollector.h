#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/EventProperties.h"

/// What the player does in a fight.
class CombatCollector {
 public:
  void UseElixir(uint32_t elixirId) { _elixirs.push_back(elixirId); }
  void UseSpell(uint32_t spellId) { _spells.push_back(spellId); }
  /// By the name of the stones: "Red".
  void Combo(const std::string& stoneType);
  /// The first end counts.
  void Finish(bool isWin) { _isWin = _isWin.value_or(isWin); }
  bool IsFinished() const { return _isWin.has_value(); }

  /// As JSON, with the number of combos of each kind:
  /// `{"elixir":"101_101","spell":"7","win":true,"red":2,"skull":1}`
  std::string ToString() const;

 private:
  std::vector<uint32_t> _elixirs;
  std::vector<uint32_t> _spells;
  EventProperties _combos;
  std::optional<bool> _isWin;
};
