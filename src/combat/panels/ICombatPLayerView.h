#pragma once

#include "data/skills/Skills.h"
#include "data/tables/Row.h"

class CombatPlayer;
class IGameAudio;
class LevelView;
class PetData;
class SceneObject;

enum class FighterMove { APPEAR, CAST, STRIKE, HIT, WIN, LOSE };

class IPetView {
 public:
  /// After some seconds; at once for 0.
  virtual void UpdateHealth(float delay) = 0;

 protected:
  ~IPetView() = default;
};

/// A fighter's plate.
class ICombatPLayerView {
 public:
  virtual void Init(const Ref<CombatPlayer>& player, const Ref<IGameAudio>& audio, const Dicts& dicts) = 0;
  /// `UNKNOWN` stands for the list of skills beside health and mana.
  virtual void UpdateUserSkill(UserSkillsIndexes skill) = 0;
  virtual void UpdateBalance() = 0;
  virtual void UpdateLongEffects() = 0;
  /// Turns grey: 0 is in colour, 1 grey.
  virtual void ShowDeathState(float grayscale, float duration) = 0;
  /// None if it shows no level.
  virtual Ref<LevelView> TryGetLevel() const = 0;
  /// None if it shows no pets.
  virtual Ref<IPetView> TryGetPet() const = 0;
  virtual bool IsInit() const = 0;
  virtual Ref<CombatPlayer> Player() const = 0;
  virtual void SetPlayer(const Ref<CombatPlayer>& player) = 0;
  virtual SceneObject& GetSceneObject() const = 0;
  /// It is this one's turn.
  virtual bool Select() const = 0;
  virtual void SetSelect(bool value) = 0;

  /// What its figure does, if it has one.
  virtual void Play(FighterMove) {}

 protected:
  ~ICombatPLayerView() = default;
};
