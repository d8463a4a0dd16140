/*
 * Joins the view of the rules tab, which hands out its authored parts, to the mediator that fills
 * them. The mediator reads the shared state model, listens to its events and passes clicks on.
 * `SetupView` and `ResetView` bracket the life of the delayed call that ends the stage of fights.
 */
#pragma once

#include "competition/themeduel/ThemeDuelStateController.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

/// Whether there are still fights.
enum class ThemeDuelStage { UNKNOWN, DUELS, SHOP_ONLY };

/// What the event is about, and the way into its fights.
class ThemeDuelRulesView final : public ComponentWithStates<ThemeDuelStage> {
 public:
  Text& Description() const { return *_description; }
  /// Of what it sells.
  GameRawImage& Goods() const { return *_textBottomImageLoader; }
  ButtonWithCost& InDuelButton() const { return *_buttonWithCost; }
  AbstractBacktimeView& CombatStageBackTimer() const { return *_combatStageBackTimer; }
  Button& VideoHandBookButton() const { return *_videoHandBookButton; }

 private:
  Authored<Text> _description{"_description"};
  Authored<GameRawImage> _textBottomImageLoader{"_textBottomImageLoader"};
  Authored<ButtonWithCost> _buttonWithCost{"_buttonWithCost"};
  Authored<AbstractBacktimeView> _combatStageBackTimer{"_combatStageBackTimer"};
  Authored<Button> _videoHandBookButton{"_videoHandBookButton"};
};

class ThemeDuelRulesMediator final : public TabMediator<ThemeDuelStateModel, ThemeDuelStateEvents,
                                                        ThemeDuelStateController, ThemeDuelRulesView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ThemeDuelRulesView>& view) override;
  void ResetView(const Ref<ThemeDuelRulesView>& view) override;
  void ShowPrice();
  // Starts from `DUELS` each time and leaves the change to `SHOP_ONLY` to `HandleFinished`.
  void ShowStage();
  void HandleFinished();
  void HandleInDuel();
  void HandleHandBook();

  // Filled by `SetupView` and emptied by `ResetView`; `ShowStage` uses it without a check and so
  // may run only between the two.
  Ref<BackTime::DelayedCall> _finish;
};
