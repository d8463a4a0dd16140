#pragma once

#include "clans/fight/ClanCombatModel.h"
#include "combat/scene/AbstractCombatView.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tooltips/ToolTipData.h"

class FighterFigure;
class FillBar;
class InIdleOutSkeletalAnimation;

/// The scene of a fight of two clans.
namespace clans {

/// One of a clan's row: face, health, mana.
class ClanCombatPlayerView final : public Component, public IToolTipDataProvider {
 public:
  void Show(const Ref<CombatPlayer>& player, const Dicts& dicts);
  /// His numbers have changed.
  void ShowNumbers();
  const Ref<CombatPlayer>& Player() const { return _player; }
  Ref<BaseToolTipData> GetData() override;

 private:
  Authored<GameRawImage> _face{"_face"};
  Authored<FillBar> _health{"_health"};
  Authored<FillBar> _mana{"_mana"};
  /// Marks whoever plays on this device.
  Authored<SceneObject> _ownMark{"_ownMark"};
  Ref<CombatPlayer> _player;
};

/// A clan with its fighters, in the order in which they fight.
class PlayersList final : public Component {
 public:
  void Show(const Ref<world::ClanData>& clan, const ClanCombatModel::Fighters& players, const Dicts& dicts);
  void ShowNumbers(const Ref<CombatPlayer>& player) const;
  const std::string& ClanTitle() const { return _clan; }

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _count{"_count"};
  Authored<GameImage> _cult{"_cult"};
  Authored<SceneObject> _container{"_container"};
  Template<ClanCombatPlayerView> _row{"_row"};
  std::vector<Ref<ClanCombatPlayerView>> _rows;
  std::string _clan;
};

class ClanCombatView final : public OneOnOneCombatView {
 public:
  PlayersList& PlayersOf(bool isOwn) const { return isOwn ? *_leftPlayers : *_rightPlayers; }
  ICombatPLayerView& PanelOf(bool isOwn) const { return isOwn ? LeftPlayerView() : RightPlayerView(); }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  Button& StartButton() const { return *_startButton; }
  Button& ExitFromViewModeButton() const { return *_exitFromViewModeButton; }
  /// Who waits stands behind the fighter, as far as there is room.
  void ShowWaiting(bool isOwn, const ClanCombatModel::Fighters& players, const Dicts& dicts);
  /// Takes the spells' place while the player doesn't fight.
  void SetWatching(bool isWatching) { _watching->SetActive(isWatching); }
  /// Whose turn it can be.
  void SetTurnNames(const std::string& own, const std::string& other);

  SceneObject& ScreenAnimationContainer() const override { return *_canvasAnimationContainer; }
  void ResetSpells() override;
  /// None for whoever isn't in front.
  Ref<ICombatPLayerView> GetPlayer(const Ref<CombatPlayer>& player) const override;

 private:
  Authored<PlayersList> _leftPlayers{"_leftPlayers"};
  Authored<PlayersList> _rightPlayers{"_rightPlayers"};
  AuthoredList<FighterFigure> _leftWaiting{"_leftWaiting"};
  AuthoredList<FighterFigure> _rightWaiting{"_rightWaiting"};
  /// Spells and events are figures of the canvas here.
  Authored<SceneObject> _canvasAnimationContainer{"_canvasAnimationContainer"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<SceneObject> _watching{"_watching"};
  Authored<Button> _startButton{"_startButton"};
  Authored<Button> _exitFromViewModeButton{"_exitFromViewModeButton"};
  AuthoredList<Text> _ownTurnNames{"_ownTurnNames"};
  AuthoredList<Text> _otherTurnNames{"_otherTurnNames"};
};

/// Time may end a war, which nobody has won then.
class ClanCombatGameOverView final : public CombatGameOverView {
 protected:
  Ref<InIdleOutSkeletalAnimation> CreateResultAnimation(const ::GameOverData& gameOver,
                                                        SceneObject& parent) override;

 private:
  Template<InIdleOutSkeletalAnimation> _tieAnimation{"_tieAnimation"};
};

}  // namespace clans
