#pragma once

#include <google/protobuf/repeated_field.h>

#include "data/skills/Skills.h"
#include "data/tables/Row.h"

class ArtifactData;
class CombatDependencies;
class CombatSpellData;
class EffectData;
class PetData;
class UserData;
namespace protocol {
class SpellKey;
}
namespace protocol::combat {
class PlayerInfo;
class PlayerSkill;
}  // namespace protocol::combat
namespace protocol::dic {
class CultDic;
}

/// A fighter.
class CombatPlayer : public Object {
 public:
  using PlayerSkills = google::protobuf::RepeatedPtrField<protocol::combat::PlayerSkill>;

  CombatPlayer(Shared<protocol::combat::PlayerInfo> playerInfo, Ref<UserData> user,
               Ref<CombatDependencies> dependencies);
  ~CombatPlayer() override;

  const Shared<protocol::combat::PlayerInfo>& PlayerInfo() const { return _playerInfo; }
  uint64_t UserId() const;
  uint32_t Level() const;
  uint32_t Rank() const;
  uint32_t Side() const;
  /// The one that everybody else shows, too; its balance pays for spells.
  const Ref<UserData>& User() const { return _user; }
  /// None if no item brings one.
  const Ref<PetData>& Pet() const { return _pet; }

  /// Common spells first, each in their order.
  const std::vector<Ref<CombatSpellData>>& Spells() const { return _spells; }
  /// None if it isn't his.
  Ref<CombatSpellData> TryGetSpell(const protocol::SpellKey& key) const;

  // By `UserSkillsIndexes`.

  const Skills& AbsoluteSkills() const { return _absoluteSkills; }
  const Skills& ReleativeSkills() const { return _releativeSkills; }
  /// From the second time on it notes what has changed.
  virtual void SetPlayerSkills(const PlayerSkills& skills);
  /// Those that lists show, beside health and mana.
  virtual std::vector<int32_t> FiltredAbsoluteSkillsIndexes() const;

  int64_t CurrentHealth() const { return Value(UserSkillsIndexes::CURRENT_HEALTH_SKILL); }
  int64_t TotalHealth() const { return Value(UserSkillsIndexes::MAX_HEALTH_SKILL); }
  int64_t CurrentMana() const { return Value(UserSkillsIndexes::CURRENT_MANA_SKILL); }
  int64_t TotalMana() const { return Value(UserSkillsIndexes::MAX_MANA_SKILL); }
  /// The pet's health.
  int64_t CurrentExtraHealth() const { return Value(UserSkillsIndexes::EXTRA_HEALTH_CURRENT_SKILL); }
  int64_t TotalExtraHealth() const { return Value(UserSkillsIndexes::EXTRA_HEALTH_MAX_SKILL); }
  int64_t CurrentManaBoost() const { return Value(UserSkillsIndexes::CURRENT_MANA_BOOST_SKILL); }
  int64_t TotalManaBoost() const { return Value(UserSkillsIndexes::TOTAL_MANA_BOOST_SKILL); }
  bool HasStunned() const { return Value(UserSkillsIndexes::STUN_SKILL) > 0; }
  bool HasSpellBlocked() const { return Value(UserSkillsIndexes::BLOCK_SPELL_SKILL) > 0; }

  // What the last change of the skills has brought.

  int64_t LastHealthDelta = 0;
  int64_t LastManaDelta = 0;
  int64_t TotalHealthDelta = 0;
  int64_t TotalManaDelta = 0;
  int64_t LastExtraHealthDelta = 0;

  /// None without a cult.
  Row<protocol::dic::CultDic> CultDic;
  /// The effects that last for turns.
  std::vector<Ref<EffectData>> CurrentLongEffects;
  /// Whether its plate writes numbers on the bars, where that is a choice.
  bool SkillsNumbersEnabled = false;
  /// The side of who plays on this device.
  uint32_t LoggedUserSide = 0;

 protected:
  /// The skills are read here, since that step is virtual.
  void OnMade() override;

 private:
  int64_t Value(UserSkillsIndexes skill) const {
    return _absoluteSkills.ValueOf(static_cast<int32_t>(skill));
  }

  Shared<protocol::combat::PlayerInfo> _playerInfo;
  Ref<UserData> _user;
  Ref<CombatDependencies> _dependencies;
  Ref<PetData> _pet;
  std::vector<Ref<CombatSpellData>> _spells;
  Skills _absoluteSkills;
  Skills _releativeSkills;
};

/// A fighter's pet: an item that fights along.
class PetData final : public Object {
 public:
  PetData(Ref<ArtifactData> artifact, const Ref<CombatPlayer>& player)
      : _artifact(std::move(artifact)), _player(player) {}
  ~PetData() override;

  const Ref<ArtifactData>& Artifact() const { return _artifact; }
  std::string Title() const;
  // 0 once its owner is gone.
  int64_t CurrentHeal() const { return _player ? _player->CurrentExtraHealth() : 0; }
  int64_t TotalHeal() const { return _player ? _player->TotalExtraHealth() : 0; }

 private:
  Ref<ArtifactData> _artifact;
  Weak<CombatPlayer> _player;
};

/// A fighter among several on his side.
class TeamCombatPlayer : public CombatPlayer {
 public:
  using CombatPlayer::CombatPlayer;

  /// He acts now.
  bool IsTurn = false;
  bool IsMyPlayer = false;
};
