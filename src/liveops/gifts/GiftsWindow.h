/*
 * Declares the window that offers gifts to one player, and the window that shows one of them
 * large. GiftsWindow keeps the scene fields and the flight of the picture, while GiftsViewMediator
 * makes the cards from its template and keeps their state current. The same mediator opens
 * GiftInfoWindow, fills its card and refreshes it.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "liveops/gifts/GiftsController.h"
#include "liveops/gifts/GiftView.h"
#include "ui/assets/GameAssetView.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/players/UserNickCultLevelExpView.h"

namespace gifts {

// Empty, because the gift is put into the window's card after Show has returned the window.
class GiftInfoWindowArgs final : public BaseWindowArgs {};

/// One of the gifts, large.
class GiftInfoWindow final : public WindowWhitCloseButton<GiftInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Gifts/GiftInfoWindow";

  bool IsFullscreenWindow() const override { return false; }
  gifts::GiftView& GiftView() const { return *_giftView; }
  Text& Annotation() const { return *_annotation; }

 private:
  void OnShow(GiftInfoWindowArgs& args) override { WindowWhitCloseButton::OnShow(args); }

  Authored<gifts::GiftView> _giftView{"_giftView"};
  Authored<Text> _annotation{"_annotation"};
};

class GiftsWindowArgs final : public BaseWindowArgs {
 public:
  explicit GiftsWindowArgs(Ref<UserData> owner);
  ~GiftsWindowArgs() override;

  /// Who gets them.
  const Ref<UserData> Owner;
};

/// Gifts for one player.
class GiftsWindow final : public ClosableBaseWindow<GiftsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Gifts/GiftsWindow";

  SceneObject& Content() const { return *_content; }
  const Template<GiftView>& GiftTemplate() const { return _giftTemplate; }
  Text& Annotation() const { return *_annotation; }
  /// The gift flies to the player.
  void Give(const GiftView& gift);

 private:
  void OnShow(GiftsWindowArgs& args) override;

  Authored<UserNickCultLevelExpView> _userBadge{"_userBadge"};
  Authored<GameAssetViewRawImage> _userLook{"_userLook"};
  Authored<SceneObject> _content{"_content"};
  Authored<Text> _annotation{"_annotation"};
  Template<GiftView> _giftTemplate{"_giftTemplate"};
};

class GiftsViewMediator final
    : public AbstractCozyViewMediator<GiftsModel, GiftsEvents, GiftsController, GiftsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<GiftsWindow>& view) override;
  // Serves the cards of the list and the one in the info window, so a press in either ends in the
  // same handlers.
  void InitGiftView(const GiftRow& gift, const Ref<GiftView>& view);

  void HandleSendGift(GiftView& view);
  void HandleOpenInfo(GiftView& view);
  void HandleGiftSent();
  /// What depends on who has got something today.
  void Refresh();

  // One card for each entry of Model()->Gifts(), in that order; the info window's card isn't among
  // them.
  std::vector<Ref<GiftView>> _giftInstances;
  // Weak, so that the mediator doesn't hold on to a closed window; Refresh tests it before use.
  Weak<GiftInfoWindow> _infoWindow;
  /// The one that was sent last.
  Weak<GiftView> _sent;
};

}  // namespace gifts
