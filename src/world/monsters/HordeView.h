#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/LevelCounter.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/looks/AprView.h"
#include "views/rewards/AbstractRewardsRender.h"
#include "world/monsters/HordeModel.h"

namespace world {

/// One of a horde in its row. The chosen one stands there large: its small picture makes room.
class HordeMonsterAprView final : public Component {
 public:
  void Init(const HordeMonsterData& data, int32_t index, bool isDefeated);
  const HordeMonsterData& Data() const { return _data; }
  int32_t Index() const { return _index; }
  void SetSelected(bool isSelected);

  Event<HordeMonsterAprView&> SelectedEvent;

 private:
  void HandleClicked() { SelectedEvent(*this); }

  Authored<AprView> _aprView{"_aprView"};
  Authored<SceneObject> _defeatedImage{"_defeatedImage"};
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  HordeMonsterData _data;
  int32_t _index = 0;
};

/// A horde as a panel of the window about its place, which it closes once a fight begins. While the horde is
/// under way, that window's buttons ask before they close it.
class HordeView final : public Component {
 public:
  /// Before the first horde.
  void InitMasterWindowStatus(const Ref<IWindowWithCloseBackButtons>& masterWindow,
                              const Ref<IMonsterSource>& monsterSource);
  /// Asks the server how this horde stands; it is shown when that is known.
  void SetMainMonsterId(uint32_t mainMonsterId) { RequestHordeInfoEvent(mainMonsterId); }

  const Ref<IMonsterSource>& MonsterSource() const { return _monsterSource; }
  Ref<IWindowWithCloseBackButtons> MasterWindow() const { return _masterWindow; }
  ButtonWithCost& AttackButton() const { return *_attackButton; }
  /// For the window: driving the horde away is its business.
  ButtonWithCost& KickButton() const { return *_kickButton; }

  /// The window may be closed without a question.
  bool AllowClose = true;
  /// The same, or no horde is shown any more; also while another window covers this one.
  bool MayBeLeft() const { return AllowClose || !GetObject().IsActiveSelf(); }
  Event<uint32_t> RequestHordeInfoEvent;

  // For the mediator.

  /// The row anew.
  std::vector<Ref<HordeMonsterAprView>> Init(const HordeModel& model);
  /// Tells of one of them, who moves to the middle.
  void UpdateInfo(const HordeModel& model, HordeMonsterAprView& chosen);

  void OnDestroy() override;

 private:
  Template<HordeMonsterAprView> _monsterAprTemplate{"_monsterAprTemplate"};
  Template<SceneObject> _separatorArrowTemplate{"_separatorArrowTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<Text> _windowTitle{"_windowTitle"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  Authored<Text> _monsterTitle{"_monsterTitle"};
  Authored<Text> _description{"_description"};
  Authored<Text> _monsterDifficulty{"_monsterDifficulty"};
  Authored<AbstractRewardsRender> _rewards{"_rewards"};
  Authored<GameAssetViewRawImage> _gameAssetView{"_gameAssetView"};
  Authored<ButtonWithCost> _attackButton{"_attackButton"};
  Authored<ButtonWithCost> _kickButton{"_kickButton"};

  std::vector<Ref<SceneObject>> _arrows;
  Tween _sliding;
  Ref<IMonsterSource> _monsterSource;
  Weak<IWindowWithCloseBackButtons> _masterWindow;
  Ref<HordeController> _controller;
  Ref<Object> _mediator;
};

class HordeViewMediator final
    : public AbstractCozyViewMediator<HordeModel, HordeEvents, HordeController, HordeView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<HordeView>& view) override;
  void HandleHordeInfoRequest(uint32_t mainMonsterId);
  void HandleHordeInfo();
  void OpenWayOut();
  void Select(HordeMonsterAprView& chosen);
  /// Both prices depend on the fighter's account.
  void HandleAccountChanged();
  void HandleAttack();
  /// False if a dialog asks to repair or change something first.
  bool CheckEquipment();
  void RepairAndGoOn(const std::vector<Ref<ArtifactData>>& broken,
                     const std::vector<Ref<ArtifactData>>& unfit);
  void AskToLeave();
  void HandleLeave() { Controller()->ExitHorde(); }
  void HandleExited();

  Ref<HordeMonsterAprView> _selectedView;
};

}  // namespace world
