/*
 * Declares the plate that draws one CombatPlayer: the name, level and rank, the bars of health and
 * mana, the lasting effects, the pet and the figure. Init takes the player, the audio and the
 * tables together, and IsInit answers false until the flag behind it is set. After that, changes
 * are pushed in from outside through the Update methods, SetSelect, Play and ShowDeathState.
 * Callers can hold it as an ICombatPLayerView and need not know this type.
 */
#pragma once

#include "combat/panels/ICombatPLayerView.h"
#include "engine/ui/Text.h"
#include "framework/pools/SceneObjectPool.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/ProgressBar.h"

class AbstractPetView;
class FighterFigure;
class LongEffect;
class LongEffectsView;
class NickBarCultFiller;
class RankView;
class SkillsInfo;
namespace protocol::dic {
class UserSkillDic;
}

/// A fighter's plate: who he is, what he has left, and what lies on him. The figure in the world is part of
/// it.
class CombatPlayerView final : public Component, public ICombatPLayerView {
 public:
  /// How the bars write their numbers: "9 860/12.4K" or "9 860".
  enum class SkillPbTextFormat { DEFAULT, SHORTLY };

  void Init(const Ref<CombatPlayer>& player, const Ref<IGameAudio>& audio, const Dicts& dicts) override;
  void UpdateUserSkill(UserSkillsIndexes skill) override;
  void UpdateBalance() override;
  void UpdateLongEffects() override;
  void ShowDeathState(float grayscale, float duration) override;
  Ref<LevelView> TryGetLevel() const override;
  Ref<IPetView> TryGetPet() const override;
  bool IsInit() const override { return _isInit; }
  Ref<CombatPlayer> Player() const override { return _player; }
  void SetPlayer(const Ref<CombatPlayer>& player) override;
  // Const covers the plate only: the object handed out can still be changed by the caller.
  SceneObject& GetSceneObject() const override { return GetObject(); }
  bool Select() const override { return _select; }
  void SetSelect(bool value) override;
  void Play(FighterMove move) override;

  void OnDestroy() override;

 private:
  void ShowPlayer();
  // The bar and both amounts are arguments, so one routine can serve health and mana alike. The
  // row is a plain pointer, so it owns nothing and may be null.
  void ShowBar(ProgressBarWithText& bar, const protocol::dic::UserSkillDic* row, int64_t current,
               int64_t total) const;
  void ShowHealth() const;
  void ShowMana() const;

  // A template may leave out the fields marked MAY_MISS, here the figure, the face and the pet, so
  // test them before use. The other fields are expected to be filled in.
  Authored<FighterFigure> _avatar{"_avatar", Field::MAY_MISS};
  Authored<GameRawImage> _face{"_face", Field::MAY_MISS};
  Authored<::Text> _nickField{"_nickField"};
  Authored<LevelView> _level{"_level"};
  Authored<RankView> _rank{"_rank"};
  Authored<NickBarCultFiller> _cultFiller{"_cultFiller"};
  Authored<LongEffectsView> _longEffectsView{"_longEffectsView"};
  Template<LongEffect> _longEffectTemplate{"_longEffectTemplate"};
  Authored<AbstractPetView> _pet{"_pet", Field::MAY_MISS};
  Authored<SkillsInfo> _skillsInfo{"_skillsInfo"};
  Authored<ProgressBarWithText> _healBar{"_healBar"};
  Authored<ProgressBarWithText> _manaBar{"_manaBar"};
  Authored<SkillPbTextFormat> _skillPbTextFormat{"_skillPbTextFormat", SkillPbTextFormat::DEFAULT};
  /// Seen while it is this one's turn.
  AuthoredList<SceneObject> _turnMarks{"_turnMarks"};
  AuthoredList<SceneObject> _sceneObjectsForActivate{"_sceneObjectsForActivate"};

  Row<protocol::dic::UserSkillDic> _currentHealUserSkillDic;
  Row<protocol::dic::UserSkillDic> _currentManaUserSkillDic;
  Dicts _dicts;
  Ref<CombatPlayer> _player;
  Ref<IGameAudio> _gameAudio;
  std::vector<Ref<LongEffect>> _currentLongEffects;
  Ref<SceneObjectPool<LongEffect>> _longEffectPool;
  bool _isInit = false;
  bool _select = false;
};
