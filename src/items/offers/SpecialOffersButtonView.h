/*
 * Puts the current special offers behind one button on screen. The component hands out its parts
 * and keeps a reference to a mediator, while the mediator ties those parts to the offers' model,
 * events and controller. Which offer is shown is the mediator's own state, an index and a routine,
 * so the view knows nothing of it.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/offers/SpecialOffers.h"
#include "ui/assets/GameAssetView.h"

class AbstractBacktimeView;
class Button;
class CounterAutoHide;

/// The main screen's way to the offers for this player. They take turns on it.
class SpecialOffersButtonView final : public Component {
 public:
  GameAssetViewRawImage& GameAssetView() const { return *_gameAssetView; }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  Button& ButtonArea() const { return *_buttonArea; }
  CounterAutoHide& RedCounter() const { return *_redCounter; }
  /// A film pays for one of them.
  SceneObject& AdMarker() const { return *_adMarker; }

  void Awake() override;
  void OnDestroy() override;

 private:
  // The getters above dereference these parts without a check.
  Authored<GameAssetViewRawImage> _gameAssetView{"_gameAssetView"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<Button> _buttonArea{"_buttonArea"};
  Authored<CounterAutoHide> _redCounter{"_redCounter"};
  Authored<SceneObject> _adMarker{"_adMarker"};
  // Held as a plain Object, because the mediator class is declared only below and itself needs
  // this view as a template argument.
  Ref<Object> _mediator;
};

class SpecialOffersEnterPointViewMediator final
    : public AbstractCozyViewMediator<SpecialOffersModel, SpecialOffersEvents, SpecialOffersController,
                                      SpecialOffersButtonView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<SpecialOffersButtonView>& view) override;
  void ResetView(const Ref<SpecialOffersButtonView>& view) override;
  void UpdateView();
  void ValidateEp();
  void UpdateBanner();
  void ShowCount();
  /// Another offer from time to time.
  Task<> TurnBanners();
  void StopTurning();
  void HandleClicked();

  int32_t _index = 0;
  Ref<Routine> _turning;
};
