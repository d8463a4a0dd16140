/*
 * Splits the entry point for the bonus film in two. The component exposes its authored button and
 * time view and keeps a mediator, while the mediator ties the placement's model, events and
 * controller to that component. The offer and the routine started by a click belong to the
 * mediator, so the component itself holds no ad state.
 */
#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "framework/AbstractViewMediator.h"
#include "liveops/ads/BattleBonusesAdPlacement.h"
#include "views/ads/AdOffer.h"

class AbstractBacktimeView;
class Button;

/// Beside a monster: the way to a film that makes the player stronger, or how long that still lasts.
class BattleBonusesAdEntryView final : public Component {
 public:
  ::Button& Button() const { return *_button; }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }

  void Awake() override;
  void OnDestroy() override;

 private:
  Authored<::Button> _button{"_button"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  // Held as a plain Object, so the component needs nothing of the mediator's type, which is
  // declared further down and itself names this class.
  Ref<Object> _mediator;
};

class BattleBonusesAdMediator final
    : public AbstractCozyViewMediator<ads::BattleBonusesAdModel, ads::BattleBonusesAdEvents,
                                      ads::BattleBonusesAdController, BattleBonusesAdEntryView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;
  void Dispose() override;

 private:
  void OnMade() override;
  void SetupView(const Ref<BattleBonusesAdEntryView>& view) override;
  void ValidateState();
  void ShowState(bool isAdAvailable);
  void HandleClicked();
  Task<> OpenWindow();
  void ShowWatchWindow();
  void ShowBonusInfoWindow();

  Ref<AdOffer> _offer;
  Ref<Routine> _buttonClickedRoutine;
};
