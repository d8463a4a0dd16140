/*
 * Declares the panel of one mage in a squad fight, with the parts it is built from: a counter of
 * effects, a bar coloured by stone, and the tooltips that explain them. The owner hands over the
 * stage first, then calls Init, and later asks for single updates as the model changes. Panel and
 * tooltips hold the same player by reference, so no state of the fight is copied except the list
 * of effects. A click is only reported through an event; what it means is decided by the listener.
 */
#pragma once

#include "combat/animations/ICombatAnimation.h"
#include "combat/panels/ICombatPLayerView.h"
#include "combat/scene/CombatViews.h"
#include "competition/vortex/VortexCombatModel.h"
#include "engine/scene/AuthoredTable.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

class CombatLongEffectToolTipItemView;
class EffectData;
class FighterFigure;
class SkillsInfo;
class SquadStage;
namespace protocol::dic {
class UserSkillDic;
}

/// The squads of a fight in the vortex.
namespace vortex {

/// How many effects lie on a mage. A long press explains them.
class LongEffect final : public Component, public IToolTipDataProvider {
 public:
  void SetEffects(std::vector<Ref<EffectData>> effects);
  Ref<BaseToolTipData> GetData() override;

 private:
  Authored<Text> _count{"_count"};
  // Kept for the tooltip, which is built on request from the list last set.
  std::vector<Ref<EffectData>> _effects;
};

// Its data is the list of effects from LongEffect, and each effect becomes one row.
class CombatLongEffectToolTipView final : public BaseToolTip<std::vector<Ref<EffectData>>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/VortexCombat/CombatLongEffectToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<SceneObject> _root{"_root"};
  Template<CombatLongEffectToolTipItemView> _template{"_template"};
  /// Behind every other row.
  Authored<std::string> _backgroundLook{"_backgroundLook"};
};

}  // namespace vortex

/// What a mage can do.
class UserSkillsListToolTipView final : public BaseToolTip<Ref<CombatPlayer>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/UserSkillsListToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<SkillsInfo> _skillsInfo{"_skillsInfo"};
};

/// Takes the colour of the stones that fill it.
class VortexCombatProgressBar final : public CombatProgressBar {
 public:
  // Unknown stones are allowed: what the tables don't hold is simply not applied or is hidden.
  void SetStoneType(protocol::combat::StonesTypes stone);

 private:
  // Not each bar has an icon, so it is checked before use.
  Authored<Image> _icon{"_icon", Field::MAY_MISS};
  Authored<FillBar> _topBar{"_topBar"};
  AuthoredTable<protocol::combat::StonesTypes, Ref<Sprite>> _icons{"_icons"};
  AuthoredTable<protocol::combat::StonesTypes, std::string> _fills{"_fills"};
};

/// One of a squad: his face, what he has left, and his figure in the world.
class VortexCombatPlayerView final : public Component,
                                     public ICombatPLayerView,
                                     public IToolTipDataProvider,
                                     public IPointerClickHandler {
 public:
  /// His figure joins the others of the squad.
  void SetStage(const Ref<SquadStage>& stage) { _stage = stage; }
  // Reads IsTurn and IsMyPlayer from the player, so these flags must be set before the call. If it
  // is his turn, his figure also steps forward.
  void UpdateTurn();
  void ShowBars();
  /// His figure comes to the front.
  void StepForward();
  SceneObject& AnimationParent() const { return *_animationParent; }
  /// What plays on his face; it ends with the panel.
  void SetCombatAnimation(Ref<ICombatAnimation> animation) { _combatAnimation = std::move(animation); }
  const Ref<ICombatAnimation>& CombatAnimation() const { return _combatAnimation; }

  Event<VortexCombatPlayerView&> ClickedEvent;

  // Call SetStage before this, because the figure is created here and not when a stage is set
  // later. The audio is not used.
  void Init(const Ref<CombatPlayer>& player, const Ref<IGameAudio>& audio, const Dicts& dicts) override;
  void UpdateUserSkill(UserSkillsIndexes skill) override;
  // The panel shows no balance, so there is nothing to refresh.
  void UpdateBalance() override {}
  void UpdateLongEffects() override;
  void ShowDeathState(float grayscale, float duration) override;
  // Comes back empty, as this panel has no level view; callers have to check.
  Ref<LevelView> TryGetLevel() const override;
  Ref<IPetView> TryGetPet() const override { return {}; }
  bool IsInit() const override { return _isInit; }
  Ref<CombatPlayer> Player() const override { return _player; }
  void SetPlayer(const Ref<CombatPlayer>& player) override { _player = As<VortexCombatPlayer>(player); }
  SceneObject& GetSceneObject() const override { return GetObject(); }
  /// He can be the aim of the chosen spell.
  bool Select() const override { return _glow->GetObject().IsActiveSelf(); }
  void SetSelect(bool value) override;
  void Play(FighterMove move) override;

  Ref<BaseToolTipData> GetData() override;
  // Fires for a panel without a glow as well. The listener has to ask Select() whether the mage
  // can be aimed at.
  void OnPointerClick(PointerData&) override { ClickedEvent(*this); }
  // Ends the endless pulse, and a panel that is shown again does not come back as a target of an
  // old choice.
  void OnDisable() override { SetSelect(false); }
  void OnDestroy() override;

 private:
  void ShowBar(ProgressBarWithText& bar, const std::string& toolTip, int64_t current, int64_t total) const;
  void ShowHealth();
  void ShowMana() const;
  void ShowManaBoost() const;

  Authored<Text> _title{"_title"};
  Authored<GameRawImage> _apr{"_apr"};
  Authored<SceneObject> _myPlayerMarker{"_myPlayerMarker"};
  Authored<SceneObject> _turnMarker{"_turnMarker"};
  Authored<SceneObject> _deathStateMarker{"_deathStateMarker"};
  Authored<Graphic> _glow{"_glow"};
  Authored<vortex::LongEffect> _longEffect{"_longEffect"};
  Authored<VortexCombatProgressBar> _healBar{"_healBar"};
  Authored<VortexCombatProgressBar> _manaByTypeBar{"_manaByTypeBar"};
  Authored<VortexCombatProgressBar> _commonManaBar{"_commonManaBar"};
  Authored<SceneObject> _animationParent{"_animationParent"};

  // Both rows are looked up once in Init and may be empty; the tooltip then shows the bare
  // numbers.
  Row<protocol::dic::UserSkillDic> _currentHealUserSkillDic;
  Row<protocol::dic::UserSkillDic> _currentManaUserSkillDic;
  Ref<VortexCombatPlayer> _player;
  // Owned by the panel for its whole life and stopped in OnDestroy.
  Ref<ICombatAnimation> _combatAnimation;
  Ref<SquadStage> _stage;
  // Empty when there is no stage, so it is checked before each use.
  Ref<FighterFigure> _figure;
  bool _isInit = false;
};
