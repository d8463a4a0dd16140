#pragma once

#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "session/discounts/DiscountsController.h"
#include "ui/assets/GameImage.h"
#include "ui/lists/GenericList.h"
#include "ui/progress/BacktimeView.h"
#include "ui/windows/ClosableBaseWindow.h"

class DiscountListElementArgs final : public GenericListElementArgs {
 public:
  explicit DiscountListElementArgs(Ref<::DiscountData> discount);
  ~DiscountListElementArgs() override;

  Ref<::DiscountData> DiscountData;
};

/// A press opens what is cheaper.
class DiscountListElement final : public GenericListElement<DiscountListElementArgs> {
  void OnInit(const Ref<DiscountListElementArgs>& args) override;
  void HandleClicked() override;

  Authored<GameRawImage> _bg{"_bg"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<AbstractBacktimeView> _backTime{"_backTime"};
};

class DiscountList final : public GenericList<GenericListArgs<DiscountListElementArgs>, DiscountListElement> {
};

class DiscountsWindowArgs final : public BaseWindowArgs {
 public:
  /// The game's own, which outlives the window.
  Ref<DiscountsController> Controller;
};

/// Everything that the server sells for less just now. Without any it closes itself.
class DiscountsWindow final : public WindowWhitCloseButton<DiscountsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Discounts/DiscountsWindow";

  void Init(std::vector<Ref<DiscountData>> discounts);

 protected:
  void OnShow(DiscountsWindowArgs& args) override;

 private:
  Authored<DiscountList> _contentParent{"_contentParent"};
};

class DiscountsViewMediator final
    : public AbstractCozyViewMediator<DiscountsModel, DiscountsEvents, DiscountsController, DiscountsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<DiscountsWindow>& view) override;
  void HandleDiscountsRequested();
};

/// Opens the window, and is only seen while there is something in it.
class DiscountsButton final : public Component {
 public:
  void Start() override;

 private:
  void ShowState();
  void HandleClicked();

  Authored<Button> _button{"_button"};
  /// None in the tutorial.
  Ref<DiscountsController> _controller;
};
