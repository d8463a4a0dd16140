/*
 * Declares the window of the last chance, the arguments it is opened with, and its mediator. The
 * controller puts the list and itself into the arguments; the window hands the controller, its
 * model and its events on to the mediator, which fills the parts that the window exposes and
 * listens to its button.
 */
#pragma once

#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "items/endless/EndlessPaymentOptionsListController.h"
#include "ui/windows/ClosableBaseWindow.h"

class EndlessPaymentOptionsListDiscountWindowArgs final : public BaseWindowArgs {
 public:
  EndlessPaymentOptionsListDiscountWindowArgs(Ref<EndlessPaymentOptionListData> listData,
                                              Ref<EndlessPaymentOptionsListController> controller)
      : ListData(std::move(listData)), Controller(std::move(controller)) {
    IsResourceBarInteractive = false;
  }

  // HandleConfirm compares this very object with the current list, so it has to be the model's own
  // and not a copy.
  const Ref<EndlessPaymentOptionListData> ListData;
  // OnShow takes the model and the events from it, so it must not be empty.
  const Ref<EndlessPaymentOptionsListController> Controller;
};

/// The last chance: the list is over, and what is left of it has become cheaper.
class EndlessPaymentOptionsListDiscountWindow final
    : public ClosableBaseWindow<EndlessPaymentOptionsListDiscountWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID =
      "Prefabs/UI/Windows/EndlessPaymentOptionsList/EndlessPaymentOptionsListDiscountWindow";

  bool IsFullscreenWindow() const override { return false; }

  Text& Title() const { return *_title; }
  Text& Description() const { return *_description; }
  SceneObject& DiscountBanner() const { return *_discountBanner; }
  Button& ConfirmButton() const { return *_confirmButton; }

 private:
  void OnShow(EndlessPaymentOptionsListDiscountWindowArgs& args) override;

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<SceneObject> _discountBanner{"_discountBanner"};
  Authored<Button> _confirmButton{"_confirmButton"};
};

class EndlessPaymentOptionListDiscountWindowMediator final
    : public AbstractCozyViewMediator<EndlessPaymentOptionsListModel, EndlessPaymentOptionsListEvents,
                                      EndlessPaymentOptionsListController,
                                      EndlessPaymentOptionsListDiscountWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<EndlessPaymentOptionsListDiscountWindow>& view) override;
  // Closes the window in either case, but leads to the cards only if the list is still the current
  // one.
  void HandleConfirm();
};
