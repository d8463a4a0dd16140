/*
 * Puts a colossus into the vortex combat view and gives a fight with him a game-over view of its
 * own. The view overrides ShowGameOverView, and the mediator ties that view to the colossus model,
 * events and controller and overrides SetupView to prepare it.
 */
#pragma once

#include "competition/season/ColossusCombatModel.h"
#include "competition/vortex/VortexCombatViewMediator.h"

class GameAssetViewSpriteRenderer;
class IconValueRender;

/// Before the colossus, who looks on.
class ColossusCombatView final : public VortexCombatView {
 public:
  void ShowColossus(const protocol::dic::ColossusDic& colossus);

 private:
  Ref<CombatGameOverView> ShowGameOverView(const Ref<GameOverData>& gameOver,
                                           const Ref<CombatModel>& model) override;

  Authored<GameAssetViewSpriteRenderer> _colossus{"_colossus"};
  Authored<Text> _colossusRewardDescription{"_colossusRewardDescription"};
  /// Only a victory brings points.
  Authored<SceneObject> _colossusScoresBlock{"_colossusScoresBlock"};
  Authored<Text> _colossusScoresRewardBlockTitle{"_colossusScoresRewardBlockTitle"};
  Authored<IconValueRender> _colossusScoresReward{"_colossusScoresReward"};
};

class ColossusCombatViewMediator final
    : public ModeMediator<VortexCombatViewMediator, ColossusCombatModel, ColossusCombatEvents,
                          ColossusCombatController, ColossusCombatView> {
 public:
  using ModeMediator::ModeMediator;

 private:
  void SetupView(const Ref<AbstractCombatView>& view) override;
  // An empty callback: after a fight with a colossus there is no next combat to go on to.
  Callback<void()> NextCombat() override { return {}; }
};
