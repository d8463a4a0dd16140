/*
 * Declares the window for a gift whose receiver isn't settled yet. The args carry the gift, the
 * window hands out its card and its annotation, and the mediator fills both and reacts to the
 * card's button.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "liveops/gifts/GiftsController.h"
#include "liveops/gifts/GiftView.h"
#include "ui/windows/ClosableBaseWindow.h"

namespace gifts {

class GiftWindowArgs final : public BaseWindowArgs {
 public:
  explicit GiftWindowArgs(GiftRow gift) : Gift(std::move(gift)) {}

  const GiftRow Gift;
};

/// A gift that an event asks for. Who gets it is chosen then.
class GiftWindow final : public WindowWhitCloseButton<GiftWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Gifts/GdEvents/GiftWindow";

  bool IsFullscreenWindow() const override { return false; }
  gifts::GiftView& GiftView() const { return *_giftView; }
  Text& Annotation() const { return *_annotation; }

 private:
  void OnShow(GiftWindowArgs& args) override;
  void OnClose() override;

  Authored<gifts::GiftView> _giftView{"_giftView"};
  Authored<Text> _annotation{"_annotation"};
};

class GiftWindowMediator final
    : public AbstractCozyViewMediator<GiftsModel, GiftsEvents, GiftsController, GiftWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<GiftWindow>& view) override;
  void HandleSendGift();
  Task<> ChooseUser();
  void RefreshAnnotation();

  // True from a press until the list of users has come, so that further presses in between don't
  // start a second ChooseUser.
  bool _isChoosing = false;
};

}  // namespace gifts
