#pragma once

#include "combat/field/GameFieldComponent.h"

class ProgressBar;

/// Stones that match once a gap in them is filled; each "x" is one: "xxx", or a row for each line: "x.|xx".
struct HintPatternAsset {
  Authored<std::vector<std::string>> Map{"_map"};
};

/// A swap that makes a match.
struct HintInfo {
  explicit operator bool() const { return Source && Destination; }

  Ref<StoneComponent> Source;
  Ref<StoneComponent> Destination;
  /// Those that will match, with the source.
  std::vector<Ref<StoneComponent>> Stones;
};

/// Shows a possible swap to a player who does nothing in his turn, until he touches the field.
class IdleHint final : public Component {
 public:
  /// The swap that it would show now; none if the field has none.
  HintInfo FindHint() const;

  void Start() override;

 private:
  using StonesTypes = protocol::combat::StonesTypes;

  void RestartHint();
  void StopHint();
  bool IsWanted() const;
  bool IsMyTurn() const;
  Task<> Idle();
  Task<> ShowHint(HintInfo hint);
  static void Bump(StoneComponent& from, const StoneComponent& to);

  HintInfo CheckHint(StonesTypes type) const;
  /// `places` are seen from the anchor, which is the first one.
  HintInfo CheckStone(FieldCell anchor, StonesTypes type, const std::vector<FieldCell>& places) const;
  Ref<StoneComponent> StoneOfType(FieldCell cell, StonesTypes type) const;

  // They stand elsewhere in the scene.
  Authored<GameFieldComponent> _field{"_field", Field::MAY_MISS};
  /// An `ITurnStatePointer`.
  Authored<SceneObject> _turnPointer{"_turnPointer", Field::MAY_MISS};
  Authored<ProgressBar> _playerHpBar{"_playerHpBar", Field::MAY_MISS};
  Authored<float> _waitDuration{"_waitDuration", 5};
  /// Between two showings.
  Authored<float> _delay{"_delay", 1};
  /// The most wanted first.
  Authored<std::vector<StonesTypes>> _priority{"_priority"};
  AuthoredRecords<HintPatternAsset> _patterns{"_patterns"};
  Authored<bool> _shufflePatterns{"_shufflePatterns", false};
  Ref<Routine> _idle;
  Ref<Routine> _showing;
};
