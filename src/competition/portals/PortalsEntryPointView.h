/*
 * Declares the portal's figure on an isle and the mediator that ties it to the portal's model. The
 * view knows nothing of the rules: it reports clicks and takes a countdown, while the mediator
 * decides when it is visible.
 */
#pragma once

#include "competition/portals/PortalsController.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "framework/AbstractViewMediator.h"
#include "framework/bus/SettingsScope.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/progress/BacktimeView.h"
#include "world/isles/UserIslePart.h"

/// The portal beside the player's own isle, as long as it is open: a press leads to its window.
class PortalsEntryPointView final : public Component,
                                    public world::UserIslePart,
                                    public IPointerClickHandler,
                                    public IAlpha {
 public:
  /// None left: neither a countdown nor its cloud.
  void SetBackTimer(const Ref<BackTime>& backTime);
  // Only the figure fades; the cloud and the timer are left as they are.
  void SetAlpha(float value) override { _portalAnimation->SetAlpha(value); }

  Event<> ClickEvent;

  void Awake() override;
  void OnDestroy() override;
  void OnPointerClick(PointerData&) override { ClickEvent(); }

 private:
  Ref<Object> MakeMediator(const world::UserIsle& isle) override;
  void RestartAnimation();

  Authored<GameSkeletalAnimation> _portalAnimation{"_portalAnimation"};
  Authored<BacktimeView> _endTimer{"_endTimer"};
  Authored<SpriteRenderer> _cloud{"_cloud"};
  // The pending pause of the animation, kept so that a restart can cancel it.
  Tween _freezing;
};

// Joins two lifetimes, the portal's and the isle's, which is why it holds the isle's model besides
// the usual parts.
class IslePortalsEntryPointMediator final
    : public AbstractCozyViewMediator<PortalsModel, PortalsEvents, PortalsController, PortalsEntryPointView> {
 public:
  IslePortalsEntryPointMediator(Ref<PortalsEntryPointView> view, Ref<PortalsModel> model,
                                Ref<PortalsEvents> events, Ref<PortalsController> controller,
                                Ref<world::UserIsleModel> isle);

 private:
  void SetupView(const Ref<PortalsEntryPointView>& view) override;
  void ShowPortal();
  void HandleClicked();
  // True only with an open portal and its row, on the player's own living isle, and if the row's
  // restrictions allow it.
  bool IsShown() const;

  const Ref<world::UserIsleModel> _isle;
};
