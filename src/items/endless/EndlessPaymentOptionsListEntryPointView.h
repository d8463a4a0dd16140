#pragma once

#include "engine/scene/Authored.h"
#include "framework/AbstractViewMediator.h"
#include "items/endless/EndlessPaymentOptionsListController.h"

class AbstractBacktimeView;
class IndexButtonBasic;

/// The main screen's way to the endless list, with the time that is left of it.
class EndlessPaymentOptionsListEntryPointView final : public Component {
 public:
  IndexButtonBasic& Button() const;
  AbstractBacktimeView& BackTimeView() const { return *_backTimeView; }
  /// A hint, now and then. It goes by itself, since it covers its neighbours.
  SceneObject& Widget() const { return *_widget; }
  void ShowWidget();

  void Awake() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  Task<> HideWidgetLater();

  Authored<AbstractBacktimeView> _backTimeView{"_backTimeView"};
  Authored<SceneObject> _widget{"_widget"};
  Ref<Object> _mediator;
};

class EndlessPaymentOptionsListEntryPointViewMediator final
    : public AbstractCozyViewMediator<EndlessPaymentOptionsListModel, EndlessPaymentOptionsListEvents,
                                      EndlessPaymentOptionsListController,
                                      EndlessPaymentOptionsListEntryPointView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<EndlessPaymentOptionsListEntryPointView>& view) override;
  bool TryShowEntryPoint();
  void HandleOptionsChanged();
  void HandleClicked();
  void OpenWindow();
};
