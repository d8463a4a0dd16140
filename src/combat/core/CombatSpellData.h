#pragma once

#include <limits>

#include "data/spells/SpellData.h"

class ArtifactData;
class CombatPlayer;
namespace protocol {
class SpellKey;
}
namespace protocol::combat {
class SpellCombat;
}

/// A spell or an elixir of a fighter, or one that the fight itself casts.
class CombatSpellData : public SpellData {
 public:
  static constexpr int32_t UNLIMITED = std::numeric_limits<int32_t>::max();

  CombatSpellData() = default;
  CombatSpellData(const Dicts& dicts, Shared<protocol::combat::SpellCombat> spellCombatInfo);
  ~CombatSpellData() override;

  /// The server's record; none for an empty place among the buttons.
  const Shared<protocol::combat::SpellCombat>& SpellCombatInfo() const { return _spellCombatInfo; }
  bool HasKey(const protocol::SpellKey& key) const;
  uint32_t Level() const override;

  /// Whether the player may cast it now. `Enabled` only says that it is his turn.
  virtual bool CanUse() const;
  bool IsUnblockable() const;
  bool IsBlockedByUserSkill() const;
  virtual bool Visible() const;
  /// Cast at once, without a target.
  bool IsForceEffect() const;
  /// Cast on a cell of the field.
  bool IsFieldBehaviorType() const;
  /// Cast on a fighter.
  bool IsUserBehaviorType() const;
  /// Chosen first, then aimed.
  bool Selectable() const { return IsFieldBehaviorType() || IsUserBehaviorType(); }
  /// Its targets are on the owner's side.
  bool IsFriendlyTarget() const;

  std::string Title() const;
  std::string Description() const override;
  /// "" if it has none.
  virtual std::string AnimationAssetId() const;
  /// What explains it, a `BaseToolTip<Ref<CombatSpellData>>`. "": as ordinary spells are.
  virtual std::string ToolTipId() const { return ""; }

  /// The item behind an elixir, else none.
  const Ref<ArtifactData>& Artifact() const { return _artifact; }
  /// Sets the count, too.
  void SetArtifact(Ref<ArtifactData> artifact);
  /// In turns.
  uint32_t Cooldown() const { return _cooldown; }
  void SetCooldown(uint32_t cooldown);
  /// The last change of the cooldown has ended it.
  bool ExitFromCooldownFlag() const { return _exitFromCooldownFlag; }

  /// None for what the fight itself casts.
  Weak<CombatPlayer> Player;
  /// How often it can still be cast.
  int32_t Count = UNLIMITED;
  bool Selected = false;
  /// Cast, and not answered yet.
  bool IsAwaited = false;
  // Each lets its button flash once, which clears them.
  bool UseFlag = false;
  bool StrodeFlag = false;
  /// What the owner's items do to this spell.
  std::vector<ModifierData> ModificatorsFromActiveArtifacts;

 private:
  Shared<protocol::combat::SpellCombat> _spellCombatInfo;
  Ref<ArtifactData> _artifact;
  uint32_t _cooldown = 0;
  bool _exitFromCooldownFlag = false;
};

/// Stands in an empty place among the buttons.
class FakeCombatSpellData final : public CombatSpellData {
 public:
  bool CanUse() const override { return false; }
};

/// A cast on its way to the server.
struct SpellTarget {
  Ref<CombatSpellData> Spell;
  std::vector<Ref<CombatPlayer>> Players;
  // The cell that it is aimed at.
  int32_t srcX = 0;
  int32_t srcY = 0;
};
